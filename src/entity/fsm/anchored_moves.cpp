#include "entity/fsm/anchored_moves.h"

#include "common/math_utils.h"
#include "common/settings/global_define.h"
#include "engine/clock.h"
#include "entity/character_entity.h"

namespace Game::Logic::Entity::FSM::CharacterStateMove {
namespace {

engine::Vector3 Flat(engine::Vector3 direction) {
  return engine::Vector3{direction.x, 0, direction.z}.Normalized();
}

}  // namespace

bool StuckCheck::IsStuck(const CharacterEntity& entity) const {
  const float speed = entity.GetCurrentSpeed();
  if (speed <= 0 || lastTime_ <= 0) return false;
  const float moved = Distance(lastPosition_, entity.position);
  return moved <= 0.2f && moved <= speed * (engine::Clock::preciseTime() - lastTime_) - 0.2f;
}
bool StuckCheck::Look(const CharacterEntity& entity) {
  const double now = engine::Clock::preciseTime();
  const bool isHero = entity.creatureType() == ECreatureType::Hero || entity.creatureType() == ECreatureType::Player;
  if (!isHero || now - lastTime_ <= 0.5) return false;
  const bool isStuck = IsStuck(entity);
  lastPosition_ = isStuck ? engine::Vector3() : entity.position;
  lastTime_ = isStuck ? 0 : now;
  return isStuck;
}

bool CSMoveElseEntity::Move(Vector3 anchorPos, Vector3 anchorDir) {
  Clear();
  const Vector3 direction = Flat(anchorDir);
  if (direction.Length() < 0.1f) {
    Put(anchorPos);
    Stop();
    return false;
  }
  TurnTo(direction);
  anchor_ = anchorPos;
  moveWithAnchor_ = true;
  return true;
}
void CSMoveElseEntity::Clear() {
  CSMove::Clear();
  moveWithAnchor_ = false;
  anchor_ = {};
  stuck_.Clear();
}
bool CSMoveElseEntity::Update(float) {
  const CharacterEntity& entity = GetCharacterEntity();
  const float step = entity.GetCurrentSpeed() * engine::Clock::delta();
  Vector3 next = Ahead(entity.GetCurrentSpeed());
  if (moveWithAnchor_) {
    const Vector3 way = anchor_ - next;
    const float length = way.Length();
    if (length < 0.0001f || length <= step) {
      moveWithAnchor_ = false;
      anchor_ = {};
    } else {
      next += way * (step / length);
    }
  }
  Put(next);
  if (stuck_.Look(entity) && moveWithAnchor_) Put(anchor_);  // without an anchor it stays
  return true;
}

bool CSMoveElseEntityThenStop::StopAt(Vector3 targetPos, Vector3 targetDir) {
  Clear();
  if (IsAt(targetPos)) {
    Put(targetPos);
    TurnTo(targetDir);
    Stop();
    return false;
  }
  stopAtDir_ = Flat(targetDir);
  stopAtPos_ = targetPos;
  isMoving_ = true;
  TurnTowards(targetPos);
  return true;
}
void CSMoveElseEntityThenStop::Clear() {
  CSMove::Clear();
  isMoving_ = false;
  stuck_.Clear();
}
bool CSMoveElseEntityThenStop::Update(float) {
  if (!StepTo(stopAtPos_)) return false;
  if (stuck_.Look(GetCharacterEntity())) Put(stopAtPos_);
  return true;
}
void CSMoveElseEntityThenStop::OnExit() {
  if (isMoving_) {
    Put(stopAtPos_);
    TurnTo(stopAtDir_);
  }
  Clear();
}

bool CSMoveFollow::Move(Vector3 anchorPos, Vector3 anchorDir) {
  nextServerPos_ = anchorPos;
  nextDir_ = anchorDir;
  IsTooLong();
  return true;
}
bool CSMoveFollow::IsTooLong() {
  constexpr float kNear = 0.15f;
  const float interval = Common::GlobalDefine::SERVER_POS_SYNC_INTERVAL;
  CharacterEntity& entity = GetCharacterEntity();
  const float speed = entity.GetCurrentSpeed();
  const float distance = Common::MathUtils::Distance(entity.position, nextServerPos_);
  if (distance >= speed * interval) {
    entity.SetPositionForce(nextServerPos_);
    return true;
  }
  moveWithAcceleration_ = distance >= kNear;
  if (!moveWithAcceleration_) {
    Put(nextServerPos_);
    TurnTo(nextDir_);
    return false;
  }
  TurnTowards(nextServerPos_);
  accelerationSpeed_ = distance / interval + speed;
  endAcceleration_ = engine::Clock::preciseRealTime() + interval;
  return false;
}
void CSMoveFollow::Clear() {
  CSMove::Clear();
  moveWithAcceleration_ = false;
}
bool CSMoveFollow::Update(float) {
  moveWithAcceleration_ = moveWithAcceleration_ && engine::Clock::preciseRealTime() < endAcceleration_;
  Put(Ahead(moveWithAcceleration_ ? accelerationSpeed_ : GetCharacterEntity().GetCurrentSpeed()));
  return true;
}

}  // namespace Game::Logic::Entity::FSM::CharacterStateMove
