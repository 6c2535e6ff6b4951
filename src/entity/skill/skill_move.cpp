/*
 * Moves a character in a straight line with a tween. DelayStart fixes both ends of the line, the
 * tween sets the points between them, and its end calls Finish, which puts the character exactly
 * on the target. A tween_ other than 0 marks a move under way.
 */
#include "entity/skill/skill_move.h"

#include <algorithm>

#include "engine/navigation/navigation.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/crowd.h"
#include "entity/entity_manager.h"

namespace Game::Logic::Skill {

using engine::Vector3;

bool SkillMove::Init(float delayTime, CharacterEntity* character, ESkillMoveType moveType, float distance,
                     float duration, bool stopReachTarget, int easeType) {
  // A tween from earlier use would otherwise go on with the new settings.
  Kill();
  moveType_ = moveType;
  maxDistance_ = distance;
  duration_ = duration;
  stopReachTarget_ = stopReachTarget;
  easeType_ = ConvertEase(easeType);
  return ActionBase::Init(delayTime, character);
}
void SkillMove::SetCharacterEntity(CharacterEntity* character) {
  character_ = character;
}
void SkillMove::Kill() {
  engine::Tweens::Kill(std::exchange(tween_, 0));
}

void SkillMove::DelayStart() {
  ActionBase::DelayStart();
  if (!character_) return;
  Kill();
  startPos_ = character_->position;
  // Worked out once, so a target that walks away later is not followed.
  targetPos_ = GetMoveTarget();
  tween_ = engine::Tweens::Run(*this, {.seconds = duration_, .ease = easeType_, .whenDone = [this] { Finish(); }},
                               [this](float t) { SetPosition(startPos_ + (targetPos_ - startPos_) * t); });
}
void SkillMove::Finish(StopActionParams param) {
  // Without a running tween targetPos_ may belong to an earlier move, so the character stays where
  // it is.
  if (tween_) {
    Kill();
    SetPosition(targetPos_);
  }
  ActionBase::Finish(param);
}
void SkillMove::OnRelease() {
  // Unlike Finish, this leaves the character at the point it has reached.
  Kill();
  ActionBase::OnRelease();
}

Vector3 SkillMove::GetMoveTarget() const {
  const auto* const target = Entity::EntityManager::GetInstance().GetEntity<CharacterEntity>(targetId_);
  Vector3 direction = character_->direction();
  float length = maxDistance_;
  if (target == character_.get()) {
    if (moveType_ == ESkillMoveType::MOVE_TO_CAST_POINT) length = 0;
  } else if (target && moveType_ != ESkillMoveType::MOVE_FORWARD) {
    // With stopReachTarget_ the move ends 0.1 before the minimum distance: for a target 5 away and
    // a minimum of 1.5 it is at most 3.4 long. At 1 away it becomes -0.6, which leads backwards.
    // Without the flag the full distance counts, even past the target.
    const Vector3 way = target->position - character_->position;
    direction = way.Normalized();
    // Who stands too close already is moved back.
    if (stopReachTarget_) length = std::min(length, way.Length() - (GetMinDistance(*target, *character_) + 0.1f));
  }
  Vector3 point = character_->position + direction * length;
  // Only the height comes from the ground; where none is found the point keeps its own.
  if (const auto ground = engine::NavSurface::Nearest(point, 3)) point.y = ground->y;
  return point;
}

void SkillMove::SetPosition(Vector3 position) {
  if (!character_) return;
  character_->SetPosition(position);
  Entity::ActorInstance* const actor = character_->actorInstance();
  if (actor && character_->currentStateId() != CharacterEntity::ID::STAND) actor->SetNavMeshObstacleEnabled(false);
}

}  // namespace Game::Logic::Skill
