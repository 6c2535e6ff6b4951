/*
 * Gives a character view its collision shapes, direct movement, turning and playback queries. The
 * CharacterController is optional: with one, moves can go through it and collide; without one, the
 * position is simply set. The playback queries use mAnimation if it is there and mAnimator
 * otherwise.
 */
#include "engine/animation/animator.h"
#include "engine/physics/character_controller.h"
#include "engine/physics/physics.h"
#include "engine/slerp.h"
#include "entity/view/character_instance.h"

// How a view moves without a path, what it bumps into, and whether it plays something.
namespace Game::Logic::Entity {

engine::CharacterController* CharacterInstance::controller() {
  // Looked up again as long as none is found, so one that is added later is picked up.
  if (!controller_) controller_ = object().Get<engine::CharacterController>();
  return controller_.get();
}
void CharacterInstance::AddCharacterControllerComponent() {
  object().GetOrAdd<engine::CharacterController>().SetEnabled(true);
}
void CharacterInstance::EnableCharacterController(bool enabled) {
  if (controller()) controller()->SetEnabled(enabled);
}
void CharacterInstance::SetControllerBound(float radius, float height) {
  if (!controller()) return;
  // Half the height puts the foot at the object's origin: a height of 1.8 gives a centre at 0.9.
  controller()->center = {0, height / 2, 0};
  controller()->radius = radius;
  controller()->height = height;
}
bool CharacterInstance::isGround() {
  return !controller() || controller()->isGrounded();
}

engine::Collider& CharacterInstance::boxCollider() {
  if (!boxCollider_) boxCollider_ = &object().GetOrAdd<engine::Collider>();
  // Set on each access, so the collider reports overlaps and does not block.
  boxCollider_->trigger = true;
  return *boxCollider_;
}
void CharacterInstance::SetBoxCollider(Vector3 center, Vector3 size) {
  boxCollider().center = center;
  boxCollider().size = size;
}

void CharacterInstance::SetAngle(Vector3 direction) {
  transform().SetForward(direction);
}
void CharacterInstance::AngleRotation(Vector3 targetDirection, float radians) {
  const Vector3 now = transform().forward();
  const float angle = engine::Angle(now, targetDirection) * engine::kDegreesToRadians;
  // Also keeps the division below from meeting an angle of 0.
  if (angle < 1e-5f) return;
  // Turns by at most `radians`: with 1.5 to go and 0.15 allowed, the fraction is 0.1. The cap at 1
  // prevents overshooting.
  SetAngle(engine::Slerp(now, targetDirection.Normalized(), std::min(radians / angle, 1.0f)));
}

engine::Vector3 CharacterInstance::MoveTo(Vector3 pos, bool isUseCharacterController) {
  if (!isUseCharacterController || !controller()) {
    transform().SetPosition(pos);
    return pos;
  }
  controller()->Move(pos - transform().position() - engine::kUp);  // pressed onto the ground
  // A collision may stop the controller short, so the place reached is returned, not pos.
  return transform().position();
}
int CharacterInstance::Move(Vector3 motion, bool isUseCharacterController) {
  if (isUseCharacterController && controller()) return controller()->Move(motion);
  transform().SetPosition(transform().position() + motion);
  return engine::CharacterController::kNone;
}

bool CharacterInstance::IsPlaying(const std::string& aniName) const {
  // Clips may be known by either name, so "run" also finds "wolf@run".
  if (mAnimation) return mAnimation->IsPlaying(aniName) || mAnimation->IsPlaying(modelPathName_ + "@" + aniName);
  const engine::AnimationState* const state = mAnimator ? mAnimator->current() : nullptr;
  if (!state) return false;
  // During a transition the answer is true whatever name was asked for.
  return mAnimator->inTransition() || (mAnimator->IsCurrent(aniName) && (state->loop() || state->normalizedTime() < 1));
}
bool CharacterInstance::isPlaying() const {
  if (mAnimation) return mAnimation->isPlaying();
  const engine::AnimationState* const state = mAnimator ? mAnimator->current() : nullptr;
  return state && state->normalizedTime() < 1;
}

}  // namespace Game::Logic::Entity
