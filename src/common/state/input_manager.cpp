/*
 * Picks the first camera with an active object, in the order of Camera::all(), and uses its
 * presence to decide whether a press is recorded.
 */
#include "common/state/input_manager.h"

#include "engine/device/input.h"
#include "platform/channel.h"

namespace Game::Common {
namespace {

template <class Wanted>
engine::Camera* FirstActive(Wanted&& wanted) {
  for (const engine::Ptr<engine::Camera>& camera : engine::Camera::all()) {
    if (camera->object().active() && wanted(camera->object())) return camera.get();
  }
  return nullptr;
}

}  // namespace

engine::Camera* InputManager::GetCurrentCamera() {
  return FirstActive([](const engine::SceneObject&) { return true; });
}
engine::Camera* InputManager::GetCamera(int layer) {
  return FirstActive([&](const engine::SceneObject& object) { return object.layer == layer; });
}

void InputManager::ProcessPress(bool press) {
  // Returning here leaves both the position and pressed as they were.
  if (!passThroughUI && engine::Input::pointerOverUi()) return;
  if (GetCurrentCamera()) {
    // Releases store their position too, since press is not looked at until below.
    mLastMousePosition = Channel::IsGooglePC() ? engine::Input::mousePosition : engine::Input::firstTouchPosition();
  }
  // Without an active camera a press counts as a release.
  pressed = press && GetCurrentCamera();
}

}  // namespace Game::Common
