/*
 * Settles what a hit does to the object and to the ball. OnCilid takes a hit from the ball, deals
 * damage unless the object is immortal, picks sound and effect by the outcome, and at the end lets
 * Brake change the speed by a loss from one of two tables.
 */
#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "engine/audio/audio.h"
#include "engine/clock.h"
#include "minigames/pinball/pinball_manager.h"

// What happens when a ball hits something.
namespace Game::Logic {

using engine::Vector3;

// Rows go by the type of the object, columns by that of the ball. A type outside the table,
// negative ones included, loses nothing.
float PinballManager::LossOf(const PinballObject& object, const PinballBullet& ball) const {
  const std::size_t row = static_cast<std::size_t>(object.typeID), column = static_cast<std::size_t>(ball.typeID);
  return row < speedLossRatio.size() && column < speedLossRatio[row].size() ? speedLossRatio[row][column] : 0;
}
float PinballManager::LossOfDestroying(const PinballObject& object) const {
  const std::size_t row = static_cast<std::size_t>(object.typeID);
  return row < speedLossRatioDestroy.size() ? speedLossRatioDestroy[row] : 0;
}

void PinballManager::OnCilid(PinballBullet* ball, PinballObject* object, const engine::Contact2D* contact) {
  if (!ball || !object) return;
  if (!object->object().active()) {  // by another hit of the same step
    return Common::GameDebugLog::LogWarning("collid after destroy : " + object->object().name +
                                            " ftime = " + std::to_string(engine::Clock::time()));
  }
  const auto play = [this](const engine::Ptr<engine::AudioSource>& sound) {
    if (!enableAudio || !sound) return;
    sound->Stop();  // the last hit may still be heard, and this one would not be
    sound->Play();
  };
  float loss = LossOf(*object, *ball);
  const bool hasPoint = contact && !contact->points.empty();
  // A trigger hit brings no contact, so its effect appears at the middle of the object.
  const Vector3 point =
      hasPoint ? Vector3{contact->points[0].x, contact->points[0].y, 0} : object->transform().position();
  if (object->immortal) {
    // Something immortal and penetrable makes no sound and no effect, but its loss still applies
    // below.
    if (!object->penetrable) {
      play(audioBlock);
      SpawnVFX(psWallTmpl, point, effectRoot, engine::kOne);
    }
  } else {
    play(audioColid);
    if (object->ApplyDamage(ball->atk)) {
      // Replaces the loss from the bounce table, so the two are not added.
      loss = LossOfDestroying(*object);
      Common::ClientEventManager::GetInstance().PushEvent(Common::GEOnPinballObjectDestroy,
                                                          {engine::Ptr<engine::Object>(object)});
      object->object().SetActive(false);
      SpawnVFX(psDestroyTmpl, object->transform().position(), effectRoot, object->transform().scale());
    } else {
      // If one more hit of this strength would destroy the object, its collider stops blocking
      // now. The ball then flies through on that hit instead of bouncing off.
      if (object->collid && object->WillDieIfApplyDamage(ball->atk)) object->collid->trigger = true;
      object->ShowHit(springAmount);
      SpawnVFX(psObjTmpl, point, effectRoot, engine::kOne);
    }
  }
  Brake(*ball, loss);
}

// A loss of 0.1 turns speed 10 into 9, and a negative one of -0.1 into 11. The limit keeps the
// direction and shortens only the length; a loss of 0 returns before it applies.
void PinballManager::Brake(const PinballBullet& ball, float loss) const {
  if (loss == 0 || !enableCollidSpeedLoss || !ball.rigid) return;
  const engine::Vector2 velocity = ball.rigid->velocity * (1 - loss);
  const float speed = velocity.Length();
  ball.rigid->velocity = speed > maxSpeedLimit ? velocity * (maxSpeedLimit / speed) : velocity;
}

}  // namespace Game::Logic
