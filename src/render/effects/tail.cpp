/*
 * Samples the object's pose each frame while Emit is on, runs a smooth curve through the samples
 * and draws its newest stretch as a strip. OnLateUpdate leads: SwitchOnTime may flip Emit,
 * TakeSample appends to samples_, findCoordinatesEx writes points_ from them, and BuildMesh turns
 * the last points into triangles on a separate scene object. When nothing new comes, Fade lowers
 * the alpha instead. Only the first pointCount_ entries of points_ count.
 */
#include "render/effects/tail.h"

#include "engine/animation/tween.h"
#include "engine/clock.h"
#include "engine/scene/scene.h"
#include "engine/vector_text.h"

using engine::Clamp01;
using engine::Clock;
using engine::Color;
using engine::Vector3;

namespace {

/// What the tail leaves behind in the air.
class TailBand final : public engine::Renderer {
 public:
  void OnCreate() override { mesh = &band_; }
  bool inWorld() const override { return true; }

 private:
  engine::Mesh band_;
};

Color Times(Color color, float k) {
  return {color.r * k, color.g * k, color.b * k, color.a * k};
}

/// The value of a list that runs from the newest end, `share` 1, to the oldest.
template <class T, class Mix>
T Along(const std::vector<T>& ramp, float share, Mix mix) {
  // Three entries and share 0.75: place is 2 * 0.25 = 0.5, halfway between the first two. At share
  // 0 the min keeps before + 1 inside the list. Needs at least two entries, or size() - 2 would
  // wrap.
  const float place = static_cast<float>(ramp.size() - 1) * (1 - Clamp01(share));
  const std::size_t before = std::min(static_cast<std::size_t>(place), ramp.size() - 2);
  return mix(ramp[before], ramp[before + 1], place - static_cast<float>(before));
}
Color ColorAt(const std::vector<Color>& colors, float share) {
  if (colors.empty()) return {share, share, share, share};
  if (colors.size() == 1) return Times(colors[0], share);
  return Along(colors, share, [](Color a, Color b, float t) { return engine::Lerp(a, b, t); });
}
float WidthAt(const std::vector<float>& widths, float share) {
  if (widths.empty()) return 1;
  if (widths.size() == 1) return widths[0];
  return Along(widths, share, [](float a, float b, float t) { return engine::Lerp(a, b, t); });
}

template <class List, class Place>
void Print(const char* title, const List& list, std::size_t count, Place place) {
  if (count == 0) return;
  std::string text = core::FormatText("{0} at time {1}:\n", {title, Clock::time()});
  for (std::size_t i = 0; i < count; ++i) {
    text += "Index: " + std::to_string(i) + "\tPos: " + engine::VectorText(place(list[i])) + "\n";
  }
  engine::Log::Info(text);
}

}  // namespace

void Tail::OnCreate() {
  if (!StartEndTime.empty()) nextChange_ = StartEndTime[0];
  samples_.reserve(kMostSamples);
  // Sized once for the most samples and then written by index, so segmentsPerPoint must not grow
  // later.
  points_.resize(static_cast<std::size_t>(steps() * kMostSamples));
  engine::SceneObject& trail = engine::Scene::Create("Trail");
  trail_ = &trail;
  band_ = &trail.Add<TailBand>();
  band_->SetSharedMaterial(material.get());
  if (engine::Material* const own = band_->material()) {
    const auto tint = own->Get<engine::Vector4>("_TintColor");
    startColor_ = {tint.x, tint.y, tint.z, tint.w};
  }
  engine::Tweens::After(trail, std::max(LastTime + lifetime - 0.2f, 0.0f), [&trail] { trail.Destroy(); });
}

void Tail::OnLateUpdate() {
  age_ += Clock::delta();
  SwitchOnTime();
  if (age_ > LastTime) {
    if (trail_) trail_->Destroy();
    object().Destroy();
  }
  if (samples_.size() >= kMostSamples) return;
  if (Emit) {
    // The first drawing frame takes its pose twice, so that findCoordinatesEx has two samples and
    // a piece to fill.
    if (!std::exchange(initialized_, true)) TakeSample();
    TakeSample();
    findCoordinatesEx(static_cast<int>(samples_.size()) - 1);
    BuildMesh();
  } else if (pointCount_ != shownCount_) {
    // The points changed although nothing is being drawn, as after Reset: show that before any
    // fading.
    BuildMesh();
  } else {
    Fade();
  }
}

void Tail::SwitchOnTime() {
  if (changes_ >= StartEndTime.size() || age_ <= nextChange_) return;
  Emit = !Emit;
  if (engine::Material* const own = band_ ? band_->material() : nullptr) own->Set("_TintColor", startColor_);
  // The times are lengths, not moments: {0.2, 0.3} switches at 0.2 and at 0.5.
  if (++changes_ < StartEndTime.size()) nextChange_ += StartEndTime[changes_];
  if (Emit) Reset();
}

void Tail::TakeSample() {
  if (samples_.size() >= kMostSamples) return;
  const Vector3 forward = transform().forward();
  samples_.push_back({transform().position() + forward * UpAdd, forward, transform().up()});
}

Tail::Edge Tail::EdgeAt(int sample) const {
  const Sample& at = samples_[static_cast<std::size_t>(sample)];
  return {at.tip, at.tip - at.forward};
}

