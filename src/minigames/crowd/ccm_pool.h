#pragma once

#include <string>
#include <vector>

#include "engine/object.h"

namespace engine {
class SceneObject;
}

namespace Game::Logic::CountMasterNew {

struct CCMPoolItem {
  engine::Ptr<engine::SceneObject> m_Obj;
  bool m_isUse = false;
};

/// Copies of one model. They all come back together.
class CCMPool {
 public:
  /// Takes the template, and hides it.
  void Add(engine::SceneObject& model, const std::string& path);
  /// Returns an active copy; null without a template.
  engine::SceneObject* GetObject();
  void ReBackAllItem();

  const std::vector<CCMPoolItem>& items() const { return items_; }

 private:
  std::vector<CCMPoolItem> items_;
  engine::Ptr<engine::SceneObject> template_;
  std::string name_;
};

}  // namespace Game::Logic::CountMasterNew
