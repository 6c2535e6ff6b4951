/*
 * Finds places and directions along a curve through points by the way covered, so equal fractions
 * are about equal distances. Marks cuts the curve into short straight pieces and notes the way up
 * to each; the lookups search these marks and mix two neighbours.
 */
#include "engine/animation/spline.h"

#include <algorithm>

namespace engine {
namespace {

constexpr int kPieces = 32;  // between two points

Vector3 Bezier(const SplinePoint& from, const SplinePoint& to, float t) {
  const Vector3 a = from.position, b = a + from.handle, d = to.position, c = d + to.handleBefore();
  const float s = 1 - t;
  return a * (s * s * s) + b * (3 * s * s * t) + c * (3 * s * t * t) + d * (t * t * t);
}

}  // namespace

const std::vector<Spline::Mark>& Spline::Marks() const {
  // Compared with a copy of the points, so any edit to them leads to new marks. Three points give
  // 1 + 2 * 32 = 65 marks.
  if (!marks_.empty() && known_ == points) return marks_;
  known_ = points;
  marks_.assign(1, {0, points.empty() ? Vector3() : points[0].position});
  for (std::size_t i = 1; i < points.size(); ++i) {
    for (int k = 1; k <= kPieces; ++k) {
      const Vector3 place = Bezier(points[i - 1], points[i], static_cast<float>(k) / kPieces);
      marks_.push_back({marks_.back().way + Distance(marks_.back().place, place), place});
    }
  }
  return marks_;
}

std::size_t Spline::MarkAfter(float way) const {
  const auto found = std::ranges::upper_bound(marks_, way, {}, &Mark::way);
  // Kept to 1 or more so that a mark before it exists; at the full length the search runs off the
  // end and gets the last mark. Needs at least two marks, already up to date.
  return std::clamp<std::size_t>(static_cast<std::size_t>(found - marks_.begin()), 1, marks_.size() - 1);
}

float Spline::length() const {
  return Marks().back().way;
}
Vector3 Spline::LocalPointAt(float fraction) const {
  if (Marks().size() < 2) return marks_[0].place;
  const float way = Clamp01(fraction) * length();
  const Mark &to = marks_[MarkAfter(way)], &from = *(&to - 1);
  // Points at the same place make pieces of no length, which must not be divided by.
  return to.way > from.way ? Lerp(from.place, to.place, (way - from.way) / (to.way - from.way)) : to.place;
}
Vector3 Spline::TangentAt(float fraction) const {
  if (Marks().size() < 2) return {};
  const Mark& to = marks_[MarkAfter(Clamp01(fraction) * length())];
  return (transform().ToWorld(to.place) - transform().ToWorld((&to - 1)->place)).Normalized();
}

}  // namespace engine
