#pragma once

#include <string>
#include <unordered_map>

#include "common/log/singleton.h"

namespace engine {
class SceneObject;
}
namespace Game::Config {
class ConfModel;
}

namespace Game::Logic::Entity {

/// Models by the ids that a data module lists. Main thread only.
class TemplateDataManager final : public Common::Singleton<TemplateDataManager> {
 public:
  void InitData(const std::string& name) { UpdateTplData(name); }
  /// Reads the rows of ConfModel for the module's "keys", instead of those that were there.
  void UpdateTplData(const std::string& name);
  /// A new one from the application package; a cube where the package has none. Null, with a logged error, for an id
  /// that is not listed; 0 is nobody.
  engine::SceneObject* GetTargetModel(int tplId) const;
  /// Returns an empty name when there is none.
  std::string GetNameById(int id) const;

 private:
  std::unordered_map<int, std::shared_ptr<const Config::ConfModel>> tplInfoDic_;
};

}  // namespace Game::Logic::Entity
