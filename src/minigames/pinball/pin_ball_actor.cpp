/*
 * Moves an actor of the pinball stage by walking or flying and keeps the effects that play on it.
 * A move begins in SetOut, which registers the actor with the stage and resets the clock;
 * UpdateFrame then carries it from startPosition to targetPosition until Arrive stops it and
 * reports by an event. Floor heights, flight times and curves come from the stage, so UpdateFrame
 * moves nothing without one. After Leave the entity pointer is null, and the methods that need it
 * do nothing or return null or a zero position.
 */
#include "minigames/pinball/pin_ball_actor.h"

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/math_utils.h"
#include "common/settings/global_define.h"
#include "common/settings/layer_define.h"
#include "engine/animation/curve.h"
#include "entity/attachment.h"
#include "entity/view/actor_effect.h"
#include "entity/view/actor_manager.h"
#include "minigames/pinball/pinball_fight_control.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"

namespace Game::Logic {

using Common::EParticleType;
using Common::LayerDefine;
using Common::ParticleInstance;
using Common::ParticleManager;
using Common::ParticleResMgr;
using Entity::EAttachMode;

namespace {

/// Null while there is no stage.
PinballFightControl* Stage() {
  return PinballFightControl::instance.get();
}
engine::Vector3 OnFloor(engine::Vector3 place, int floor) {
  // Floors count from 1, which adds nothing: with a floor height of 4, floor 3 lies 8 higher.
  return place + engine::kUp * ((Stage() ? Stage()->GetFloorHeight() : 0) * static_cast<float>(floor - 1));
}

}  // namespace

ParticleInstance* PlayEffectOn(Entity::ActorInstance& actor, const std::string& name) {
  return Entity::AttachActorEffect(actor, name, EParticleType::Player, LayerDefine::PlayerLayer);
}

PinBallActor::PinBallActor(int id, int type, float height, ActorInstance* actor, const std::string& stand,
                           const std::string& run, float speed)
    : id(id),
      type(type),
      height(height),
      moveSpeed(speed),
      standAnimationParameter{.name = stand},
      runAnimationParameter{.name = run},
      actor_(actor) {
  startPosition = GetWorldPosition();
  Play(standAnimationParameter);
}
PinBallActor::~PinBallActor() {
  Leave();
}
void PinBallActor::Leave() {
  // Effects are ended first, before the entity they play on is removed.
  ClearEffects();
  Common::IActorManager::Remove(actor_);
  actor_ = nullptr;
}

void PinBallActor::Play(const Entity::AnimationParameter& animation) {
  if (actor_) actor_->PlayAnimation(animation, {});
}

// --- Ways --------------------------------------------------------------------------------------------------------

void PinBallActor::SetOut(Vector3 target, bool flying) {
  isFlying = flying;
  if (Stage()) Stage()->RegisterEntity(this);
  targetPosition = target;
  // The share of the way is reckoned from here; startPosition is left as the constructor,
  // SetPosition or Arrive set it.
  moveTime = 0;
  canMove = true;
}

void PinBallActor::MoveTo(Vector3 position) {
  SetOut(position, false);
  Play(runAnimationParameter);
}
void PinBallActor::MoveToPos(int index, int toFloor) {
  if (Stage()) MoveTo(OnFloor(Stage()->GetPositionByIndex(index), toFloor));
}
void PinBallActor::MoveToExit(int toFloor) {
  if (Stage()) MoveTo(OnFloor(Stage()->GetExitPosPosition(), toFloor));
}
void PinBallActor::MoveToTarget(const PinBallActor* other) {
  if (other) MoveTo(other->GetWorldPosition());
}

void PinBallActor::Fly(int toFloor, int newType) {
  type = newType;
  if (!Stage()) return;
  const float up = Stage()->GetActorFlyHeight(type) * static_cast<float>(toFloor - 1);
  SetOut(Stage()->GetFlyPosition(type) + engine::kUp * up, true);
  if (actor_) actor_->transform().SetEulerAngles({0, -90, 0});
  Play(standAnimationParameter);
}

void PinBallActor::ResetToEnterPos(int toFloor) {
  canMove = isFlying = false;
  if (Stage()) SetPosition(OnFloor(Stage()->GetEnterPosition(), toFloor));
}
void PinBallActor::SetPosition(Vector3 position) {
  if (!actor_) return;
  actor_->transform().SetPosition(position);
  // Both ends move along, so an actor still on its way counts as arrived at the next update.
  startPosition = targetPosition = position;
}

engine::Transform* PinBallActor::GetEntityTrans() const {
  return actor_ ? &actor_->transform() : nullptr;
}
engine::Vector3 PinBallActor::GetWorldPosition() const {
  return actor_ ? actor_->transform().position() : Vector3();
}
engine::Vector3 PinBallActor::GetPosition() const {
  // initTargetPosition marks that no target was set yet; later the target is returned even while
  // the actor is still on its way.
  return targetPosition == initTargetPosition ? GetWorldPosition() : targetPosition;
}

void PinBallActor::UpdateFrame(float deltaTime) {
  if (!canMove || !actor_ || !Stage()) return;
  if (Common::MathUtils::IsEquals(GetWorldPosition(), targetPosition)) return Arrive();
  moveTime += deltaTime;
  // moveSpeed is shares of the way per second, not units: 0.5 takes two seconds whatever the
  // distance.
  float share = moveTime * moveSpeed;
  if (isFlying) {
    Turn(deltaTime);
    const float seconds = Stage()->GetActorFlyTime(type);
    // A flight time of 0 reads the curve at 1 instead of dividing by it. The flight ends when the
    // curve has brought the actor to the target, not when the time is up.
    share = engine::Evaluate(Stage()->GetActorSpeedCurve(type), seconds > 0 ? moveTime / seconds : 1);
  }
  actor_->transform().SetPosition(engine::Lerp(startPosition, targetPosition, share));
}

/// Whoever hears of it may end this.
void PinBallActor::Arrive() {
  moveTime = 0;
  startPosition = GetWorldPosition();
  canMove = false;
  // Sent after the move is closed, so a listener that starts the next one isn't undone by the
  // lines above.
  Common::ClientEventManager::GetInstance().PushEvent(Common::GEOnPinballMoveFinish, {id, type, isFlying});
}

void PinBallActor::Turn(float deltaTime) {
  if (!actor_->GetBoneByName(nodeName, false, false)) {
    // Only the turning is skipped; UpdateFrame still moves the actor.
    return Common::GameDebugLog::LogWarning(nodeName + " not find  id = " + std::to_string(id));
  }
  const bool isTurning = moveTime > Stage()->GetActorStartFlyTime(type) && moveTime < Stage()->GetActorFlyTime(type);
  if (!isTurning) return;
  const float degrees = Stage()->GetActorRotationSpeed(type) * deltaTime;
  // Multiplied from the left, so it turns about the world's z axis, not the actor's own: 90
  // degrees a second over 0.02 seconds give 1.8.
  actor_->transform().SetRotation(engine::Quaternion::AngleAxis(degrees, engine::kForward) *
                                  actor_->transform().rotation());
}

// --- Effects -----------------------------------------------------------------------------------------------------

void PinBallActor::PlayEffect(const std::string& name) {
  ParticleInstance* const effect = actor_ ? PlayEffectOn(*actor_, name) : nullptr;
  // The first effect under a name is kept; operator[] leaves null for a new name, which is then
  // filled.
  if (effect && !m_Particles[name]) m_Particles[name] = effect;
}

void PinBallActor::AttachFxAfterModelLoaded(const std::string& name, float removeTime, int attachMode) {
  constexpr int kNode = static_cast<int>(Entity::EBindNode::Base_Root);
  if (attachMode != static_cast<int>(EAttachMode::UserBone)) {
    AttachFx(name, removeTime, attachMode, kNode);
    return;
  }
  if (!actor_) return;
  // The model may be loaded after this actor is gone, so the callback holds an engine::Ptr and
  // checks it, and has its own copy of the name.
  actor_->AddLoadedCallBack([self = engine::Ptr(this), name, removeTime, attachMode](ActorInstance&) {
    if (self) self->AttachFx(name, removeTime, attachMode, kNode);
  });
}

ParticleInstance* PinBallActor::AttachFx(const std::string& name, float removeTime, int attachMode, int bindNode) {
  const auto node = static_cast<std::size_t>(bindNode);
  if (!actor_ || node >= Common::GlobalDefine::BindNodeHashArray.size()) return nullptr;
  ParticleInstance* const effect = ParticleManager::GetInstance().GetParticleInstance(
      ParticleResMgr::GetEffectLodName(name), EParticleType::Player, LayerDefine::FightEffect);
  if (!effect) return nullptr;
  effect->object().layer = LayerDefine::PlayerLayer;
  // This effect isn't noted in m_Particles, so RemoveEffect and ClearEffects don't reach it; it is
  // given removeTime as its duration instead.
  effect->SetDuration(removeTime);
  actor_->AttachChild(effect->object(), {.mode = static_cast<EAttachMode>(attachMode),
                                         .bone = Common::GlobalDefine::BindNodeHashArray[node]});
  return effect;
}

void PinBallActor::RemoveEffect(const std::string& name) {
  if (const auto effect = m_Particles.extract(name)) ParticleManager::End(effect.mapped());
}
void PinBallActor::ClearEffects() {
  for (const auto& [name, effect] : std::exchange(m_Particles, {})) ParticleManager::End(effect);
}

void PinBallActor::DestroyActor() {
  if (Stage()) Stage()->Dismiss(*this);
}

}  // namespace Game::Logic
