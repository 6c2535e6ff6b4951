/*
 * Keeps a line between its object and an optional end, brought up to date every frame. A straight
 * line is two world points; a curved one is laid along the local x axis, which Aim turns towards
 * the end, passing the distance on to Bend through `lengh`. Both remember what they last worked
 * from and skip the work while it is unchanged.
 */
#include "render/effects/line_wave.h"

using engine::Vector3;

void LineWave::OnCreate() {
  line_ = &object().GetOrAdd<engine::LineRenderer>();
  if (traceMaterial) line_->SetSharedMaterial(traceMaterial.get());
  Clear();
}
void LineWave::OnStart() {
  line_->useWorldSpace = !curved();
}

void LineWave::SetTarget(engine::SceneObject* target) {
  targetOptional = target;
  // End prefers a set position, so it has to go for the new object to count.
  targetPosition_.reset();
}
void LineWave::SetTargetPosition(Vector3 position) {
  targetPosition_ = position;
}
void LineWave::SetFollowTarget(engine::Transform* root, engine::Transform* target) {
  root_ = root;
  followTarget_ = target;
}
void LineWave::Clear() {
  targetPosition_.reset();
  if (line_) line_->points.clear();
  root_ = followTarget_ = nullptr;
}

std::optional<Vector3> LineWave::End() const {
  if (targetPosition_) return *targetPosition_ + offset;
  if (targetOptional) return targetOptional->transform().position() + offset;
  return std::nullopt;
}

void LineWave::OnUpdate() {
  if (!line_) return;
  line_->startWidth = line_->endWidth = traceWidth;
  if (root_ && followTarget_) root_->SetPosition(followTarget_->position());
  const std::optional<Vector3> end = End();
  if (end) Aim(*end);
  if (curved()) return Bend();
  if (end) line_->points = {transform().position(), *end};
}

void LineWave::Aim(Vector3 to) {
  const Aimed wanted{to, altRotation};
  if (!activeAndEnabled() || seats_.empty() || aimed_ != wanted || !seats_.IsSame()) {
    aimed_ = wanted;
    way_ = Distance(transform().position(), to);
    transform().LookAt(to);
    // Its x axis leads to the target.
    transform().localRotation = transform().localRotation * engine::Quaternion::Euler({altRotation, -90, 0});
    // Noted after the turn, so that the turn itself does not look like a move next frame.
    seats_.Clear();
    for (const engine::Transform* at = &transform(); at; at = at->parent()) seats_.Add(*at);
  }
  origin = Origins::Start;
  lengh = way_;
}

void LineWave::Bend() {
  const engine::Curve& curve = effectCurve->m_VerticalCurve;
  const bool isBent = !line_->points.empty() && bentCurve_ == curve;
  // The exchange stands first so that the new values are stored even if the points are gone or the
  // curve has changed.
  if (std::exchange(bent_, {lengh, start, size}) == Bent{lengh, start, size} && isBent) return;
  bentCurve_ = curve;
  const int count = std::clamp(size, 2, engine::LineRenderer::kMostPoints);
  const float pieces = static_cast<float>(count);
  line_->points.resize(static_cast<std::size_t>(count));
  for (int i = 0; i < count; ++i) {
    const float at = static_cast<float>(i);
    // A curve value of 1 lies on the axis: with `lengh` 10, a value of 1.2 gives a height of 2.
    const float height = curve.empty() ? 0 : (engine::Evaluate(curve, at / pieces) - 1) * lengh;
    line_->points[static_cast<std::size_t>(i)] = {lengh / pieces * at - start, height, 0};
  }
}
