/*
 * Keeps a character's place, facing, state, modes and enemies, and passes place and facing on to
 * its view if it has one. A turn is started through SetDirection and then played out by
 * UpdateTurn, which moves the view a share of the way on each call. Running goes through the state
 * manager, which may refuse. SetModes is where entering or leaving a fight is noticed and
 * announced.
 */
#include "common/math_utils.h"
#include "engine/navigation/navigation.h"
#include "entity/actor_instance.h"
#include "entity/buff/buff_manager.h"
#include "entity/character_animations.h"
#include "entity/character_entity.h"
#include "entity/crowd.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state.h"
#include "entity/fsm/character_state_manager.h"
#include "fight/ai/battle_agent.h"

// Where a character is, where it looks, whom it is after, and in which state and mode.
namespace Game::Logic::Entity {

using Common::MathUtils;

void CharacterEntity::SetPosition(Vector3 pos) {
  position = pos;
  if (actor_) actor_->rootTrans().SetPosition(pos);
}
void CharacterEntity::WarpToPosition(Vector3 pos) {
  SetPosition(pos);
  if (actor_) actor_->WarpToPosition(pos);
}
bool CharacterEntity::RunTo(Vector3 place) {
  // The run state has to be current first, because the state fetched next is the one that gets the
  // destination.
  if (!stateManager_->SetCurrentID(ID::RUN, false)) return false;
  FSM::CharacterState* const state = stateManager_->GetCurrentState();
  return state && state->AutoMove(place, false, false, -1, true);
}

bool CharacterEntity::SetDirection(Vector3 direction, float turnSeconds, bool force) {
  // Whether the state allows a turn is decided here, and `force` skips only that question.
  return (force || stateManager_->CanChangeDirection()) && EntityBase::SetDirection(direction, turnSeconds, false);
}
void CharacterEntity::LookAtPoint(Vector3 targetPos, float turnSeconds) {
  const Vector3 way = (targetPos - position).Normalized();
  // Already facing that way, it starts no new turn. The call is not forced, so the state may still
  // refuse.
  if (!MathUtils::IfValueApproximate(way, direction_)) SetDirection(way, turnSeconds, false);
}
void CharacterEntity::LookAtTarget(int entityId, float turnSeconds) {
  if (const EntityBase* target = EntityManager::GetInstance().GetEntity(entityId)) {
    LookAtPoint(target->position, turnSeconds);
  }
}
void CharacterEntity::SynModelDirection() {
  // Clearing the time ends a running turn, so the next UpdateTurn does not pull the view back into
  // it.
  changeDirectionLeftSeconds_ = 0;
  FaceDirection();
}

void CharacterEntity::UpdateTurn(float deltaTime) {
  if (changeDirectionLeftSeconds_ <= 0) return;
  const float left = changeDirectionLeftSeconds_ - deltaTime;
  if (left <= 0) return SynModelDirection();
  // The share of the remaining turn that is still left after this step. With 0.4 s left and a step
  // of 0.1 s it is 0.75, so 80 degrees to go become 60; the next step gives 2/3 and leaves 40. The
  // speed thus stays even. The time runs on without a view, too.
  const float rest = left / std::exchange(changeDirectionLeftSeconds_, left);
  if (!actor_) return;
  engine::Transform& root = actor_->rootTrans();
  root.SetRotation(Slerp(directionQuaternion_, root.rotation(), rest));
}

float CharacterEntity::ComputePosHeight(Vector3 pos) {
  const auto ground = engine::NavSurface::Nearest(position, 2 * radius_);
  return ground ? ground->y : pos.y;
}

bool CharacterEntity::RandomMove(float randomRadius) {
  if (!CanMove()) return false;  // a sheep in ice would walk out of it
  for (int attempt = 0; attempt < 11; ++attempt) {
    const float distance = MathUtils::Random(0.5f, randomRadius);
    const Vector3 place = position + MathUtils::AngleToVector3(MathUtils::Random(0.0f, 360.0f)) * distance;
    // The battle agent answers whether a place is walkable, so without one each attempt fails and
    // the result is false.
    if (!battleAgent_ || !battleAgent_->IsWalkable(place) || IsCrowd(*this, place)) continue;
    RunTo(place);
    return true;
  }
  return false;
}

bool CharacterEntity::CanMove() const {
  // Asks the member and not buffMgr(), which would take a manager from the pool just for the
  // question. No manager means no buff that hinders.
  return !buffMgr_ || buffMgr_->CanMove();
}
bool CharacterEntity::CanRotation() const {
  return !buffMgr_ || buffMgr_->CanRotation();
}

bool CharacterEntity::IsInBuffState(PBProto::EBuffEffect effect) const {
  return buffMgr_ && buffMgr_->IsInBuffState(effect);
}

CharacterEntity::ID CharacterEntity::currentStateId() const {
  return stateManager_->GetCurrentID();
}
void CharacterEntity::SetCurrentStateId(ID id) {
  stateManager_->SetCurrentID(id, false);
}
void CharacterEntity::SetServerState(int state) {
  // While the character is being born, states from the server are dropped, not kept for later.
  if (currentStateId() != ID::BORN) stateManager_->SetServerState(state);
}
bool CharacterEntity::IsDead() const {
  const ID id = currentStateId();
  // A character in no state at all counts as dead as well.
  return id == ID::DEATH || id == ID::NONE;
}

void CharacterEntity::SetModes(int modes) {
  const bool was = IsInFightMode(), is = CheackIsBattleState(modes);
  // Written before the events, so a listener that asks for the modes gets the new ones. If the
  // fight bit is unchanged, the other bits change without an event.
  modes_ = modes;
  if (was == is) return;
  (is ? OnEnterFightStateEvent : OnOutFightStateEvent)();
  // For a character in the death state the events have been raised, but its animations and buffs
  // are left alone.
  if (currentStateId() == ID::DEATH) return;
  animations_->Queue();
  if (!is && buffMgr_) buffMgr_->ClearAllBuffs();
}
void CharacterEntity::SetMode(int modeType) {
  // Only adds bits; taking a mode away needs SetModes with the full value.
  if (modeType >= 0 && modeType < ENTITY_MODE_COUNT) SetModes(modes_ | modeType);
}

bool CharacterEntity::IsEnemy(const CharacterEntity* target) const {
  // A character without a group is nobody's enemy, and by the check below nobody's teammate
  // either.
  return target && fightGroup != EFightGroup::NONE && target->fightGroup != EFightGroup::NONE &&
         fightGroup != target->fightGroup;
}
bool CharacterEntity::IsTeammate(const CharacterEntity* target) const {
  return target && fightGroup != EFightGroup::NONE && fightGroup == target->fightGroup && !IsSelf(target);
}

void CharacterEntity::AddEnmey(int entityId) {
  // An enemy already listed changes nothing, not even the order.
  if (std::ranges::find(enemyList_, entityId) != enemyList_.end()) return;
  enemyList_.push_back(entityId);
  auto& entities = EntityManager::GetInstance();
  // Those that are not there come last.
  const auto distance = [&](int id) {
    const EntityBase* const enemy = entities.GetEntity(id);
    return enemy ? MathUtils::Distance(position, enemy->position) : std::numeric_limits<float>::infinity();
  };
  // Distances are those of this moment; later movement does not reorder the list. Enemies at 7,
  // missing and 3 end up as 3, 7, missing, and equal ones keep the order in which they stood.
  std::ranges::stable_sort(enemyList_, {}, distance);
  if (auto* const enemy = entities.GetEntity<CharacterEntity>(entityId)) enemy->attackPos = {};
}

}  // namespace Game::Logic::Entity
