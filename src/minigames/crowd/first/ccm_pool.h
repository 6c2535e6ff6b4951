#pragma once

#include <memory>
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
  std::string m_name;

  /// Takes the template, and hides it.
  void Add(engine::SceneObject* model, const std::string& path);
  /// Returns an active copy; null without a template.
  CCMPoolItem* GetObject(int index);
  void ReBackAllItem();
  void ReBackItem(int index);
  void Release();
  std::vector<engine::Ptr<CCMPoolItem>> m_ObjectList() const;

 private:
  std::vector<std::unique_ptr<CCMPoolItem>> items_;
};

}  // namespace Game::Logic::CountMaster
