/*
 * Moves a ball from launch to rest. FireBullet sets the velocity and notes the launch speed,
 * against which OnFixedUpdate picks the friction phase of each physics step. OnContact passes hits
 * on to PinballManager and uses the bump lists that OnFixedUpdate shifts. A split ball hands its
 * parameters and its shot on to its parts, which then brake and hit by themselves.
 */
#include "minigames/pinball/pinball_bullet.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "engine/clock.h"
#include "minigames/pinball/pinball_manager.h"

namespace Game::Logic {

using engine::Vector2;
using engine::Vector3;

void PinballBullet::SetParam(const BulletParam& param) {
  const auto set = [&](PinballBullet& ball) {
    ball.atk = param.atk;
    ball.Velocity_Min = param.Velocity_Min;
    ball.Velocity_Max = param.Velocity_Max;
    ball.phaseList = param.phaseList;
  };
  set(*this);
  for (const auto& part : subList) {
    if (part) set(*part);
  }
}

void PinballBullet::ResetBullet() {
  for (const auto& part : subList) {
    if (!part) continue;
    part->transform().localPosition = {};
    if (part->rigid) part->rigid->velocity = {};
  }
}

void PinballBullet::FireBullet(Vector3 direction, float newSpeed) {
  const auto fire = [=](PinballBullet& ball, float turn) {
    const Vector3 way = engine::Quaternion::AngleAxis(turn, engine::kForward) * direction;
    ball.Launch_Speed = newSpeed;
    if (ball.rigid) ball.rigid->velocity = {way.x * newSpeed, way.y * newSpeed};
  };
  // The first part turns by degreeShrapnel, the second by its negative: with 30 they fly at +30
  // and -30 degrees. An empty slot still flips the sign, so the other part keeps its side.
  fire(*this, 0);
  if (typeID != kSplit) return;
  float turn = PinballManager::instance ? PinballManager::instance->degreeShrapnel : 30;
  for (const auto& part : subList) {
    if (part) fire(*part, turn);
    turn = -turn;
  }
}

float PinballBullet::speed() const {
  return rigid ? rigid->velocity.Length() : 0;
}
float PinballBullet::radius() const {
  return circleCollider2D ? circleCollider2D->radius * transform().localScale.x : 0;
}

void PinballBullet::OnFixedUpdate() {
  // Has to run before the early returns, or a resting ball would keep old bumps in its lists.
  bumpedBefore_ = std::exchange(bumped_, {});
  if (phaseList.empty()) return;
  const float before = speed();
  if (!(before > 0)) return;
  const float ratio = before / Launch_Speed;
  phaseCur = phaseList.front();
  for (const PHASE& phase : phaseList) {
    // Relies on phases sorted by rising minSpeed. With minSpeed 0 and 0.5 and a launch at 10,
    // speed 6 gives 0.6 and the second phase; speed 4 gives 0.4 and the first. The first one also
    // serves below its own minSpeed.
    if (!(phase.minSpeed < ratio)) break;
    phaseCur = phase;
  }
  // Stops at zero, so that strong friction can't throw the ball backwards. The division is sound
  // because a speed of zero, or a ball without a body, has returned above.
  const float after = std::max(0.0f, before - phaseCur.friction * engine::Clock::kFixedStep);
  rigid->velocity = rigid->velocity * (after / before);
}

/// What the next hit destroys lets balls through from now on. A slow one still touches it then, which is no other hit.
void PinballBullet::OnContact(const engine::Contact2D& contact) {
  if (!contact.other || !PinballManager::instance) return;
  if (!contact.trigger) bumped_.push_back(contact.other);
  if (contact.trigger && std::ranges::count(bumpedBefore_, contact.other) > 0) return;
  if (auto* const hit = contact.other->object().Get<PinballObject>()) {
    PinballManager::instance->OnCilid(this, hit, contact.trigger ? nullptr : &contact);
  } else {
    Common::GameDebugLog::LogError("not PinballObject : " + contact.other->object().name);
  }
}

}  // namespace Game::Logic
