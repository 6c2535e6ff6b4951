/*
 * Lays out a ball's predicted way as straight stretches that share one length budget.
 * SetPosRotLength sweeps a circle through Cast, shows a stretch up to the hit, mirrors the
 * direction and goes on from there, until the length or the stretches run out; Hide then puts away
 * what the layout didn't use. NeedReflect decides which objects turn the line, and the rest are
 * passed through.
 */
#include "minigames/pinball/aim_line.h"

#include <cmath>

#include "engine/graphics/renderer.h"
#include "minigames/pinball/pinball_object.h"

namespace Game::Logic {

using engine::Collider2D;
using engine::Quaternion;

void AimLine::SetPosRotLength(int maxSeg, Vector3 start, Vector3 direction, float length, float ballRadius,
                              float damage) {
  lineLen = length;
  const float z = transform().position().z;
  hitListOfFrame.clear();
  hitListOfFrame_Remove.clear();
  // A negative maxSeg counts as 0; cast to size_t as it is, it would become huge.
  const std::size_t most = std::min({static_cast<std::size_t>(std::max(maxSeg, 0)), lineT.size(), lineR.size()});
  const Collider2D* ignored = nullptr;
  std::size_t i = 0;
  for (; length > 0 && i < most; ++i) {
    if (!lineT[i] || !lineR[i]) break;
    // From up to the direction, in the plane of the board.
    const float turn = std::atan2(-direction.x, direction.y) * engine::kRadiansToDegrees;
    const auto hit = Cast({start.x, start.y}, {direction.x, direction.y}, ballRadius, length, ignored, damage);
    lineT[i]->object().SetActive(true);
    if (i < turnPoint.size() && turnPoint[i]) {
      turnPoint[i]->object().SetActive(true);
      turnPoint[i]->SetPosition({start.x, start.y, z});
      turnPoint[i]->localScale = engine::kOne * (2 * ballRadius);
    }
    float stretch = length;
    if (hit) {
      // The next sweep starts touching this collider and would hit it again at once.
      ignored = hit->collider.get();
      hitLen = std::hypot(hit->center.x - start.x, hit->center.y - start.y);
      stretch = std::min(hitLen, length);
    }
    SetLine(*lineT[i], *lineR[i], {start.x, start.y, z}, Quaternion::AngleAxis(turn, engine::kForward), stretch);
    length -= stretch;
    // Without a hit the stretch took all the remaining length, so the loop ends here.
    if (!hit) continue;
    start = {hit->center.x, hit->center.y, 0};
    const Vector3 normal{hit->normal.x, hit->normal.y, 0};
    // Mirrors at the surface: (1, -1) on a floor with the normal (0, 1) has the dot product -1 and
    // becomes (1, 1).
    direction = direction - normal * (2 * Dot(direction, normal));
    direction.z = 0;
  }
  Hide(i);
}

void AimLine::Hide(std::size_t from) {
  for (std::size_t i = from; i < lineT.size(); ++i) {
    if (lineT[i]) lineT[i]->object().SetActive(false);
  }
  for (std::size_t i = from; i < turnPoint.size(); ++i) {
    if (turnPoint[i]) turnPoint[i]->object().SetActive(false);
  }
}

std::optional<engine::RayHit2D> AimLine::Cast(Vector2 start, Vector2 direction, float ballRadius, float length,
                                              const Collider2D* ignored, float damage) {
  auto hits = engine::Physics2D::SweepCircle(start, ballRadius, direction, length, hitLayer);
  for (const auto& hit : hits) hitListOfFrame.push_back(hit.collider);
  hitListOfFrame.emplace_back();
  // The hits are recorded before and after this, so the two lists show what was left out.
  std::erase_if(hits, [&](const engine::RayHit2D& hit) { return hit.collider.get() == ignored; });
  for (const auto& hit : hits) hitListOfFrame_Remove.push_back(hit.collider);
  hitListOfFrame_Remove.emplace_back();
  for (const auto& hit : hits) {
    const auto* const object = hit.collider->object().Get<PinballObject>();
    if (object && NeedReflect(*object, damage)) return hit;
  }
  return std::nullopt;
}

bool AimLine::NeedReflect(const PinballObject& object, float damage) {
  // Judged by the present hp: with hp 2, damage 2 destroys it and the line goes on, while damage
  // 1.5 turns the line.
  return object.typeID != PinballObject::kGrass && (object.immortal || !object.WillDieIfApplyDamage(damage));
}

void AimLine::SetLine(engine::Transform& stretch, engine::Renderer& dots, Vector3 start, Quaternion rotation,
                      float length) {
  const float tile = dots.transform().localScale.x;
  stretch.SetPosition(start);
  stretch.SetRotation(rotation);
  // Only whole dots are shown: length 5.3 with a tile of 0.5 gives 10 dots and a stretch of 5.
  const float count = tile > 0 ? std::floor(length / tile) : 0;
  stretch.localScale.y = count * tile;
  if (engine::Material* const material = dots.material()) SetTilling(*material, 1, count);
}

void AimLine::SetTilling(engine::Material& material, float x, float y) {
  material.Set("_MainTex_ST", engine::Vector4{x, y, 0, 0});
}

}  // namespace Game::Logic
