#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace engine {
class Animation;
class Collider;
}  // namespace engine

namespace Game::Logic::CountMaster {

/// A door or a trap for scripts that run the game themselves: only its looks.
class CMTrapOrDoor final : public engine::Component {
 public:
  engine::Ptr<engine::Collider> m_boxColider;                     // none: that of its object
  engine::Ptr<engine::SceneObject> m_Object, m_AfterHidenObject;  // how it looks before and after
  engine::Ptr<engine::Animation> m_currentAnimation;

  void SetDefault(const std::string& animation);
  void SimulationTriggerEnter();
  /// Returns the same list each time.
  const std::vector<float>& GetPositionList();
  void HindenItemEff();

  static void Fields(auto& self, auto&& field) {
    field("m_boxColider", self.m_boxColider);
    field("m_Object", self.m_Object);
    field("m_AfterHidenObject", self.m_AfterHidenObject);
    field("m_currentAnimation", self.m_currentAnimation);
  }

 private:
  std::vector<float> place_ = std::vector<float>(3);
};

}  // namespace Game::Logic::CountMaster
