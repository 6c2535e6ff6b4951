#include "entity/control/shake_motion_detector.h"

#include "engine/clock.h"
#include "engine/device/input.h"
#include "engine/scene/scene.h"

namespace Game::Logic::Entity {

ShakeMotionDetector& ShakeMotionDetector::Instance() {
  if (!instance_) {
    auto& object = engine::Scene::Create("ShakeMotionDetector");
    object.KeepAcrossLoads();
    instance_ = &object.Add<ShakeMotionDetector>();
  }
  return *instance_;
}

void ShakeMotionDetector::Clear() {
  NotifyShake.Clear();
  Pause();
}

void ShakeMotionDetector::TriggerShakeEvent() {
  isColdingDown_ = true;
  coldDownTime_ = 0;
  NotifyShake();
}
void ShakeMotionDetector::ForceTriggerShakeEvent() {
  if (!isColdingDown_) TriggerShakeEvent();
}

void ShakeMotionDetector::SetParent(engine::Transform* parent) {
  transform().SetParent(parent, false);
  transform().localPosition = {};
  transform().localRotation = {};
  transform().localScale = engine::kOne;
}

void ShakeMotionDetector::OnUpdate() {
  if (isColdingDown_) {
    coldDownTime_ += engine::Clock::delta();
    if (coldDownTime_ < ShakeEventCD) return;
    isColdingDown_ = false;
    coldDownTime_ = 0;
    return;
  }
  if (IsPaused) return;
  const engine::Vector3 now = engine::Input::acceleration;
  const engine::Vector3 change = now - std::exchange(lastAcceleration_, now);
  const float most = std::max({std::abs(change.x), std::abs(change.y), std::abs(change.z)});
  if (most > SHAKE_DELTA) TriggerShakeEvent();
}

}  // namespace Game::Logic::Entity
