/*
 * Remembers the local placement of parts before a test run and puts it back afterwards.
 * InitPosition has to come before Reset for the placement to return.
 */
#include "minigames/bridge/reset_physics.h"

#include "engine/physics/body.h"
#include "engine/scene/scene_object.h"

namespace Game::Logic::BuildBridge {

void ResetPhysics::InitPosition() {
  position = transform().localPosition;
  rotation = transform().localRotation;
  scale = transform().localScale;
}

void ResetPhysics::Reset() {
  // Stopping the body does not depend on a remembered placement, so it comes before the test of
  // scale.
  if (auto* const body = object().Get<engine::Body>()) {
    body->velocity = body->spin = {};
    body->kinematic = true;
  }
  if (scale == engine::Vector3()) return;  // it was never asked to remember anything
  transform().localPosition = position;
  transform().localRotation = rotation;
  transform().localScale = scale;
}

void RememberPlaces(const engine::SceneObject& object) {
  for (ResetPhysics* const part : object.GetAllBelow<ResetPhysics>(true)) part->InitPosition();
}
void ResetPlaces(const engine::SceneObject& object) {
  for (ResetPhysics* const part : object.GetAllBelow<ResetPhysics>(true)) part->Reset();
}

}  // namespace Game::Logic::BuildBridge
