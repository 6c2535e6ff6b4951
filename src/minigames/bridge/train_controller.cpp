/*
 * Moves the train in two ways: a test run driven by physics, and a glide that sets the transform
 * directly. Run remembers the placements and frees the bodies; fixed updates then watch for a
 * stall, and wheel contacts for steep beams. Both report through the same event, and the run stays
 * on until ResetToSetup or Clear. SetMove starts the glide, which OnUpdate carries on and ends
 * with an event of its own.
 */
#include "minigames/bridge/train_controller.h"

#include "common/events/client_event_manager.h"
#include "core/parse.h"
#include "engine/animation/animator.h"
#include "engine/clock.h"
#include "engine/graphics/renderer.h"
#include "engine/log.h"
#include "minigames/bridge/reset_physics.h"
#include "render/effects/effect_controller.h"
#include "world/navigation/contact_relays.h"

namespace Game::Logic::BuildBridge {

using Common::ClientEventManager;

void TrainController::OnStart() {
  start_ = transform().localPosition;
  if (wheel) wheel->_OnCollisionEnter = engine::Bind<&TrainController::OnWheelCollisionEnter>(this);
  // A run or glide may have been started before this call, so the animation follows the flags.
  SetAnim(isWorking_ || canMove_);
}

// --- The test run ----------------------------------------------------------------------------------------------------

void TrainController::Run() {
  // Placements are taken before the bodies are freed; afterwards physics could already have moved
  // them.
  RememberPlaces(object());
  SetPhysical(false);
  isWorking_ = true;
  stalled_ = 0;
  SetAnim(true);
}
void TrainController::ResetToSetup() {
  isWorking_ = false;
  ResetPlaces(object());
  SetAnim(false);
}
void TrainController::Clear() {
  isWorking_ = canMove_ = false;
}

void TrainController::OnFixedUpdate() {
  if (!isWorking_ || !train || !wheelbody) return;
  const float speed = train->velocity.Length();
  // Both bodies must keep minSpeed. If either is slower the time adds up, and one step with both
  // fast enough clears it.
  if (speed >= minSpeed && wheelbody->velocity.Length() >= minSpeed) {
    stalled_ = 0;
    return;
  }
  stalled_ += engine::Clock::kFixedStep;
  if (stalled_ > duration) Report(Stalled, speed);
}

void TrainController::OnWheelCollisionEnter(engine::Contact contact) {
  const engine::SceneObject& other = contact.other->object();
  const engine::Transform* const beam = other.transform().parent();
  if (other.tag != "Boy" || !beam) return;
  const float angle = std::abs(beam->localEulerAngles().z);
  engine::Log::Info("OnWheelCollisionEnter" + core::NumberText(angle));
  // Both limits belong to the range: with 45 and 90, a beam at 30 passes and one at 45 is
  // reported.
  if (angleLimit <= angle && angle <= angleMaxLimit) Report(Steep, angle);
}

void TrainController::Report(Reason reason, float value) {
  // Counting starts anew, so a train that stays put is reported again after another duration.
  stalled_ = 0;
  ClientEventManager::GetInstance().PushEvent(Common::GEBuildTrainStop, {static_cast<int>(reason), value});
}

void TrainDrive::OnFixedUpdate() {
  auto* const body = object().Get<engine::Body>();
  // The speed only ends the push; a body that is faster already, as on a slope, is not held back.
  if (body && !body->kinematic && body->velocity.x < speed) body->AddForce({force, 0, 0});
}

// --- The glide -------------------------------------------------------------------------------------------------------

void TrainController::SetMove(Vector3 target) {
  target_ = target;
  moved_ = 0;
  canMove_ = true;
  SetAnim(true);
}
void TrainController::SetTrainPosImmediately(Vector3 place) {
  transform().localPosition = start_ = place;
}

void TrainController::OnUpdate() {
  if (!canMove_) return;
  if (Distance(transform().localPosition, target_) > 0.001f) {
    moved_ += engine::Clock::delta();
    // The share of the way depends on time alone: at a moveSpeed of 0.5, one second covers half of
    // it, however long it is.
    transform().localPosition = Lerp(start_, target_, moved_ * moveSpeed);
    return;
  }
  // The glide is closed before the event goes out, so a listener that calls SetMove at once does
  // not have its new glide cancelled here.
  moved_ = 0;
  canMove_ = false;
  SetAnim(false);
  ClientEventManager::GetInstance().PushEvent(Common::GEBuildRunTrain);
}

// --- Its parts -------------------------------------------------------------------------------------------------------

void TrainController::SetPhysical(bool isKinematic) {
  for (engine::Body* const body : object().GetAllBelow<engine::Body>(true)) body->kinematic = isKinematic;
}
void TrainController::SetVisible(bool visible) {
  for (engine::Renderer* const part : object().GetAllBelow<engine::Renderer>(true)) part->SetEnabled(visible);
}
void TrainController::SetAnim(bool plays) {
  if (anim) anim->SetEnabled(plays);
}
void TrainController::PlayCarEffect() {
  if (carEffect) carEffect->Play();
}
void TrainController::StopCarEffect() {
  if (carEffect) carEffect->Stop();
}

}  // namespace Game::Logic::BuildBridge
