/*
 * Flies a widget from an offset to its anchored place while it fades in, or back out again. The
 * widget's `placed` event brings the target to SetTargetPos, Begin puts the object at the offset
 * with alpha 0, and OnUpdate springs it towards the goal until the state becomes Dead. Disabling
 * resets the state and stops listening.
 */
#include "ui/effects/ui_anchor_ani.h"

#include "engine/clock.h"
#include "engine/ui/spring.h"
#include "engine/ui/widget.h"

using engine::Vector3;

void UIAnchorAni::OnCreate() {
  widget_ = object().Get<engine::UI::Widget>();
  const bool heavy = mMoveStrength == EMoveStrength::Heavy;
  offset_ = direction_ * (heavy ? HeavyMoveOffect : LightMoveOffect);
  strength_ = heavy ? HeavyMoveStrength : LigthMoveStrength;
  // For a direction of length 1, a light move has an offset of 75 units and a threshold of 5.625,
  // so it counts as there within about 2.4 units.
  threshold_ = 0.001f * offset_.SquaredLength();
  Listen(true);
}

void UIAnchorAni::Listen(bool listen) {
  if (!widget_) return;
  // Removing first keeps the handler from being added twice, as Play may listen when OnCreate
  // already does.
  widget_->placed.Remove(engine::Bind<&UIAnchorAni::SetTargetPos>(this));
  if (listen) widget_->placed.Add(engine::Bind<&UIAnchorAni::SetTargetPos>(this));
}

void UIAnchorAni::Begin() {
  isInit_ = true;
  RefreshPos();
  if (widget_) widget_->SetAlpha(0);
  state_ = EAnchorAniState::Moving;
}
void UIAnchorAni::SetTargetPos(Vector3 place) {
  target_ = place;
  Begin();
  // Read after Begin, which has just moved the object to the offset place; PlayReverse returns to
  // this point.
  startedAt_ = transform().localPosition;
}
void UIAnchorAni::Refresh() {
  if (state_ == EAnchorAniState::Dead) transform().localPosition = target_;
  if (state_ != EAnchorAniState::Idle) return;
  RefreshPos();
  state_ = EAnchorAniState::Moving;
}

void UIAnchorAni::Play() {
  ResetState();
  Listen(true);
  Begin();
}
void UIAnchorAni::PlayReverse() {
  if (object().active()) state_ = EAnchorAniState::ReverseMoving;
}
void UIAnchorAni::ResetState() {
  state_ = EAnchorAniState::Idle;
  Listen(false);
  // A target of exactly zero is taken as none, and the object then stays where it is.
  if (!(target_ == Vector3())) RefreshPos();
}

void UIAnchorAni::OnEnable() {
  if (!mAutoPlay) return;
  const bool waits = !isInit_ && widget_ && widget_->isAnchored();  // its anchors are about to place it
  waits ? Listen(true) : Play();
}

void UIAnchorAni::OnUpdate() {
  if (!isInit_ || !IsPlaying() || mAnimStyle != EAniType::EaseFunAni || !widget_) return;
  const bool back = state_ == EAnchorAniState::ReverseMoving;
  const Vector3 goal = back ? startedAt_ : target_;
  const float alpha = back ? 0 : 1, seconds = engine::Clock::delta();
  Vector3& at = transform().localPosition;
  at = engine::UI::SpringLerp(at, goal, strength_, seconds);
  widget_->SetAlpha(engine::UI::SpringLerp(widget_->alpha(), alpha, strength_, seconds));
  if ((at - goal).SquaredLength() > threshold_) return;
  // Close enough counts as arrived: place and alpha take their exact end values, and Dead ends the
  // updates.
  at = goal;
  widget_->SetAlpha(alpha);
  state_ = EAnchorAniState::Dead;
}
