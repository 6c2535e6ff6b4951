#pragma once

#include "entity/skill/action_base.h"

namespace Game::Logic::Skill {

class SkillBase;
class SkillMove;

/// Shows on the caster that one action of a skill strikes, and may push whom it strikes.
class SkillTriggerAction final : public Common::PooledClassObject {
 public:
  using CharacterEntity = Entity::CharacterEntity;

  SkillTriggerAction();
  ~SkillTriggerAction() override;

  /// Reads the rows of ConfTriggerAnimation and ConfAction with this id. Each may be missing.
  bool Init(int id, CharacterEntity& character);
  void Start(int targetId, const SkillBase& skillInfo, bool trrigerMove);
  void Update(float deltaTime);
  void Finish(StopActionParams param = {});
  void OnRelease() override;

 private:
  void StartMove(int targetId, const SkillBase& skillInfo);

  Actions actions_;
  Common::Pooled<SkillMove> move_;
};

/// One action of a skill, which the fight report starts when it strikes.
class SkillTrigger final : public Common::PooledClassObject {
 public:
  float moveChance = 0;  // that it pushes whom it strikes, from 0 to 1; 0 again after Init

  bool Init(int id, Entity::CharacterEntity& character);
  void Start(int targetId, const SkillBase& skillInfo);
  void Update(float deltaTime) { action_->Update(deltaTime); }
  void Finish(StopActionParams param = {});
  void OnRelease() override { action_.reset(); }

  int id() const { return id_; }  // of the ConfAction
  bool isTriggering() const { return isTriggering_; }

 private:
  int id_ = 0;
  bool isTriggering_ = false;
  Common::Pooled<SkillTriggerAction> action_;
};

}  // namespace Game::Logic::Skill
