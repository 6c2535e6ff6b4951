#pragma once

#include <optional>

#include "engine/scene/component.h"
#include "minigames/crowd/s_door_data.h"

namespace engine {
class Animation;
class Collider;
}  // namespace engine
namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::CountMasterNew {

/// Stands across half of the road. Works once.
class CMTrapOrDoor final : public engine::Component {
 public:
  engine::Ptr<engine::Collider> m_boxColider;                     // none: that of its object
  engine::Ptr<engine::SceneObject> m_Object, m_AfterHidenObject;  // how it looks before and after
  engine::Ptr<engine::Animation> m_currentAnimation;
  int m_pointIndex = 0;  // for scripts
  bool m_isUse = false;  // it does nothing any more

  void SetData(const SDoorData& data) {
    data_ = data;
    m_isUse = false;
  }
  const std::optional<SDoorData>& GetData() const { return data_; }
  /// Shows it as at first, with that clip.
  void SetDefault(const std::string& animation);
  /// Whether the hero runs into it, which uses it up. Also says which checkpoint the hero has reached.
  bool IsTriggerDoor(const Entity::CharacterEntity* hero, int heroIndex, int& passIndex, bool& changed);
  void SimulationTriggerEnter(int entityId);
  /// Hears that its neighbour of that checkpoint was used.
  void HindenItemEff(int checkpoint);

  static void Fields(auto& self, auto&& field) {
    field("m_boxColider", self.m_boxColider);
    field("m_Object", self.m_Object);
    field("m_AfterHidenObject", self.m_AfterHidenObject);
    field("m_currentAnimation", self.m_currentAnimation);
    field("m_pointIndex", self.m_pointIndex);
  }

 private:
  void UseUp();

  std::optional<SDoorData> data_;
};

}  // namespace Game::Logic::CountMasterNew
