#pragma once

#include <algorithm>
#include <vector>

#include "engine/delegate.h"
#include "engine/math.h"
#include "fight/ai/base_agent.h"

namespace PBProto {
enum class ESkillSlot : std::int32_t;
}
namespace Game::Logic::Skill {
class SkillBase;
}

namespace Game::Logic::TreeAI {

/// Fights for a character where no server does: chooses a skill and an enemy, takes a place from which it reaches that
/// one and where nobody else stands, and asks for the cast.
class BattleAgent final : public BaseAgent {
 public:
  using CharacterEntity = Entity::CharacterEntity;
  using ESkillSlot = PBProto::ESkillSlot;
  using Vector3 = engine::Vector3;

  /// Begins to fight for that character, and forgets whom it has served before: views are used again, and their agents
  /// with them.
  void Drive(CharacterEntity* character);

  // What its trees consist of.
  int SelectSkill() const;  // 0 for none
  EBTStatus SearchTarget(int skillId);
  EBTStatus RunToTarget();
  EBTStatus CastSkill();
  EBTStatus RunToNextStage() { return EBTStatus::BT_RUNNING; }  // others move it
  void AfterReachNextStage() {}

  CharacterEntity* attackTarget() const { return target_.get(); }
  bool HasTarget() const { return target_ != nullptr; }
  /// Returns where it wants to stand.
  Vector3 targetPosition() const;
  /// Fights in a simpler way: goes near and strikes.
  EBTStatus AttackTarget();
  /// Gives it up for somebody else.
  void ResearchTarget();
  void SetLastTarget(CharacterEntity* target);
  float GetAttackDistance(float skillDistance, const CharacterEntity& target) const;

  // Places, in battle_agent_places.cpp.
  /// Returns the zero vector when there is none.
  Vector3 FindAttackPos(float reach) const;
  void MoveToPosition(Vector3 position);
  /// Returns whether it can stand there.
  bool IsWalkable(Vector3 position) const;
  /// Returns 0 where it is free, otherwise 1 or -1 for the side on which somebody stands.
  int IsCrowdWithTeammate(Vector3 position) const;
  int IsCrowd(Vector3 position) const;
  bool IsCrowdWithAttackPos(Vector3 position, const CharacterEntity* other) const;

  // Whom it cannot reach at present.
  void AddToBlackList(int entityId);
  void RemoveFromBlackList(int entityId) { std::erase(blackList_, entityId); }
  bool IsInBlackList(int entityId) const { return std::ranges::find(blackList_, entityId) != blackList_.end(); }
  void ClearBlackList() { blackList_.clear(); }

  void OnCreate() override;
  void OnDestroy() override;

 protected:
  Node Grow(std::string_view tree) override;

 private:
  static constexpr float kTolerance = 0.01f;  // of distances

  bool IsSkillOk(ESkillSlot slot) const;
  ESkillSlot SelectSkillSlot() const;
  Skill::SkillBase* selectedSkill() const;
  CharacterEntity* Taunter() const;
  void TakeTarget(CharacterEntity& target, const Skill::SkillBase& skill);
  void ChangeAttackTarget(const Skill::SkillBase& skill);
  bool IsReached(float reach) const;
  EBTStatus FollowRunningTarget(float reach);
  EBTStatus ApproachTarget(float reach);
  EBTStatus Arrive(const Skill::SkillBase& skill);
  /// Stops where it is and turns to the target.
  void FaceTarget();
  void Stand();
  void OnTargetDeath(int entityId);
  int SideOf(const CharacterEntity& other, Vector3 position) const;

  int selectedSkillId_ = 0;
  engine::Ptr<CharacterEntity> target_;
  engine::Ptr<CharacterEntity> lastAttackTarget_;  // skills that take the nearest one stay with it
  double lastChangeTargetTime_ = 0;                // game time
  bool isRunToTarget_ = false;                     // it has a place to go to, or stands there
  bool isFirstAttack_ = true;
  std::vector<int> blackList_;
};

}  // namespace Game::Logic::TreeAI
