#pragma once

#include "entity/character_entity.h"

namespace Game::Logic::Entity {

/// Leads a figure that is there already, such as one that the player walks through a showcase.
class UserAvaterEntity final : public CharacterEntity {
 public:
  /// Takes the lead of a figure. Returns false without one.
  bool InitAvaterEntity(ActorInstance* actorInstance);
  void InitSkill();
  Vector3 resetPosition() const { return resetPosition_; }  // where the figure stood then

  int GetLayerMask() const override;
  void SetPosition(Vector3 pos) override;

 protected:
  void OnModelLoaded(ActorInstance& actorInstance) override;

 private:
  Vector3 resetPosition_;
};

}  // namespace Game::Logic::Entity
