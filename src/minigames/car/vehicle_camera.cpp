#include "minigames/car/vehicle_camera.h"

#include "engine/clock.h"
#include "engine/scene/scene_object.h"

namespace Game::Logic::CrashCar {
namespace {

/// The way that it faces on the ground.
engine::Quaternion Heading(const engine::Transform& thing) {
  const engine::Vector3 ahead = thing.forward();
  return engine::Quaternion::LookRotation({ahead.x, 0, ahead.z});
}

}  // namespace

void VehicleCamera::Initialize() {
  if (!target) return;
  constexpr float kRider = 0.8f;
  offset_ = Heading(*target).Inverse() * (transform().position() - target->position()) * (mode == 0 ? kRider : 1);
}

void VehicleCamera::OnLateUpdate() {
  constexpr engine::Vector3 kAhead{0, 1, 4};  // what is in the middle of the picture
  if (!target) return;
  const engine::Quaternion heading = Heading(*target);
  const float share = 1 - std::exp(-ease * engine::Clock::delta());
  transform().SetPosition(Lerp(transform().position(), target->position() + heading * offset_, share));
  transform().LookAt(target->position() + heading * kAhead);
}

}  // namespace Game::Logic::CrashCar
