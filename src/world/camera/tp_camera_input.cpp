/*
 * Turns drags and pinches into yaw, pitch and distance, which the late update then follows. On a
 * journey the target is dropped and the rig placed at once, because the late update moves nothing
 * without a target. Elsewhere pinches and swipes need `m_EnableAdjustCamera` and a free or battle
 * view.
 */
#include <cmath>
#include <limits>

#include "common/math_utils.h"
#include "engine/clock.h"
#include "world/camera/tp_camera.h"

using engine::Vector2;
using engine::Vector3;

/// What the player's fingers do to the camera.
namespace Game::Common {
namespace {

float Clamp(float value, Vector2 range) {
  return MathUtils::Clamp(value, range.x, range.y);
}
bool IsWithin(float value, Vector2 range) {
  return value >= range.x && value <= range.y;
}
bool IsAlmost(float a, float b) {
  // Keeps the tolerance above 0; without it two zeros would count as different.
  constexpr float kLeast = 8 * std::numeric_limits<float>::denorm_min();
  return std::abs(b - a) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), kLeast);
}

}  // namespace

float TPCamera::ClampAngle(float angle, float min, float max) {
  if (!std::isfinite(angle)) angle = 0;
  if (std::abs(angle) > 360) {
    // 800 needs 2 turns and becomes 80, -800 becomes -80, and 360 itself stays.
    const double turns = std::ceil((std::abs(static_cast<double>(angle)) - 360) / 360);
    angle = static_cast<float>(angle - std::copysign(360 * turns, angle));
  }
  return MathUtils::Clamp(angle, min, max);
}

void TPCamera::SetRotation(Vector2 value) {
  if (view_ == ECameraView::LockView) return;
  StopLerp();
  // Only the stronger direction counts, so a slanted drag does not change both angles; a tie goes
  // to pitch.
  if (std::abs(value.x) > std::abs(value.y)) {
    mouseX += value.x * X_MouseSensitivity;
  } else {
    mouseY -= value.y * Y_MouseSensitivity;
  }
  const Vector2 limit = currentCameraState().mouseYLimit;
  mouseY = ClampAngle(mouseY, limit.x, limit.y);
}

void TPCamera::SetViewDistance(float distanceValue) {
  distance = Clamp(distanceValue, currentCameraState().distanceRange);
}

void TPCamera::ScrollDistance(float deltaValue) {
  if (view_ == ECameraView::JourneyView) return PinchJourney(deltaValue);
  const bool isFree = view_ == ECameraView::LockFreeView || view_ == ECameraView::BattleView;
  if (!m_EnableAdjustCamera || (!isFree && view_ != ECameraView::FreeView)) return;
  // Otherwise the fight's next update would pull the distance back.
  if (isFree) m_AutoAdjustDistance = false;
  SetViewDistance(distance + scrollSpeed * deltaValue);
}

void TPCamera::PinchJourney(float deltaValue) {
  if (!enablePinch || !isJourneyShown()) return;
  Target = nullptr;
  SetViewDistance(distance - std::abs(scrollSpeed) * deltaValue);
  const TPCameraState& state = currentCameraState();
  const float range = state.maxDistance() - state.minDistance();
  const float share = range > 0 ? (distance - state.minDistance()) / range : 0;
  // Pitch follows the zoom: halfway between the distances, limits of 30 and 60 give 45.
  mouseY = state.mouseYLimit.x + (state.mouseYLimit.y - state.mouseYLimit.x) * share;
  // Turned first, as GetCameraDir reads these axes.
  lookAt_->SetRotation(lookRotation());
  PlaceAt(lookAt_->position(), GetCameraDir());
  transform().LookAt(lookAt_->position());
  TellMoved();
}

void TPCamera::OnSwipeHandler(Vector2 deltaValue) {
  if (view_ == ECameraView::JourneyView) return SwipeJourney(deltaValue);
  const bool isFree = view_ == ECameraView::LockFreeView || view_ == ECameraView::BattleView;
  if (!m_EnableAdjustCamera || (!isFree && view_ != ECameraView::FreeView)) return;
  // Degrees for a pixel: 5 a second in a frame of 0.02 seconds make 0.1.
  const float speed = engine::Clock::delta() * rotateSpeed;
  const float yaw = std::fmod(mouseX + speed * deltaValue.x, 360.0f);
  const float pitch = std::fmod(mouseY - speed * deltaValue.y, 360.0f);
  if (!isFree) {
    mouseX = ClampAngle(yaw, -360, 360);
    mouseY = ClampAngle(pitch, 0, 90);
    return;
  }
  const TPCameraState& state = currentCameraState();
  // A step past a limit is dropped whole, not cut: at 58 with a limit of 60, a step to 63 leaves
  // 58.
  if (IsWithin(yaw, state.mouseXLimit)) mouseX = yaw;
  if (IsWithin(pitch, state.mouseYLimit)) mouseY = pitch;
  // Makes the next late update call TurnByHand, which also needs the automatic rotation off. That
  // keeps a running blend from overwriting the angles too.
  isHandAdjusting_ = true;
  m_AutoAdjustRotation = false;
}

void TPCamera::SwipeJourney(Vector2 deltaValue) {
  constexpr int kSwipesUntilTold = 10;
  if (!enableSwipe || !isJourneyShown()) return;
  Target = nullptr;
  m_AutoAdjustRotation = false;
  const Vector3 next{Clamp(targetPos_.x - deltaValue.x * swipeSpeed, m_SwipeEdgeX), targetPos_.y,
                     Clamp(targetPos_.z - deltaValue.y * swipeSpeed, m_SwipeEdgeZ)};
  // Pushing against an edge moves nothing and does not count as a swipe.
  if (IsAlmost(next.x, targetPos_.x) && IsAlmost(next.z, targetPos_.z)) return;
  lookAt_->SetPosition(next);
  targetPos_ = next;
  PlaceAt(targetPos_, GetCameraDir());
  if (++frameCount_ < kSwipesUntilTold) return;
  frameCount_ = 0;
  TellMoved();
}

void TPCamera::OnSwipeEndHandler(Vector2) {
  // Tells the final place, which the count in SwipeJourney may have held back.
  if (view_ == ECameraView::JourneyView && enableSwipe && isJourneyShown()) TellMoved();
}

}  // namespace Game::Common
