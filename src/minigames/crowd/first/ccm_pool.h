#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/object.h"

namespace engine {
class SceneObject;
}

namespace Game::Logic::CountMaster {

class CCMPoolItem final : public engine::Object {
 public:
  static constexpr int kFree = -1;

  engine::Ptr<engine::SceneObject> m_Obj;
  int m_index = kFree;  // whose it is, as the caller counts
};

/// Copies of one model for scripts that run the game themselves; each comes back by its number.
class CCMPool final : public engine::Object {
 public:
  static std::shared_ptr<CCMPool> GetCCMPool() { return std::make_shared<CCMPool>(); }

  engine::Ptr<engine::SceneObject> m_Obj;  // the template
  int m_useCount = 0;
  std::optional<std::string> m_name;

  /// Takes the template, and hides it.
  void Add(engine::SceneObject* model, const std::string& path);
  /// Returns an active copy; null without a template.
  std::shared_ptr<CCMPoolItem> GetObject(int index);
  void ReBackAllItem();
  void ReBackItem(int index);
  void Release();
  std::vector<std::shared_ptr<CCMPoolItem>> m_ObjectList() const { return items_; }

 private:
  std::vector<std::shared_ptr<CCMPoolItem>> items_;  // scripts may keep them longer
};

}  // namespace Game::Logic::CountMaster
