/*
 * Sets objects off by random amounts at the start and spins others frame by frame. The amounts are
 * added to the pose the object already has; Turn serves all but RandomComponent, which adds to the
 * Euler angles.
 */
#include "render/effects/random_component.h"

#include "engine/clock.h"
#include "engine/random.h"

using engine::Random;
using engine::Vector3;

namespace {

Vector3 Between(Vector3 low, Vector3 high) {
  const float x = Random::Range(low.x, high.x), y = Random::Range(low.y, high.y), z = Random::Range(low.z, high.z);
  return {x, y, z};
}
void Turn(engine::Transform& transform, Vector3 degrees) {
  // Normalising keeps rounding errors from piling up when this runs in each frame.
  transform.localRotation = (transform.localRotation * engine::Quaternion::Euler(degrees)).Normalized();
}

}  // namespace

void RandomComponent::OnStart() {
  engine::Transform& own = transform();
  if (awakeRandomPosition) own.localPosition += Between(minPositionOffset, maxPositionOffset);
  if (awakeRandomRotation) {
    own.SetLocalEulerAngles(own.localEulerAngles() + Between(minRotationOffset, maxRotationOffset));
  }
  // Added, not multiplied: 2 with an offset of 0.5 gives 2.5.
  if (awakeRandomScale) own.localScale += Between(minScaleOffset, maxScaleOffset);
}

void RandomRotation::OnStart() {
  const Vector3 most{rotationMaxX, rotationMaxY, rotationMaxZ};
  Turn(transform(), Between(-most, most));
}

void RotateBetter::OnUpdate() {
  Turn(transform(), angleSpeed * engine::Clock::delta());
}
void RotateThis::OnUpdate() {
  // 90 degrees a second over a frame of 0.02 seconds turns by 1.8 degrees.
  Turn(transform(), rotationVector * engine::Clock::delta());
}
