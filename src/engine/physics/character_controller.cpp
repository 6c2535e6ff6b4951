#include "engine/physics/character_controller.h"

#include "engine/physics/physics.h"

namespace engine {
namespace {

constexpr float kSkin = 0.01f;  // the distance that is kept from everything
constexpr int kMostTurns = 4;   // along as many walls in one move

}  // namespace

int CharacterController::Slide(Vector3 motion) {
  int touched = kNone;
  const float flat = std::cos(slopeLimit * kDegreesToRadians);
  const float wide = std::max(radius, kSkin);
  for (int i = 0; i < kMostTurns && motion.SquaredLength() > 1e-12f; ++i) {
    const float length = motion.Length();
    const Vector3 from = transform().ToWorld(center), direction = motion / length;
    const RayHit* nearest = nullptr;
    const std::vector<RayHit> hits =
        Physics::SweepCapsule(from, wide, std::max(height, 2 * wide), direction * (length + kSkin));
    for (const RayHit& hit : hits) {
      const bool own = hit.collider->object().GetInParents<CharacterController>() == this;
      if (own || hit.collider->trigger || Dot(hit.normal, direction) >= 0) continue;
      nearest = &hit;
      break;
    }
    const float way = nearest ? std::clamp(nearest->distance - kSkin, 0.0f, length) : length;
    transform().SetPosition(transform().position() + direction * way);
    if (!nearest) break;
    const Vector3 normal = nearest->normal;
    touched |= normal.y >= flat ? kBelow : normal.y < -0.5f ? kAbove : kSides;
    const Vector3 rest = direction * (length - way);
    // Who stands on flat ground does not slide down.
    if (normal.y >= flat && motion.x == 0 && motion.z == 0) break;
    motion = rest - normal * Dot(rest, normal);
  }
  return touched;
}

int CharacterController::Move(Vector3 motion) {
  const Vector3 start = transform().position(), across{motion.x, 0, motion.z};
  int touched = Slide(across);
  if (touched & kSides && stepOffset > 0) {  // perhaps a step: up, across and down again
    const Vector3 flatEnd = transform().position();
    transform().SetPosition(start);
    Slide(kUp * stepOffset);
    const int above = Slide(across);
    Slide(-kUp * stepOffset);
    const auto far = [&](Vector3 end) { return Vector3{end.x - start.x, 0, end.z - start.z}.SquaredLength(); };
    if (far(transform().position()) > far(flatEnd) + 1e-6f) {
      touched = above | kBelow;
    } else {
      transform().SetPosition(flatEnd);
    }
  }
  if (motion.y != 0) touched |= Slide({0, motion.y, 0});
  grounded_ = touched & kBelow;
  return touched;
}

}  // namespace engine
