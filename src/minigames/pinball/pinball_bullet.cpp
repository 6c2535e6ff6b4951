#include "minigames/pinball/pinball_bullet.h"

#include "common/log/game_debug_log.h"
#include "engine/clock.h"
#include "minigames/pinball/pinball_manager.h"

namespace Game::Logic {

using engine::Vector2;
using engine::Vector3;

void PinballBullet::SetParam(const BulletParam& param) {
  atk = param.atk;
  Velocity_Min = param.Velocity_Min;
  Velocity_Max = param.Velocity_Max;
  phaseList = param.phaseList;
  for (const auto& part : subList) {
    if (part) part->SetParam(param);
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
  Launch_Speed = newSpeed;
  if (rigid) rigid->velocity = {direction.x * newSpeed, direction.y * newSpeed};
  if (typeID != kSplit) return;
  float turn = PinballManager::instance ? PinballManager::instance->degreeShrapnel : 30;
  for (const auto& part : subList) {
    if (part) part->FireBullet(engine::Quaternion::AngleAxis(turn, engine::kForward) * direction, newSpeed);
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
  if (phaseList.empty()) return;
  const float before = speed();
  if (!(before > 0)) return;
  const float ratio = before / Launch_Speed;
  phaseCur = phaseList.front();
  for (const PHASE& phase : phaseList) {
    if (!(phase.minSpeed < ratio)) break;
    phaseCur = phase;
  }
  const float after = std::max(0.0f, before - phaseCur.friction * engine::Clock::kFixedStep);
  rigid->velocity = rigid->velocity * (after / before);
}

void PinballBullet::OnContact(const engine::Contact2D& contact) {
  if (!contact.other || !PinballManager::instance) return;
  if (auto* const hit = contact.other->object().Get<PinballObject>()) {
    PinballManager::instance->OnCilid(this, hit, contact.trigger ? nullptr : &contact);
  } else {
    Common::GameDebugLog::LogError("not PinballObject : " + contact.other->object().name);
  }
}

}  // namespace Game::Logic
