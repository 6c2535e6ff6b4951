#pragma once

#include <deque>
#include <string>
#include <unordered_map>

#include "common/log/singleton.h"

namespace engine {
class Material;
}

namespace Game::Logic::Loader {

/// Materials that characters have put back for the next one who needs one of that name. Main thread only.
class MaterialLoadManager : public Common::Singleton<MaterialLoadManager> {
 public:
  /// Takes the one that lies here longest; null when there is none, or, with a line in the log, when it is gone.
  engine::Material* GetMaterial(const std::string& materialName);
  void Recycle(const std::string& materialName, engine::Material* material);
  void Clear() { materials_.clear(); }

 private:
  std::unordered_map<std::string, std::deque<engine::Ptr<engine::Material>>> materials_;
};

}  // namespace Game::Logic::Loader
