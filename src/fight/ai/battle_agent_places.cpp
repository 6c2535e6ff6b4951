/*
 * Finds the place from which a fighter can strike its target without crowding anyone.
 * FindAttackPos starts on the line from the target to the fighter, at the given reach, and goes
 * round the target until a place is both free and walkable. The crowd check returns the side on
 * which somebody is in the way, and that side decides the next turn. MoveToPosition writes the
 * choice into attackPos, which other fighters' checks read, so they keep clear of it before it is
 * reached.
 */
#include <cmath>

#include "common/math_utils.h"
#include "engine/navigation/navigation.h"
#include "entity/character_entity.h"
#include "entity/crowd.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/skill/skill_base.h"
#include "fight/ai/battle_agent.h"
#include "net/proto/enumerations.h"

// Where a fighter may stand.
namespace Game::Logic::TreeAI {

using Common::MathUtils;
using Entity::EntityManager;
using ID = Entity::FSM::CharacterStateID;

namespace {

constexpr float kLargestStep = 18, kSmallestStep = 0.1f;  // degrees

/// Returns the angle between two places around a target that are tried one after the other.
float StepAngle(float targetRadius, float reach) {
  // A radius of 1 and a reach of 5 give about 11.5 degrees; with a reach of 2 it would be 30, so
  // 18 are taken.
  const float angle = std::asin(targetRadius / reach) * engine::kRadiansToDegrees;
  return angle > kSmallestStep && angle < kLargestStep ? angle : kLargestStep;  // also when there is no such angle
}

}  // namespace

engine::Vector3 BattleAgent::targetPosition() const {
  return entity ? entity->attackPos : Vector3();
}

void BattleAgent::MoveToPosition(Vector3 position) {
  isRunToTarget_ = true;
  entity->attackPos = position;
  entity->RunTo(position);
}

engine::Vector3 BattleAgent::FindAttackPos(float reach) const {
  const Vector3 center = target_->position;
  Vector3 place = center + (entity->position - center).Normalized() * reach;
  int side = IsCrowdWithTeammate(place);
  if (side == 0 && IsWalkable(place)) return place;
  const float step = StepAngle(target_->radius(), reach);
  const int count = static_cast<int>(360 / step);
  for (int i = 1; i < count; ++i) {
    const float angle = static_cast<float>(i) * (side > 0 ? -step : step);
    // Turns the place tried last, not the first one, by i steps: when the sides alternate, steps
    // of 18 degrees lead to 18, -18 and 36 degrees from the start.
    place = MathUtils::RotateAround(place, center, angle, engine::kUp);
    side = IsCrowdWithTeammate(place);
    if (side == 0 && IsWalkable(place)) return place;
  }
  return {};
}

bool BattleAgent::IsWalkable(Vector3 position) const {
  if (!entity) return false;
  if (MathUtils::Distance(position, entity->position) <= entity->radius()) return true;
  const auto ground = engine::NavSurface::Nearest(position, 4 * entity->radius());
  return ground && std::abs(ground->x - position.x) <= kTolerance && std::abs(ground->z - position.z) <= kTolerance;
}

int BattleAgent::SideOf(const CharacterEntity& other, Vector3 position) const {
  const Vector3 center = target_->position, away = other.position - center, way = position - center;
  // With the other at (1, 0, 0) and the place at (0, 0, 1) from the target this is 1. A place in
  // line with both gives -1, as 0 would mean free.
  return away.x * way.z - way.x * away.z > 0 ? 1 : -1;
}

int BattleAgent::IsCrowdWithTeammate(Vector3 position) const {
  const Skill::SkillBase* const skill = selectedSkill();
  if (!skill || skill->slot() != ESkillSlot::SKILLSLOT_NORMAL || target_ == entity) return 0;
  const float own = MathUtils::Distance(entity->position, target_->position);
  // Goes through a copy, because RemoveEnemy changes the list on the way.
  for (const int id : std::vector(target_->enemyList())) {
    const auto* const other = EntityManager::GetInstance().GetEntity<CharacterEntity>(id);
    if (!other || other->IsDead()) {
      target_->RemoveEnemy(id);
      continue;
    }
    // A runner farther from the target than this fighter does not hold its place against it, so
    // the nearer one chooses first.
    const bool isBehind =
        other->currentStateId() == ID::RUN && MathUtils::Distance(other->position, target_->position) > own;
    if (!isBehind && IsCrowdWithAttackPos(position, other)) return SideOf(*other, position);
  }
  return IsCrowd(position);
}

int BattleAgent::IsCrowd(Vector3 position) const {
  const auto near =
      EntityManager::GetInstance().GetEntityInSector(position, entity->direction(), 4 * entity->radius(), 360, false);
  for (const CharacterEntity* const other : near) {
    // Enemies of the target are left to IsCrowdWithTeammate, which judges them by attackPos.
    if (std::ranges::find(target_->enemyList(), other->entityId()) != target_->enemyList().end()) continue;
    if (Entity::IsCrowdWithOther(position, *entity, other)) return SideOf(*other, position);
  }
  return 0;
}

bool BattleAgent::IsCrowdWithAttackPos(Vector3 position, const CharacterEntity* other) const {
  if (!other || other->IsDead() || other == entity.get()) return false;
  return MathUtils::Distance(position, other->attackPos) < Entity::GetMinDistance(*entity, *other);
}

}  // namespace Game::Logic::TreeAI
