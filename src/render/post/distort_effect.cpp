/*
 * Hands a mesh and its particles to the camera's TurbulentPost and moves the mesh's object along a
 * list of timed moves. The first enabling looks up the renderers and remembers the pose, and each
 * enabling then calls play(), which restores that pose. OnUpdate applies the moves that cover
 * passTime_ and calls stop() once the time is past the last end. Effects on one camera share its
 * TurbulentPost, so the last one to write `_bumpAmt` or `_bumpMap` there wins.
 */
#include "render/post/distort_effect.h"

#include <algorithm>

using engine::Vector3;

void DistortEffect::OnEnable() {
  if (!std::exchange(init_, true)) init();
  if (mesh_) play();
}

void DistortEffect::init() {
  for (engine::Renderer* const renderer : object().GetAllBelow<engine::Renderer>(true)) {
    // Stops at the first renderer of another object, which relies on this object's own renderers
    // being listed first.
    if (&renderer->object() != &object()) break;
    auto* const particles = dynamic_cast<engine::ParticleSystem*>(renderer);
    if (particles && !particles_) particles_ = particles;
    if (!particles && !mesh_) mesh_ = renderer;
  }
  if (!mesh_) return SetEnabled(false);
  mesh_->SetEnabled(false);  // only its push is seen
  position_ = transform().localPosition;
  rotation_ = transform().localRotation;
  scale_ = transform().localScale;
}

void DistortEffect::play() {
  if (!_cam) _cam = engine::Camera::main();
  if (!_cam) return;
  postEffect_ = &_cam->object().GetOrAdd<TurbulentPost>();
  transform().localPosition = position_;
  transform().localRotation = rotation_;
  transform().localScale = scale_;
  // A replay starts with no move begun, so a Scale takes its starting size anew.
  begun_.assign(_data.size(), false);
  if (_bumpMap) postEffect_->_bumpMap = _bumpMap;
  // Written at each start, since a DistortReduction of an earlier run leaves a lower value behind.
  postEffect_->_bumpAmt = _bumpAmt;
  postEffect_->play(mesh_.get());
  postEffect_->play(particles_.get());
  passTime_ = 0;
  playing_ = true;
}

void DistortEffect::stop() {
  if (!postEffect_) return;
  passTime_ = 0;
  playing_ = false;
  postEffect_->stop(mesh_.get());
  postEffect_->stop(particles_.get());
}

void DistortEffect::OnUpdate() {
  if (!playing_ || !postEffect_ || _data.empty()) return;
  // Passing its own up direction keeps the roll that RotFaceCam has added so far.
  if (_renderMode == RenderMode::FaceCam && _cam) transform().LookAt(_cam->transform().position(), transform().up());
  // Follows a list that changed length while playing; added moves count as not begun.
  begun_.resize(_data.size());
  maxPassTime_ = 0;
  for (std::size_t i = 0; i < _data.size(); ++i) {
    const MoveInfo& move = _data[i];
    maxPassTime_ = std::max(maxPassTime_, move.endTime);
    // The end is exclusive, so a move with no length is skipped here and Apply does not divide by
    // zero.
    if (passTime_ < move.startTime || passTime_ >= move.endTime) continue;
    Apply(move, !begun_[i]);
    begun_[i] = true;
  }
  if (passTime_ > maxPassTime_) return stop();
  passTime_ += engine::Clock::delta();
}

void DistortEffect::Turn(float degrees, Vector3 axis) {
  transform().localRotation = (transform().localRotation * engine::Quaternion::AngleAxis(degrees, axis)).Normalized();
}

// Move and the Rot types add a share for each frame, while Scale and DistortReduction compute
// their value from the time passed. With a move from 1 to 3 s, a frame of 0.02 s and passTime_ at
// 1.5, step is 0.01 and passed is 0.25: RotX with 90 turns by 0.9 degrees, and a `_bumpAmt` of 100
// becomes 75.
void DistortEffect::Apply(const MoveInfo& move, bool begins) {
  const float length = move.endTime - move.startTime;
  const float step = engine::Clock::delta() / length, passed = (passTime_ - move.startTime) / length;
  const bool inWorld = _renderMode == RenderMode::World;
  switch (move.type) {
    case MoveType::Move:
      // The clamp keeps one long frame from going farther than the whole way.
      transform().localPosition += move.data * engine::Clamp01(step);
      break;
    case MoveType::RotFaceCam:
      if (!inWorld) Turn(step * std::max({move.data.x, move.data.y, move.data.z}) * 3.1415927f, engine::kForward);
      break;
    case MoveType::RotX:
      if (inWorld) Turn(step * move.data.x, engine::kRight);
      break;
    case MoveType::RotY:
      if (inWorld) Turn(step * move.data.y, engine::kUp);
      break;
    case MoveType::RotZ:
      if (inWorld) Turn(step * move.data.z, engine::kForward);
      break;
    case MoveType::Scale:
      if (begins) beginScale_ = transform().localScale;
      transform().localScale = Lerp(beginScale_, move.data, passed);
      break;
    case MoveType::DistortReduction:
      postEffect_->_bumpAmt = (1 - passed) * _bumpAmt;
      break;
  }
}
