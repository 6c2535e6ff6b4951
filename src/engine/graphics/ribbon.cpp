#include "engine/graphics/ribbon.h"

#include <cstring>

#include "engine/clock.h"
#include "engine/graphics/camera.h"

namespace engine {
namespace {

bool AreSame(const std::vector<Vector3>& a, const std::vector<Vector3>& b) {
  return a.size() == b.size() && (a.empty() || std::memcmp(a.data(), b.data(), a.size() * sizeof a[0]) == 0);
}

Bounds Measure(const std::vector<Vector3>& points) {
  GrowingBounds bounds;
  for (const Vector3& point : points) bounds.Add(point);
  return bounds.result();
}

}  // namespace

Bounds Ribbon::Lead(const std::vector<Vector3>& points) const {
  if (!AreSame(points, way_)) {
    way_ = points;
    around_ = Measure(points);
    isFilled_ = false;
  }
  Bounds around = around_;
  around.extents += kOne * (std::max(startWidth, endWidth) / 2);
  return around;
}

void Ribbon::OnWillDraw(const Camera& camera, const Matrix& place) {
  const Form form{camera.transform().position(), place, startWidth, endWidth, startColor, endColor};
  if (std::exchange(isFilled_, true) && form == form_) return;
  form_ = form;
  const std::vector<Vector3>& points = way_;
  const Vector3 eye = place.Inverse().Point(form.eye);
  Geometry& geometry = band_.Change();
  geometry.Clear();
  if (points.size() < 2) return;
  const auto last = points.size() - 1;
  for (std::size_t i = 0; i <= last; ++i) {
    const Vector3 way = points[std::min(i + 1, last)] - points[i > 0 ? i - 1 : 0];
    const float share = static_cast<float>(i) / static_cast<float>(last);
    const Vector3 side = Cross(way, eye - points[i]).Normalized() * (Lerp(startWidth, endWidth, share) / 2);
    const Color32 color = ToBytes(Lerp(startColor, endColor, share));
    for (const float edge : {0.0f, 1.0f}) {
      const Vector3 point = points[i] + side * (edge * 2 - 1);
      geometry.vertices.push_back({point, (eye - point).Normalized(), {share, edge}, color});
    }
    if (i == 0) continue;
    const auto first = static_cast<std::uint32_t>(2 * (i - 1));
    for (const std::uint32_t corner : {0, 1, 3, 0, 3, 2}) geometry.parts[0].push_back(first + corner);
  }
}

Bounds LineRenderer::localBounds() const {
  if (!loop || points.size() < 3) return Lead(points);
  std::vector<Vector3> closed = points;
  closed.push_back(points[0]);
  return Lead(closed);
}

void TrailRenderer::AddPoints(const std::vector<Vector3>& points) {
  for (const Vector3& point : points) points_.push_back({point, 0});
}

std::vector<Vector3> TrailRenderer::points() const {
  std::vector<Vector3> places;
  for (std::size_t i = points_.size(); i-- > 0;) places.push_back(points_[i].place);
  return places;
}

void TrailRenderer::OnLateUpdate() {
  for (Point& point : points_) point.age += Clock::delta();
  std::erase_if(points_, [&](const Point& point) { return point.age >= time; });
  const Vector3 now = transform().position();
  if (emitting && (points_.empty() || Distance(points_.back().place, now) >= minVertexDistance)) {
    points_.push_back({now, 0});
  }
}

}  // namespace engine
