/*
 * Answers the same per-frame questions for mouse and touch, and casts a screen position onto the
 * board. The queries share FindTouch; where it has no touch of that number, the mouse alone
 * decides.
 */
#include "minigames/interact_manager_base.h"

#include "engine/device/input.h"
#include "engine/graphics/camera.h"
#include "engine/physics/physics.h"
#include "minigames/pointing.h"

namespace Game::Logic {
namespace {

using engine::Input;
using Phase = Input::Touch::Phase;

const Input::Touch* FindTouch(int number) {
  const bool exists = number >= 0 && static_cast<std::size_t>(number) < Input::touches.size();
  return exists ? &Input::touches[static_cast<std::size_t>(number)] : nullptr;
}

}  // namespace

bool InteractManagerBase::GetMouseDownOrTouchBegin(int buttonID) {
  // The interface is tested at the first touch, or at the mouse without one, whatever `buttonID`
  // is.
  if (CheckUIOcclusion()) return false;
  const Input::Touch* const touch = FindTouch(buttonID);
  return Input::Pressed(Input::kLeftMouseButton + buttonID) || (touch && touch->phase == Phase::Began);
}

bool InteractManagerBase::GetMouseUpOrTouchEnd(int buttonID) {
  // A canceled touch also drops a mouse release of the same number in that frame.
  if (IsTouchCanceled(buttonID)) return false;
  const Input::Touch* const touch = FindTouch(buttonID);
  return Input::Released(Input::kLeftMouseButton + buttonID) || (touch && touch->phase == Phase::Ended);
}

bool InteractManagerBase::IsTouchCanceled(int buttonID) {
  const Input::Touch* const touch = FindTouch(buttonID);
  return touch && touch->phase == Phase::Canceled;
}

engine::Vector3 InteractManagerBase::GetMouseOrTouchPosition(int buttonID) {
  const Input::Touch* const touch = FindTouch(buttonID);
  return touch ? engine::Vector3{touch->position.x, touch->position.y, 0} : Input::mousePosition;
}

engine::Vector3 InteractManagerBase::MouseToWorld(engine::Vector3 screenPosition) const {
  // No camera, no board and a ray that misses within castLen all give the origin.
  if (!cam || !bgCollider) return {};
  const engine::Ray ray = cam->ScreenToRay({screenPosition.x, screenPosition.y});
  const auto hit = bgCollider->Cast(ray.origin, ray.direction, castLen);
  return hit ? hit->point : engine::Vector3();
}

bool InteractManagerBase::CheckUIOcclusion() {
  const engine::Vector3 at = GetMouseOrTouchPosition(0);
  return IsOverInterface({at.x, at.y});
}

}  // namespace Game::Logic
