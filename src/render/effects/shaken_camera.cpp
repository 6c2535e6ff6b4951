/*
 * Remembers a rest pose in Begin and derives each frame's pose from it, not from the last one, so
 * the shaking does not drift away. OnUpdate ends through the virtual stop, which in the skill's
 * version also switches tc_ on again.
 */
#include "render/effects/shaken_camera.h"

#include "engine/random.h"
#include "world/camera/tp_camera.h"

using engine::Quaternion;
using engine::Random;
using engine::Vector3;

namespace {

Vector3 InsideUnitSphere() {
  // Draws points in the cube until one lies in the sphere, as about half do (pi / 6); this keeps
  // them evenly spread.
  for (;;) {
    const auto side = [] { return Random::Range(-1.0f, 1.0f); };
    const Vector3 point{side(), side(), side()};
    if (point.SquaredLength() <= 1) return point;
  }
}

}  // namespace

void ShakenCamera::play() {
  if (activeAndEnabled()) return Begin();
  SetEnabled(true);  // which begins
}

void ShakenCamera::Begin() {
  originPosition_ = transform().position();
  originRotation_ = transform().rotation();
  curShakeDecay_ = _shakeDecay;
  curShakeIntensity_ = _shakeIntensity;
}

void ShakenCamera::stop() {
  transform().SetPosition(originPosition_);
  transform().SetRotation(originRotation_);
}

void ShakenCamera::OnUpdate() {
  if (curShakeIntensity_ <= 0) return stop();
  if (_move) transform().SetPosition(originPosition_ + InsideUnitSphere() * curShakeIntensity_);
  if (_rot) {
    const auto shaken = [this](float part) {
      return part + Random::Range(-curShakeIntensity_, curShakeIntensity_) * _rotFactor;
    };
    const Quaternion rest = originRotation_;
    const float x = shaken(rest.x), y = shaken(rest.y), z = shaken(rest.z), w = shaken(rest.w);
    transform().SetRotation(Quaternion{x, y, z, w}.Normalized());
  }
  // 0.5 less 0.01 each time lasts about 50 frames, however long a frame is.
  curShakeIntensity_ -= curShakeDecay_;
}

void ShakenCameraSkill::Begin() {
  ShakenCamera::Begin();
  tc_ = object().Get<Game::Common::TPCamera>();
  if (tc_) tc_->SetEnabled(false);
}

void ShakenCameraSkill::stop() {
  if (tc_) tc_->SetEnabled(true);
  // Off, so that the next play() begins through OnEnable.
  SetEnabled(false);
  ShakenCamera::stop();
}
