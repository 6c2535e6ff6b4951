/*
 * Computes a sine wave along the local x axis each frame, shows it as a line and puts triggers on
 * points at regular steps. An update turns to the target, if there is one, limits the settings,
 * computes the points and then lays the triggers from them, in that order. The triggers are clones
 * of one inactive child, kept from frame to frame and cut back when fewer are needed.
 */
#include "render/effects/line_wave_collider.h"

#include <numbers>

#include "engine/clock.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene.h"

using engine::Collider;
using engine::SceneObject;
using engine::Vector3;

namespace {
constexpr double kPi = std::numbers::pi;
}

void LineWaveCollider::OnCreate() {
  line_ = &object().GetOrAdd<engine::LineRenderer>();
  line_->useWorldSpace = false;
  line_->SetSharedMaterial(traceMaterial.get());
  folder_ = &object().AddChild("Colliders");
  template_ = &folder_->AddChild("col");
  template_->transform().SetPosition(transform().position());
  template_->SetActive(false);
}

void LineWaveCollider::OnUpdate() {
  if (!line_ || !folder_ || !template_) return;
  line_->startWidth = line_->endWidth = traceWidth;
  // LayColliders places the triggers by position and rotation alone, so a scale here would pull
  // the drawn line away from them.
  transform().localScale = engine::kOne;
  if (targetOptional) Aim();
  warpRandom = std::max(warpRandom, 0.0f);
  size = std::clamp(size, 2, engine::LineRenderer::kMostPoints);
  ComputePoints();
  LayColliders();
  // Tested after ComputePoints, which turns `warpInvert` off without `warp`. The limit on `size`
  // ensures a second point.
  if (warpInvert) {  // which has no end at the ends
    auto& points = line_->points;
    points.front() = points[1];
  }
}

void LineWaveCollider::Aim() {
  const Vector3 target = targetOptional->transform().position();
  origin = Origins::Start;
  lengh = Distance(transform().position(), target);
  transform().LookAt(target);
  transform().localRotation = transform().localRotation * engine::Quaternion::Euler({altRotation, -90, 0});
}

void LineWaveCollider::ComputePoints() {
  if (!centered) centCrest = false;
  if (!warp) warpInvert = false;
  float height = (ampByFreq ? static_cast<float>(std::sin(freq * kPi)) : 1) * amp;
  if (warp && warpInvert) height /= 2;
  line_->points.resize(static_cast<std::size_t>(size));
  for (int i = 0; i < size; ++i) {
    double angle = 2 * kPi / size * i * freq;
    // Before any walking, the angle is 0 at the middle of the line, or a quarter turn less with
    // `centCrest`, where the sine is at an extreme.
    if (centered) angle -= freq * kPi + (centCrest ? kPi / 2 : 0);
    // Each point takes its part of the frame's shift, so the whole loop moves it by `walkAuto`
    // times the frame's seconds, whatever `size` is.
    walkShift_ -= static_cast<double>(walkAuto) / size * engine::Clock::delta();
    line_->points[static_cast<std::size_t>(i)] = PointAt(i, angle + walkShift_ - walkManual, height);
  }
}

Vector3 LineWaveCollider::PointAt(int index, double angle, float height) const {
  const float at = static_cast<float>(index), count = static_cast<float>(size);
  if (warp) {
    const float shape = static_cast<float>(std::sin((warpRandom + 1) * (count - at) / count * kPi));
    // A quarter of the way along, with `warpRandom` 0, the shape is 0.71: the height is multiplied
    // by 0.71, or by 1.41 when inverted.
    height *= !warpInvert ? shape : shape != 0 ? 1 / shape : 0;
  }
  const float begin = origin == Origins::Middle ? lengh / 2 : 0;
  return {lengh / count * at - begin, static_cast<float>(std::sin(angle)) * height,
          spiral ? static_cast<float>(std::cos(angle)) * height : 0};
}

SceneObject& LineWaveCollider::TakeTrigger(std::size_t index) {
  // Indexes must come in order from 0, as only the next one can be added.
  if (index == colliders_.size()) colliders_.emplace_back();
  auto& trigger = colliders_[index];
  if (!trigger) {
    trigger = &engine::Scene::Clone(*template_, folder_.get());
    trigger->SetActive(true);
  }
  auto& collider = trigger->GetOrAdd<Collider>();
  collider.shape = waveCollider == WaveColliders::Box ? Collider::Shape::Box : Collider::Shape::Ball;
  collider.trigger = true;
  trigger->transform().localScale = engine::kOne * colliderSize;
  return *trigger;
}

void LineWaveCollider::LayColliders() {
  // A gap of 0 would keep the loop below from ending. With 300 points and a gap of 5 there are 60
  // triggers.
  collidersGap = std::clamp(collidersGap, 1, 20);
  const Vector3 from = transform().position();
  const engine::Quaternion rotation = transform().rotation();
  std::size_t count = 0;
  for (int i = 0; i < size; i += collidersGap) {
    const Vector3 point = line_->points[static_cast<std::size_t>(i)];
    Vector3 place = from + rotation * point;
    if (targetOptional) {
      const float share = static_cast<float>(i) / static_cast<float>(size);
      place = Lerp(from, targetOptional->transform().position(), share) + rotation * Vector3{0, point.y, point.z};
    }
    engine::Transform& trigger = TakeTrigger(count++).transform();
    trigger.SetPosition(place);
    trigger.SetRotation(rotation);
  }
  for (; colliders_.size() > count; colliders_.pop_back()) {
    if (colliders_.back()) colliders_.back()->Destroy();
  }
}
