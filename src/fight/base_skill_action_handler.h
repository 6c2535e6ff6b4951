#pragma once

#include <vector>

#include "common/pools/class_obj_pool.h"

namespace PBProto {
struct FightAction;
}
namespace Game::Config {
class ConfTriggerAnimation;
}
namespace Game::Logic::Entity {
class CharacterEntity;
}

namespace Game::Logic::Skill {

/// Plays one action of a fight report, whose kind decides which handler takes it. A handler serves that action only:
/// work that goes on later keeps what it needs.
class BaseSkillActionHandler : public Common::PooledClassObject {
 public:
  using CharacterEntity = Entity::CharacterEntity;

  void Init(const PBProto::FightAction& action) { fightAction_ = &action; }
  void OnRelease() override { fightAction_ = nullptr; }

  /// Plays the action. Returns false when that cannot be done. This one queues it on its target, for what appears over
  /// its head.
  virtual bool Handle();
  /// Shows what belongs to an action of a skill (its ConfTriggerAnimation): effects, a sound, a material, a lift.
  virtual void HandleAction(int actionId);
  virtual void DrawAction(int /*actionId*/) {}

  /// Returns 0 where the report has none.
  static int GetIntParam(const PBProto::FightAction& action, int index);

 protected:
  const PBProto::FightAction& fightAction() const { return *fightAction_; }
  int GetIntParam(int index) const { return GetIntParam(*fightAction_, index); }
  int paramCount() const;
  /// Returns at most `count` of them, as far as the report has them.
  std::vector<int> GetIntParams(int first, int count) const;
  std::vector<int> GetIntParams(int first) const { return GetIntParams(first, paramCount()); }

  // Null for who is not there, or is no character.
  CharacterEntity* target() const;
  CharacterEntity* attacker() const;
  int targetId() const;
  int attackerId() const;
  static CharacterEntity* FindCharacter(int entityId);

  /// Shows effects on the attacker, turned to the target.
  void ShowAttackEffects(const Config::ConfTriggerAnimation& row) const;

 private:
  const PBProto::FightAction* fightAction_ = nullptr;
};

}  // namespace Game::Logic::Skill
