/*
 * Fires clones of a bullet and lets each clone end itself. Every frame the gun first turns towards
 * its target, then fires by its trigger type: on the space key, on a cooldown, or on a cooldown
 * that runs only after the start signal and while something is in its sight. Scripts and
 * operations can also call Fire directly, which leaves the cooldown as it is.
 */
#include "minigames/flight/draw_fly_gun_object.h"

#include "engine/animation/tween.h"
#include "engine/clock.h"
#include "engine/device/input.h"
#include "engine/scene/scene.h"
#include "minigames/flight/draw_fly_controller.h"
#include "world/navigation/contact_relays.h"

namespace Game::Logic::DrawFly {

using engine::Quaternion;
using engine::Vector3;

void DrawFlyGunObject::OnStart() {
  if (trigger) {
    trigger->_OnTriggerEnter = engine::Bind<&DrawFlyGunObject::OnSightEnter>(this);
    trigger->_OnTriggerExit = engine::Bind<&DrawFlyGunObject::OnSightExit>(this);
  }
  if (triggerType == TriggerType::Trigger && DrawFlyController::instance) DrawFlyController::instance->AddTrigger(this);
  // Starts with the wait already full, so the first shot comes on the first frame that cools down.
  curTime = cd;
}

void DrawFlyGunObject::OnUpdate() {
  Aim();
  if (triggerType == TriggerType::SpaceKey) {
    if (engine::Input::Pressed(' ')) Fire();
  } else if (triggerType == TriggerType::Auto || (isEventTrigger && isEnterCollider)) {
    // Time counts only in these states: with the target out of sight, curTime stands still and
    // goes on from there.
    CoolDown();
  }
}

/// Its upper end turns to the target.
void DrawFlyGunObject::Aim() {
  if (!isFllowTarget || !target) return;
  const Vector3 way = target->transform().position() - transform().position();
  // LookRotation points the forward axis along the way; the quarter turn about the right axis
  // brings the upper end there instead.
  const Quaternion wanted = Quaternion::LookRotation(way) * Quaternion::AngleAxis(90, engine::kRight);
  // At speed 10 a frame of 0.02 seconds covers a fifth of the remaining turn. Clamping keeps a
  // frame longer than 0.1 seconds from turning past the target.
  transform().SetRotation(Slerp(transform().rotation(), wanted, engine::Clamp01(fllowSpeed * engine::Clock::delta())));
}

void DrawFlyGunObject::CoolDown() {
  curTime += engine::Clock::delta();
  if (curTime < cd) return;
  Fire();
  curTime = 0;
}

void DrawFlyGunObject::Fire() {
  if (!bullet) return;
  engine::SceneObject& shot = engine::Scene::Clone(*bullet);
  shot.transform().SetParent(transform().parent());  // whose size does not change it
  shot.transform().SetPosition(transform().ToWorld(spawnOffset));
  shot.transform().SetRotation({});
  // Switched on only once it is placed, so the template itself may stay switched off.
  shot.SetActive(true);
  auto& body = shot.GetOrAdd<engine::Body>();
  body.mass = mass;
  body.gravity = bulletUseGravity;
  // A velocity change does not depend on mass: (0, 10, 0) gives 10 units a second whether the mass
  // is 3 or 30.
  body.AddForce(transform().rotation() * force, engine::ForceMode::VelocityChange);

  ForEachEffect(selfEffectControl, [this](DrawFlyEffect& effect) {
    if (effect.triggerType == static_cast<int>(Trigger::Fire)) PlayEffect(effect);
  });
  const bool sounds = sound.triggerTimeType == static_cast<int>(TriggerTime::Always) ||
                      sound.triggerTimeType == static_cast<int>(TriggerTime::Once);
  if (sound.triggerType == static_cast<int>(Trigger::Fire) && !sound.soundName.empty() && sounds) PlaySound();
}

void DrawFlyBulletObject::OnUpdate() {
  curTime += engine::Clock::delta();
  if (curTime > autoDestroyTime) object().Destroy();
}

void DrawFlyBulletObject::OnCollisionEnter(const engine::SceneObject&) {
  // Replaces the base reaction, so a collision plays none of the bullet's own effects or sound;
  // trigger contacts still do.
  if (isColliderDestroy) engine::Tweens::After(*this, colliDestroyDelayTime, [this] { object().Destroy(); });
}

}  // namespace Game::Logic::DrawFly
