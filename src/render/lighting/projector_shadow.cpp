/*
 * Computes the four corners of a shadow quad under an object and registers them with ShadowManager
 * on each update. The corners are kept while the object hardly moves; otherwise they come from a
 * ray cast downwards or, without useRay, from the object's own position and rotation. Disabling
 * takes the quad out again.
 */
#include "render/lighting/projector_shadow.h"

#include "common/log/game_debug_log.h"
#include "core/parse.h"
#include "engine/clock.h"
#include "engine/physics/physics.h"
#include "engine/vector_text.h"
#include "render/lighting/shadow_manager.h"

namespace {

using engine::Vector3;

constexpr float kReach = 10, kSize = 0.8f, kHover = 0.12f;  // metres
constexpr float kThreshold = 0.1f;                          // how far a corner may lie off a wall
constexpr Vector3 kDown{0, -1, 0};
// Their order has to match the texture coordinates and triangles in ShadowMesh::CreateGeometry.
constexpr Vector3 kCorners[] = {{-kSize, 0, kSize}, {kSize, 0, kSize}, {kSize, 0, -kSize}, {-kSize, 0, -kSize}};

}  // namespace

void ProjectorShadow::OnUpdate() {
  if (!mShadowMaterial) return;
  const Vector3 position = transform().position();
  // The length is squared, so about 0.03 of movement is enough.
  if (!oldPosition_ || (position - *oldPosition_).SquaredLength() >= 0.001f) {
    // A failure leaves before registering and before oldPosition_ is noted, so no quad is
    // registered in this update.
    if (useRay && !CalculateShadowGeometry()) return;
    if (!useRay) CalculateShadowGeometry_Flat();
    oldPosition_ = position;
  }
  ShadowManager::Manager().RegisterGeometry({this, quadPoint_, mShadowMaterial});
}
void ProjectorShadow::OnDisable() {
  if (auto* const shadows = ShadowManager::Find()) shadows->RemoveGeometry(*this);
}

bool ProjectorShadow::CalculateShadowGeometry() {
  const auto hit = engine::Physics::Cast(transform().position(), kDown, kReach, mLayerMask);
  if (!hit) return false;
  const Vector3 normal = ShadowMesh::normal = hit->normal.Normalized();
  // Lifted by kHover, so that the quad does not lie in the same plane as the ground.
  const Vector3 above = hit->point - kDown * kHover;
  // -1 on level ground, and 0 on a wall, where the downward ray runs parallel to the surface.
  const float steepness = Dot(kDown, normal);
  std::array<Vector3, 4> corners;
  for (std::size_t i = 0; i < corners.size(); ++i) {
    const Vector3 origin = transform().ToWorld(kCorners[i]);
    const bool isWall = std::abs(steepness) < 1e-6f;
    if (isWall && std::abs(origin.y - above.y) > kThreshold) {
      Complain(i, origin, above);
      return false;
    }
    // Follows the ray down to the lifted plane: from height 2 over level ground at 0, -1.88 / -1
    // gives 1.88, so the corner lands at 0.12. A wall would divide by about zero, hence the corner
    // stays where it is.
    corners[i] = isWall ? origin : origin + kDown * (Dot(above - origin, normal) / steepness);
  }
  // Taken over only when all four corners have succeeded, so a failure leaves the old quad whole.
  quadPoint_ = corners;
  return true;
}

void ProjectorShadow::CalculateShadowGeometry_Flat() {
  const engine::Quaternion turn = transform().rotation();
  for (std::size_t i = 0; i < quadPoint_.size(); ++i) quadPoint_[i] = transform().position() + turn * kCorners[i];
}

void ProjectorShadow::Complain(std::size_t corner, Vector3 origin, Vector3 hitPoint) const {
  const std::string time = core::NumberText(engine::Clock::realTime());
  const std::string start = corner > 0 ? time + " if (mIsGoogPlaneIntersect == false && rayDist == 0)  origin = "
                                       : (mParentTrans ? mParentTrans->object().name : "") + "  " + time + " origin = ";
  Game::Common::GameDebugLog::LogError(start + VectorText(origin) + "   direction = " + VectorText(kDown) +
                                       "  hitPoint = " + VectorText(hitPoint) + "   mNormal" +
                                       VectorText(ShadowMesh::normal));
}
