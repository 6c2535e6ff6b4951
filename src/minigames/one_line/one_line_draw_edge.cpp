/*
 * Switches the parts of an edge on and off and answers where its course runs. Whether it is curved
 * is not stored apart: the curve component being enabled says so, and ShowCurve changes both that
 * and the line.
 */
#include "minigames/one_line/one_line_draw_edge.h"

#include "engine/animation/spline.h"
#include "engine/graphics/ribbon.h"

namespace Game::Logic {

bool OneLineDrawEdge::IsCurve() const {
  return curve && curve->enabled();
}
void OneLineDrawEdge::ShowCurve(bool shown) {
  if (curve) curve->SetEnabled(shown);
  ShowLine(shown);
}
void OneLineDrawEdge::ShowLine(bool shown) {
  if (line) line->SetEnabled(shown);
}
void OneLineDrawEdge::ShowArrow(bool shown) {
  if (arrow) arrow->object().SetActive(shown);
}
void OneLineDrawEdge::ShowArrow(bool shown, Vector3 position, Quaternion rotation) {
  ShowArrow(shown);
  if (!arrow) return;
  arrow->transform().SetPosition(position);
  arrow->transform().SetRotation(rotation);
}

float OneLineDrawEdge::GetDistance(Vector3 from, Vector3 to) const {
  return IsCurve() && math ? math->length() : Distance(from, to);
}
engine::Vector3 OneLineDrawEdge::CalcByDistanceRatio(float ratio, bool useLocal) const {
  if (!math) return {};
  return useLocal ? math->LocalPointAt(ratio) : math->PointAt(ratio);
}

// SetClip(0, 0.25f) leaves the first quarter of the drawn layer, and (0, 0) none of it. Without a
// second material nothing happens.
void OneLineDrawEdge::SetClip(float low, float high) {
  engine::Material* const drawn = line ? line->material(1) : nullptr;
  if (!drawn) return;
  drawn->Set("_UClipL", low);
  drawn->Set("_UClipH", high);
}

}  // namespace Game::Logic
