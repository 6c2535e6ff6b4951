#pragma once

#include "engine/scene/component.h"

namespace engine {
class Animation;
class Collider;
}  // namespace engine

namespace Game::Logic {

/// Base of the doors and traps on a runners' road: how one looks before and after it was used.
class Organ : public engine::Component {
 public:
  engine::Ptr<engine::Collider> m_boxColider;                     // none: that of its object
  engine::Ptr<engine::SceneObject> m_Object, m_AfterHidenObject;  // how it looks before and after
  engine::Ptr<engine::Animation> m_currentAnimation;

  /// Shows it as at first, with that clip.
  void SetDefault(const std::string& animation);

  static void Fields(auto& self, auto&& field) {
    field("m_boxColider", self.m_boxColider);
    field("m_Object", self.m_Object);
    field("m_AfterHidenObject", self.m_AfterHidenObject);
    field("m_currentAnimation", self.m_currentAnimation);
  }

 protected:
  void ShowUsed();
  /// Lets everybody through.
  void Open();
};

}  // namespace Game::Logic