void Tail::FillSegment(int from, Edge leaving, Edge arriving) {
  const Edge a = EdgeAt(from), b = EdgeAt(from + 1);
  // A cubic Hermite curve. t stops short of 1 (with 4 steps: 0, 0.25, 0.5, 0.75), because the next
  // piece begins with that sample.
  for (int s = 0; s < steps(); ++s) {
    const float t = static_cast<float>(s) / static_cast<float>(steps()), t2 = t * t, t3 = t2 * t;
    points_[static_cast<std::size_t>(from * steps() + s)] =
        a * (2 * t3 - 3 * t2 + 1) + leaving * (t3 - 2 * t2 + t) + b * (3 * t2 - 2 * t3) + arriving * (t3 - t2);
  }
}

void Tail::findCoordinatesEx(int index) {
  if (index < 1 || index >= static_cast<int>(samples_.size())) return;
  const Edge newest = EdgeAt(index), arriving = (newest - EdgeAt(index - 1)) * 0.5f;
  FillSegment(index - 1, index >= 2 ? (newest - EdgeAt(index - 2)) * 0.5f : arriving, arriving);
  // The end that FillSegment leaves out. With 4 steps and index 3 the pieces fill points 0 to 11,
  // this is 12, and pointCount_ becomes 13.
  points_[static_cast<std::size_t>(index * steps())] = newest;
  pointCount_ = index * steps() + 1;
  if (index < 3) return;
  // The piece before was filled when its far end had no successor. Now it has one, so the piece is
  // filled again with the direction that both neighbours give, which makes the joint smooth. At
  // index 2 that piece lies between the doubled first samples and needs nothing.
  FillSegment(index - 2, (EdgeAt(index - 1) - EdgeAt(index - 3)) * 0.5f, (newest - EdgeAt(index - 2)) * 0.5f);
}

void Tail::findCoordinates(int index) {
  if (index < 1 || index >= static_cast<int>(samples_.size())) return;
  const Sample &a = samples_[static_cast<std::size_t>(index - 1)], &b = samples_[static_cast<std::size_t>(index)];
  const float length = Distance(a.tip, b.tip);
  FillSegment(index - 1, {a.up * length, a.up * length}, {b.up * length, b.up * length});
  pointCount_ = index * steps();
}

void Tail::findCoordinates4Points(int index) {
  if (index < 2 || index > static_cast<int>(samples_.size()) - 2) return;
  FillSegment(index - 1, (EdgeAt(index) - EdgeAt(index - 2)) * 0.5f, (EdgeAt(index + 1) - EdgeAt(index - 1)) * 0.5f);
  pointCount_ = index * steps();
}

void Tail::BuildMesh() {
  shownCount_ = pointCount_;
  if (!band_) return;
  band_->SetEnabled(pointCount_ >= 2);
  if (pointCount_ < 2) return;
  engine::Geometry& geometry = band_->mesh->Change();
  geometry.Clear();
  const int most = std::max(_maxRenderPoint, 1), count = std::min(pointCount_, most);
  for (int i = 0; i < count; ++i) {
    const Edge& edge = points_[static_cast<std::size_t>(pointCount_ - count + i)];
    // Divided by most, not by count: the newest of 5 points has share 4 / 30, so a young ribbon
    // starts at the old end of colors and widths and grows out of it.
    const float share = static_cast<float>(i) / static_cast<float>(most);
    const float u = std::clamp(static_cast<float>(i) / static_cast<float>(count), 0.05f, 0.95f);
    const engine::Color32 color = engine::ToBytes(ColorAt(colors, share));
    const Vector3 base = edge.tip - (edge.tip - edge.base) * WidthAt(widths, share);
    geometry.vertices.push_back({edge.tip, engine::kUp, {u, 0.05f}, color});
    geometry.vertices.push_back({base, engine::kUp, {u, uvSegments + 0.95f}, color});
    if (i == 0) continue;
    // Two vertices for each point: i = 2 joins 2 and 3, of the point before, to 4 and 5.
    const auto first = static_cast<std::uint32_t>(2 * (i - 1));
    for (const std::uint32_t corner : {0, 1, 2, 2, 1, 3}) geometry.parts[0].push_back(first + corner);
  }
}

void Tail::Fade() {
  engine::Material* const own = band_ ? band_->material() : nullptr;
  if (!own) return;
  auto tint = own->Get<engine::Vector4>("_TintColor");
  if (tint.w <= 0) return;
  // Scaled by the first alpha, so any tint takes lifetime seconds: 0.5 over 2 seconds falls by
  // 0.25 a second.
  tint.w -= startColor_.a / std::max(lifetime, 1e-3f) * Clock::delta();
  own->Set("_TintColor", tint);
}

void Tail::Reset() {
  // points_ keeps its size, as FillSegment writes by index, and shownCount_ its value, by which
  // OnLateUpdate notices the change. The timetable of StartEndTime goes on.
  samples_.clear();
  pointCount_ = 0;
  initialized_ = false;
  if (band_) band_->mesh->Change().Clear();
}

void Tail::printPoints() const {
  Print("Saved Points", samples_, samples_.size(), [](const Sample& sample) { return sample.tip; });
}
void Tail::printAllPoints() const {
  Print("Points", points_, static_cast<std::size_t>(pointCount_), [](const Edge& edge) { return edge.tip; });
}
