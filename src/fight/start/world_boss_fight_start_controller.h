/*
 * Declares the world boss opening, whose two rig parts are filled in through Fields and whose boss
 * arrives through AddEntity.
 */
#pragma once

#include "fight/start/fight_start_controller.h"

namespace engine {
class Animation;
}
namespace Game::Logic::Entity {
class WorldBossEntity;
}

/// The boss is born, then the camera flies along its clip.
class WorldBossFightStartController final : public FightStartController {
 public:
  static FightStartController& Make();

  bool AddEntity(CharacterEntity* entity) override;
  void Init() override;
  void Execute() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("m_AttachTarget", self.attachTarget_);
    field("m_Animation", self.animation_);
  }

 protected:
  void StartBattle() override;

 private:
  void Fly();
  void OnStartBattle();

  // The camera hangs on this node; if it is null, Init leaves the camera where it is.
  engine::Ptr<engine::SceneObject> attachTarget_;
  engine::Ptr<engine::Animation> animation_;  // of the camera
  engine::Ptr<Game::Logic::Entity::WorldBossEntity> worldBoss_;
  // True from the start of the camera's flight to its end; it also keeps Fly from starting twice.
  bool isFlying_ = false;
};
