/*
 * Fights for one character by a tree that repeats four steps: choose a skill, find a target, get
 * within reach, cast. The steps pass on their results in selectedSkillId_ and target_, so their
 * order matters. lastAttackTarget_ outlasts a round, so that skills with the nearest rule stay on
 * one opponent until its death event clears it. blackList_ collects targets that could not be
 * approached and is handed to each search, until a target is reached or a search finds nobody.
 */
#include "fight/ai/battle_agent.h"

#include "common/math_utils.h"
#include "common/state/present_map.h"
#include "engine/clock.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_entity.h"
#include "entity/character_skills.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/skill/skill_base.h"
#include "entity/skill/skill_manager.h"
#include "local_service/fight_const_param.h"
#include "minigames/crowd/count_master_battle_agent_handle.h"
#include "net/proto/enumerations.h"

namespace Game::Logic::TreeAI {

using Common::MathUtils;
using Entity::EntityManager;
using enum EBTStatus;
using ID = Entity::FSM::CharacterStateID;
using PBProto::ESkillRuleType;
using PBProto::ESkillTargetType;

namespace {

constexpr float kTurnSeconds = 0.3f;

bool IsAlive(const Entity::CharacterEntity* character) {
  return character && !character->IsDead();
}

}  // namespace

void BattleAgent::OnCreate() {
  BaseAgent::OnCreate();
  SetCurrentTree("Battle");
}
void BattleAgent::OnDestroy() {
  BaseAgent::OnDestroy();
  // Takes the death listener off the last target, which would otherwise call an agent that is
  // gone.
  Drive(nullptr);
}
// Hands the agent another character, or none for null, and drops all that was remembered for the
// former one. The tree begins anew only when there is a character.
void BattleAgent::Drive(CharacterEntity* character) {
  SetLastTarget(nullptr);
  target_ = nullptr;
  entity = character;
  selectedSkillId_ = 0;
  lastChangeTargetTime_ = 0;
  isRunToTarget_ = false;
  isFirstAttack_ = true;
  blackList_.clear();
  if (character) SetCurrentTree("Battle");
}

Node BattleAgent::Grow(std::string_view tree) {
  if (tree == "RunNextStage") return Forever([this] { return RunToNextStage(); });
  if (tree != "Battle") return {};
  return Forever(Sequence({
      Condition([this] { return (selectedSkillId_ = SelectSkill()) != 0; }),
      [this] { return SearchTarget(selectedSkillId_); },
      [this] { return RunToTarget(); },
      [this] { return CastSkill(); },
  }));
}

// --- Which skill ---------------------------------------------------------------------------------------------

int BattleAgent::SelectSkill() const {
  // 0 means no skill and fails the first step of the tree, so no new round begins during a cast.
  if (!entity || !entity->IsInFightMode() || entity->currentStateId() == ID::CAST_SKILL) return 0;
  using Runners = CountMaster::CountMasterBattleAgentHandle;
  if (Common::presentMap.IsCountMaster() && Runners::IsCanUse(entity.get())) {
    return Runners::SelectSkill(entity.get(), lastAttackTarget_.get());
  }
  const ESkillSlot slot = SelectSkillSlot();
  const auto* const skill = slot != ESkillSlot{} ? entity->skills().Find(slot) : nullptr;
  return skill ? skill->id() : 0;
}

PBProto::ESkillSlot BattleAgent::SelectSkillSlot() const {
  using enum PBProto::ESkillSlot;
  // The order is the priority: normal, then rush, then active. An empty slot value means that none
  // can be used.
  if (IsSkillOk(SKILLSLOT_NORMAL)) return SKILLSLOT_NORMAL;
  if (!IsAlive(entity.get())) return {};
  if (lastAttackTarget_ && lastAttackTarget_->IsDead()) return SKILLSLOT_NORMAL;
  if (IsSkillOk(SKILLSLOT_RUSH)) return SKILLSLOT_RUSH;
  return IsSkillOk(SKILLSLOT_ACTIVE) ? SKILLSLOT_ACTIVE : ESkillSlot{};
}

bool BattleAgent::IsSkillOk(ESkillSlot slot) const {
  const auto* const skill = entity ? entity->skills().Find(slot) : nullptr;
  return skill && !skill->isCasting() && entity->skills().IsReady(slot);
}

Skill::SkillBase* BattleAgent::selectedSkill() const {
  return entity ? entity->skills().Find(selectedSkillId_) : nullptr;
}

// --- Which target ----------------------------------------------------------------------------------------------

Entity::CharacterEntity* BattleAgent::Taunter() const {
  const auto* const buffs = entity->buffMgr();
  auto* const taunter = buffs ? buffs->GetTauntAttacker() : nullptr;
  return IsAlive(taunter) ? taunter : nullptr;
}

EBTStatus BattleAgent::SearchTarget(int skillId) {
  isRunToTarget_ = false;
  const auto* const skill = entity ? entity->skills().Find(skillId) : nullptr;
  if (!skill) return BT_FAILURE;
  // Comes before the taunt, which therefore cannot redirect a skill meant for the caster itself.
  if (skill->skillTargetType() == ESkillTargetType::SKILL_TARGET_SELF) {
    target_ = entity;
    return BT_SUCCESS;
  }
  // A living taunter goes before both the remembered target and a search.
  if (auto* const taunter = Taunter()) {
    target_ = taunter;
    return BT_SUCCESS;
  }
  if (lastAttackTarget_ && skill->attackRuleType() == ESkillRuleType::SKILL_RULE_NEAREST) {
    if (!lastAttackTarget_->IsDead()) {
      target_ = lastAttackTarget_;
      return BT_SUCCESS;
    }
    SetLastTarget(nullptr);
  }
  auto* const found =
      entity->skills().manager()->SelectAttackTarget(entity->position, *skill, isFirstAttack_, blackList_);
  if (!found) {
    blackList_.clear();  // otherwise nobody would ever be reached again
    target_ = nullptr;
    SetLastTarget(nullptr);
    return BT_FAILURE;
  }
  TakeTarget(*found, *skill);
  return BT_SUCCESS;
}

void BattleAgent::TakeTarget(CharacterEntity& target, const Skill::SkillBase& skill) {
  target_ = &target;
  // Only normal attacks enter the attacker among the target's enemies and restart the time until
  // the next change of target.
  if (skill.slot() != ESkillSlot::SKILLSLOT_NORMAL) return;
  target.AddEnmey(entity->entityId());
  lastChangeTargetTime_ = engine::Clock::preciseTime();
}

void BattleAgent::ChangeAttackTarget(const Skill::SkillBase& skill) {
  // Set before the search, so that a fruitless one is repeated after a whole interval and not at
  // every step.
  lastChangeTargetTime_ = engine::Clock::preciseTime();
  auto* const found =
      entity->skills().manager()->SelectAttackTarget(entity->position, skill, isFirstAttack_, blackList_);
  if (!found || found == target_) return;
  // The entry among the enemies moves along with the target; otherwise the old one would still
  // count this attacker.
  target_->RemoveEnemy(entity->entityId());
  target_ = found;
  found->AddEnmey(entity->entityId());
  isRunToTarget_ = false;
}

void BattleAgent::ResearchTarget() {
  isRunToTarget_ = false;
  if (target_ && EntityManager::GetInstance().IsHaveAnyEntity(target_->fightGroup)) {
    // The next search receives this id and can choose somebody else. It is noted only while the
    // target's group still has an entity.
    AddToBlackList(target_->entityId());
  }
  target_ = nullptr;
  Stand();
}

void BattleAgent::SetLastTarget(CharacterEntity* target) {
  // Without this return, setting the same target again would needlessly drop and renew its
  // listener.
  if (target == lastAttackTarget_) return;
  const auto onDeath = engine::Bind<&BattleAgent::OnTargetDeath>(this);
  if (lastAttackTarget_) lastAttackTarget_->OnDeathEvent.Remove(onDeath);
  lastAttackTarget_ = target;
  if (target) target->OnDeathEvent.Add(onDeath);
}
void BattleAgent::OnTargetDeath(int entityId) {
  if (lastAttackTarget_ && lastAttackTarget_->entityId() == entityId) SetLastTarget(nullptr);
}

void BattleAgent::AddToBlackList(int entityId) {
  if (!IsInBlackList(entityId)) blackList_.push_back(entityId);
}

// --- On the way -----------------------------------------------------------------------------------------------

float BattleAgent::GetAttackDistance(float skillDistance, const CharacterEntity& target) const {
  // Measured from centre to centre: radii of 0.5 and 1 with a skill distance of 2 give 3.5.
  return entity->radius() + skillDistance + target.radius();
}
bool BattleAgent::IsReached(float reach) const {
  return MathUtils::Distance(entity->position, target_->position) - reach <= kTolerance;
}

EBTStatus BattleAgent::RunToTarget() {
  if (!IsAlive(entity.get()) || !IsAlive(target_.get())) return BT_FAILURE;
  if (target_ == entity) return BT_SUCCESS;
  const Skill::SkillBase* const skill = selectedSkill();
  if (!entity->CanMove() || !skill) return BT_FAILURE;

  // While the last target lives, being within reach is enough: the crowd checks further down are
  // skipped, so a fighter in action does not shuffle about.
  if (IsAlive(lastAttackTarget_.get()) && IsReached(GetAttackDistance(skill->distance(), *target_))) {
    FaceTarget();
    return BT_SUCCESS;
  }
  const double since = engine::Clock::preciseTime() - lastChangeTargetTime_;
  const bool isTaunted = entity->IsInBuffState(PBProto::EBuffEffect::BUFF_EFFECT_BE_TAUNT);
  if (!isTaunted && since >= LocalService::FightConstParam::attackTargetUpdateInterval) ChangeAttackTarget(*skill);

  // Worked out only now, because the change above may have brought a target of another radius.
  const float reach = GetAttackDistance(skill->distance(), *target_);
  const bool isFleeing = target_->currentStateId() == ID::RUN;
  const EBTStatus status = isFleeing ? FollowRunningTarget(reach) : ApproachTarget(reach);
  return status == BT_SUCCESS ? Arrive(*skill) : status;
}

EBTStatus BattleAgent::FollowRunningTarget(float reach) {
  // A place chosen earlier is of no use once the target runs, so a new one is sought at each step.
  isRunToTarget_ = false;
  const Vector3 place = FindAttackPos(reach);
  // A zero vector stands for no place found.
  if (place == Vector3()) return BT_FAILURE;
  if (!IsReached(reach)) {
    entity->LookAtPoint(place, kTurnSeconds);
  } else if (IsCrowdWithTeammate(entity->position) == 0) {
    return BT_SUCCESS;
  }
  MoveToPosition(place);
  return BT_RUNNING;
}

EBTStatus BattleAgent::ApproachTarget(float reach) {
  // Keeps to the chosen place while no teammate crowds it, instead of seeking a new one at each
  // step.
  if (isRunToTarget_ && IsCrowdWithTeammate(entity->attackPos) == 0) {
    if (MathUtils::Distance(entity->position, entity->attackPos) <= kTolerance) {
      Stand();
      return BT_SUCCESS;
    }
    MoveToPosition(entity->attackPos);
    return BT_RUNNING;
  }
  isRunToTarget_ = false;
  if (IsReached(reach) && IsCrowdWithTeammate(entity->position) == 0) return BT_SUCCESS;
  const Vector3 place = FindAttackPos(reach);
  if (place == Vector3()) {
    // No place around this target: it is given up and noted, so that the next round can try
    // another.
    ResearchTarget();
    return BT_FAILURE;
  }
  MoveToPosition(place);
  return BT_RUNNING;
}

EBTStatus BattleAgent::Arrive(const Skill::SkillBase& skill) {
  // Remembered for the nearest rule only, the one for which SearchTarget returns to the last
  // target.
  if (skill.attackRuleType() == ESkillRuleType::SKILL_RULE_NEAREST) SetLastTarget(target_.get());
  FaceTarget();
  isRunToTarget_ = false;
  // Once a target has been reached, those given up before get another chance.
  blackList_.clear();
  if (skill.slot() == ESkillSlot::SKILLSLOT_NORMAL) isFirstAttack_ = false;
  return BT_SUCCESS;
}

void BattleAgent::FaceTarget() {
  if (entity->currentStateId() == ID::RUN) Stand();  // or the way would turn it back
  entity->LookAtPoint(target_->position, kTurnSeconds);
}

void BattleAgent::Stand() {
  if (entity) entity->characterStateManager().SetCurrentID(ID::STAND, false);
}

// --- The blow -------------------------------------------------------------------------------------------------

EBTStatus BattleAgent::CastSkill() {
  // Asked again, since either may have died since the step before.
  if (selectedSkillId_ == 0 || !IsAlive(entity.get()) || !IsAlive(target_.get())) return BT_FAILURE;
  // Waits for the turn that FaceTarget began; a cast on oneself needs no facing.
  if (target_ != entity && entity->IsChangingDirection()) return BT_RUNNING;
  entity->skills().Cast(selectedSkillId_, target_->entityId());
  return BT_SUCCESS;
}

// A plain chase without a search for a free place: beyond 3 units between centres it runs,
// otherwise it casts the normal attack. It reports success only when one of the two is dead or
// missing, and running even after a cast.
EBTStatus BattleAgent::AttackTarget() {
  if (!IsAlive(entity.get()) || !IsAlive(target_.get())) return BT_SUCCESS;
  if ((entity->position - target_->position).Length() > 3) {
    entity->RunTo(target_->position);
  } else {
    entity->skills().Cast(ESkillSlot::SKILLSLOT_NORMAL, target_->entityId());
  }
  return BT_RUNNING;
}

}  // namespace Game::Logic::TreeAI
