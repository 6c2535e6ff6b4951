#include "engine/physics/rope.h"

#include <algorithm>

#include "engine/clock.h"
#include "engine/physics/solid.h"

namespace engine {
namespace {

constexpr int kRounds = 20;     // of pulling in each step: more make it stiffer
constexpr int kSides = 6;       // of the drawn string
constexpr int kMost = 2000;     // weights
constexpr float kNear = 0.05f;  // what counts as touching, beyond the thickness

}  // namespace

void Rope::Build(const std::vector<Vector3>& path) {
  Clear();
  if (path.empty()) return;
  float length = 0;
  for (std::size_t i = 1; i < path.size(); ++i) length += Distance(path[i - 1], path[i]);
  spacing_ = std::max({thickness / std::max(resolution, 0.01f), length / kMost, 1e-3f});
  weights_.push_back({path[0], path[0], nullptr, {}});
  for (std::size_t i = 1; i < path.size(); ++i) {
    const int pieces = std::max(static_cast<int>(std::lround(Distance(path[i - 1], path[i]) / spacing_)), 1);
    for (int k = 1; k <= pieces; ++k) {
      const Vector3 place = Lerp(path[i - 1], path[i], static_cast<float>(k) / static_cast<float>(pieces));
      const float part = Distance(weights_.back().place, place);
      if (part < 1e-4f) continue;
      weights_.push_back({place, place, nullptr, {}});
      const int weight = static_cast<int>(weights_.size()) - 1;
      elements_.push_back({weight - 1, weight, part});
    }
  }
}
void Rope::Clear() {
  weights_.clear();
  elements_.clear();
}

void Rope::Attach(int weight, Transform* target) {
  if (weight < 0 || weight >= static_cast<int>(weights_.size())) return;
  Weight& held = At(weight);
  held.target = target;
  held.held = target != nullptr;
  if (target) held.offset = target->ToLocal(held.place);
}

float Rope::restLength() const {
  float length = 0;
  for (const Element& element : elements_) length += element.length;
  return length;
}

void Rope::SetLength(float length) {
  float less = restLength() - std::max(length, 0.0f);
  while (less > 0 && !elements_.empty()) {
    Element& last = elements_.back();
    const bool single = elements_.size() == 1;
    if (last.length > less || single) {
      last.length = std::max(last.length - less, single ? 1e-3f : 0.0f);
      return;
    }
    less -= last.length;
    // The last weight, which may be held, takes the place of the one before.
    const Element gone = last;
    elements_.pop_back();
    At(gone.first).reeledIn = true;
    if (elements_.back().second == gone.first) elements_.back().second = gone.second;
  }
  if (less >= 0 || elements_.empty()) return;
  elements_.back().length -= less;
  while (elements_.back().length > 1.5f * spacing_ && weights_.size() < kMost) {  // another weight before the last one
    Element& last = elements_.back();
    const Vector3 place = Lerp(At(last.first).place, At(last.second).place, spacing_ / last.length);
    const int weight = static_cast<int>(weights_.size());
    const Element rest{weight, last.second, last.length - spacing_};
    last = {last.first, weight, spacing_};
    weights_.push_back({place, place, nullptr, {}});
    elements_.push_back(rest);
  }
}

void Rope::Tear(int element) {
  if (element >= 0 && element < static_cast<int>(elements_.size())) elements_.erase(elements_.begin() + element);
}

void Rope::StepAll() {
  if (!all().empty()) Solid::CatchUp();  // for Near
  for (Rope* rope : std::vector(all())) rope->Step();
}

void Rope::Step() {
  if (!built()) return;
  const Vector3 fall = Physics::gravity * (Clock::kFixedStep * Clock::kFixedStep);
  for (Weight& weight : weights_) {
    if (weight.held && !weight.target) weight.held = false;  // its target is gone
    const Vector3 speed = (weight.place - weight.before) * (1 - Clamp01(damping));
    weight.before = weight.place;
    weight.place = weight.held ? weight.target->ToWorld(weight.offset) : weight.place + speed + fall;
  }
  for (int i = 0; i < kRounds; ++i) Pull();
  std::vector<Touch> touches;
  Avoid(touches);
  if (touches.empty()) return;
  Systems::Later(*this, [this, touches = std::move(touches)] { touched(touches); });
}

void Rope::Pull() {
  for (const Element& element : elements_) {
    Weight &a = At(element.first), &b = At(element.second);
    const Vector3 way = b.place - a.place;
    const float length = way.Length(), wanted = element.length * stretchingScale;
    if (length <= wanted || (a.held && b.held)) continue;  // a rope pulls, and never pushes
    const Vector3 step = way * ((length - wanted) / length);
    if (!a.held) a.place += step * (b.held ? 1 : 0.5f);
    if (!b.held) b.place -= step * (a.held ? 1 : 0.5f);
  }
}

void Rope::Avoid(std::vector<Touch>& touches) {
  for (int i = 0; i < static_cast<int>(weights_.size()); ++i) {
    Weight& weight = At(i);
    if (weight.reeledIn) continue;
    for (const RayHit& near : Physics::Near(weight.place, thickness / 2, kNear, layers)) {
      touches.push_back({near.distance, near.collider, i});
      if (near.distance >= 0 || near.collider->trigger || weight.held) continue;
      weight.place -= near.normal * near.distance;
      weight.before = Lerp(weight.before, weight.place, 0.5f);  // it rubs
    }
  }
}

void RopeRenderer::OnLateUpdate() {
  const Rope* const rope = object().Get<Rope>();
  Geometry& geometry = shape_.Change();
  geometry.vertices.clear();
  geometry.parts.assign(1, {});
  if (!rope) return;
  float way = 0;  // from the anchor
  for (const Rope::Element& element : rope->elements()) {
    way -= uvAnchor * Distance(rope->WeightPosition(element.first), rope->WeightPosition(element.second));
  }
  for (const Rope::Element& element : rope->elements()) {
    const Vector3 from = transform().ToLocal(rope->WeightPosition(element.first));
    const Vector3 to = transform().ToLocal(rope->WeightPosition(element.second));
    const Quaternion along =
        Quaternion::LookRotation(to - from, std::abs((to - from).Normalized().y) > 0.9f ? kRight : kUp);
    const auto first = static_cast<std::uint32_t>(geometry.vertices.size());
    const float next = way + Distance(from, to);
    for (int side = 0; side <= kSides; ++side) {
      const float share = static_cast<float>(side) / kSides;
      const Vector3 out = along * (Quaternion::AngleAxis(360 * share, kForward) * kUp);
      for (const auto& [end, at] : {std::pair{from, way}, {to, next}}) {
        geometry.vertices.push_back(
            {end + out * (rope->thickness / 2), out, {share * textureScale.x, at * textureScale.y}, {}});
      }
    }
    for (std::uint32_t side = 0; side < kSides; ++side) {
      for (const std::uint32_t corner : {0, 2, 1, 1, 2, 3}) geometry.parts[0].push_back(first + 2 * side + corner);
    }
    way = next;
  }
}

}  // namespace engine
