/*
 * Flies the object of a bullet frame by frame until it arrives. Init must come before StartMove,
 * which sets the course and calls Go, or Finish where no flight is possible; from then on OnUpdate
 * passes each frame's step to the Move of the concrete mover. On arrival Hit stops the motion and
 * lets the bullet decide what follows. Finish tells the bullet and then clears, while Clear alone
 * is silent; after either, the bullet is given up and isFinish_ stays set.
 */
#include "entity/skill/bullet_entity.h"

#include "engine/clock.h"
#include "entity/actor_instance.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/skill/bullet_manager.h"
#include "render/effects/particle_manager.h"

namespace Game::Logic::Entity {
namespace {

using Common::ParticleInstance;
using Common::ParticleManager;

/// Whether there was something to hide.
bool HideEarly(const ParticleInstance& particle) {
  const EffectController* const controller = particle.effectController();
  bool hidden = false;
  if (!controller) return false;
  // Walks over a copy, so the controller's own list may change while its parts are switched off.
  for (const auto& part : std::vector(controller->preHideObjects)) {
    if (!part) continue;
    part->SetActive(false);
    hidden = true;
  }
  return hidden;
}

}  // namespace

void BulletEntity::Init(Common::Pooled<Skill::Bullet> bullet) {
  bullet_ = std::move(bullet);
  // Both ids are copied because they must outlast the bullet, which Clear gives up; Bounce also
  // changes the target here without touching the bullet.
  id_ = bullet_->id();
  targetId_ = bullet_->targetId();
}

void BulletEntity::OnUpdate() {
  // A speed of 20 and a frame of 0.05 seconds make a step of 1 unit.
  if (moving_ && bullet_) Move(bullet_->speed() * engine::Clock::delta());
}

void BulletEntity::Approach(Vector3 point, float step) {
  const Vector3 way = point - transform().position();
  // Compares squares to spare a root: 0.4 units away with a step of 0.5 is 0.16 against 0.25, a
  // hit. This also stops the bullet from overshooting, and catches a distance of zero before it is
  // normalized.
  if (way.SquaredLength() <= step * step) return Hit();
  const Vector3 direction = way.Normalized();
  transform().SetPosition(transform().position() + direction * step);
  transform().SetForward(direction);
}

CharacterEntity* BulletEntity::Target() const {
  return EntityManager::GetInstance().GetEntity<CharacterEntity>(targetId_);
}
engine::Transform* BulletEntity::AimPointOf(const CharacterEntity* character) {
  ActorInstance* const actor = character ? character->actorInstance() : nullptr;
  if (!actor) return nullptr;
  engine::Transform* const bone = actor->GetBoneByIndex(static_cast<int>(EBindNode::Bind_Hit), true, false);
  return bone ? bone : &actor->rootTrans();
}

// Sends the same object on to another target, even after a hit has stopped it, since StartMove
// calls Go again.
void BulletEntity::Bounce(int targetId) {
  targetId_ = targetId;
  StartMove();
  auto& bullets = BulletManager::GetInstance();
  // StartMove ends the flight if the new target has no view, and the manager would then keep a
  // finished mover. The id may belong to a newer bullet by now, hence the comparison.
  if (isFinish_ && bullets.GetBullet(id_) == this) bullets.DeleteBullet(id_);
}
void BulletEntity::Hit() {
  // Comes first because the bullet may only send a request and wait; still moving, it would hit
  // again in the next frame.
  moving_ = false;
  if (bullet_) bullet_->Hit();
}
void BulletEntity::Finish() {
  // The bullet must hear of it before Clear gives it up.
  if (bullet_) bullet_->Finish();
  Clear();
}

void BulletEntity::Clear() {
  moving_ = false;
  bullet_.reset();
  // Lets the object be destroyed and its effect be handed back only once, however often this is
  // called.
  if (std::exchange(isFinish_, true)) return;
  object().Destroy();
  auto* const effect = object().GetBelow<ParticleInstance>(true);
  if (!effect || !ParticleManager::HasInstance()) return;
  // Takes the effect out from under the object, which would otherwise carry it along into
  // destruction.
  effect->transform().SetParent(&ParticleManager::GetInstance().activeRootTran());
  // With nothing to hide the effect goes straight to the cache; otherwise its remaining parts get
  // a last 0.19 to fade.
  if (!HideEarly(*effect)) return ParticleManager::GetInstance().AddToCache(effect);
  effect->Reset();
  effect->SetDuration(0.19f);
}

// --- Straight on ---------------------------------------------------------------------------------------------------

void BulletMovePostion::StartMove() {
  end_ = transform().position() + transform().forward() * bullet()->distance();
  Go();
}
void BulletMovePostion::Move(float step) {
  // Hits without covering the rest: over 10 units with steps of 3 it stops at 9, where 1 is left.
  // With a step of 0 it never hits.
  if (Distance(transform().position(), end_) < step) return Hit();
  transform().SetPosition(transform().position() + transform().forward() * step);
}

// --- After a target ------------------------------------------------------------------------------------------------

void BulletMoveTarget::StartMove() {
  aimPoint_ = AimPointOf(Target());
  if (!aimPoint_) return Finish();
  targetPosition_ = aimPoint_->position();
  Go();
}
void BulletMoveTarget::Move(float step) {
  // Once the target or its view is gone, the last position stays the goal.
  if (aimPoint_ && Target()) targetPosition_ = aimPoint_->position();
  Approach(targetPosition_, step);
}

// --- Out and back --------------------------------------------------------------------------------------------------

void BulletMovePingPong::StartMove() {
  const CharacterEntity* const sender = bullet()->character();
  // The speed divides below, and without a view of the sender there is no place to return to.
  if (bullet()->speed() <= 0 || !sender || !sender->actorInstance()) return Finish();
  secondsOut_ = bullet()->distance() / bullet()->speed();
  returnPoint_ = sender->actorInstance()->rootTrans().position();
  Go();
}
void BulletMovePingPong::Move(float step) {
  // The way out is measured in time, not in place: 12 units at speed 6 take 2 seconds. The frame
  // that uses up the rest still makes a full step outwards.
  if (secondsOut_ > 0) {
    transform().SetPosition(transform().position() + transform().forward() * step);
    secondsOut_ -= engine::Clock::delta();
    return;
  }
  const CharacterEntity* const sender = bullet()->character();
  if (sender && sender->actorInstance()) returnPoint_ = sender->actorInstance()->rootTrans().position();
  Approach(returnPoint_, step);
}

// --- Along curves --------------------------------------------------------------------------------------------------

void BulletMoveCustomTrack::SetCurve(engine::Curve horizontal, engine::Curve vertical, engine::Curve forward,
                                     bool realTimeTracking) {
  // Move reads the curves afresh in each frame, so they may arrive in the middle of a flight.
  horizontal_ = std::move(horizontal);
  vertical_ = std::move(vertical);
  ahead_ = std::move(forward);
  realTimeTracking_ = realTimeTracking;
}

void BulletMoveCustomTrack::StartMove() {
  aimPoint_ = AimPointOf(Target());
  if (!aimPoint_) return Finish();
  start_ = transform().position();
  startTime_ = engine::Clock::preciseTime();
  Measure();
  Go();
}
void BulletMoveCustomTrack::Measure() {
  targetPosition_ = aimPoint_->position();
  const Vector3 way = targetPosition_ - start_;
  distance_ = way.Length();
  // 30 units at speed 10 take 3 seconds. On a new measurement start_ and startTime_ stay, so only
  // the remaining course changes. A distance of zero gives 0, and the next Move hits.
  duration_ = distance_ > 0 ? distance_ / bullet()->speed() : 0;
  forward_ = way.Normalized();
}

void BulletMoveCustomTrack::Move(float) {
  if (engine::Clock::timeScale <= 0) return;
  if (realTimeTracking_ && aimPoint_ && Distance(aimPoint_->position(), targetPosition_) > 0.1f) Measure();
  const auto elapsed = static_cast<float>(engine::Clock::preciseTime() - startTime_);
  // Also keeps the division below from meeting a duration of 0, and t below 1.
  if (elapsed >= duration_) return Hit();
  const auto offset = [&, t = elapsed / duration_](const engine::Curve& curve) {
    // A curve value of 1.2 over a distance of 10 shifts the bullet by 2 units, and 0.8 by -2.
    return curve.empty() ? 0 : (Evaluate(curve, t) - 1) * distance_;
  };
  const Vector3 place = start_ + forward_ * (bullet()->speed() * elapsed + offset(ahead_)) -
                        transform().right() * offset(horizontal_) + engine::kUp * offset(vertical_);
  // Must be taken before the position is set, as it is the way from the old place to the new one.
  const Vector3 way = place - transform().position();
  transform().SetPosition(place);
  transform().SetForward(way.Normalized());
}

}  // namespace Game::Logic::Entity
