/*
 * Turns the touch of the first finger into one tap or one drag. A press starts only on this
 * object's own collider; OnUpdate then follows it from frame to frame and decides which of the two
 * it is. A tap leaves as a cell through hexGridClick, a drag is only told to the game. press_
 * carries the state between frames and is empty while no finger is followed.
 */
#include "exploration/map_touch.h"

#include "engine/physics/physics.h"
#include "engine/ui/touch_camera.h"
#include "exploration/map_logic.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Exploration {

using engine::Input;

void MapTouch::OnUpdate() {
  if (Input::touches.empty()) {
    press_.reset();
    return;
  }
  const Input::Touch& touch = Input::touches.front();
  if (touch.phase == Input::Touch::Phase::Began) Begin(touch);
  // Touches that Begin refused, and fingers other than the pressed one, stop here.
  if (!press_ || press_->finger != touch.finger) return;
  const bool hasMoved = (touch.position - press_->from).Length() > engine::UI::TouchCamera::DragBegins();
  // isDrag is not taken back, so a finger that returns to its start still drags. A distance of
  // exactly DragBegins() is still a tap.
  if (!press_->isDrag && (hasMoved || Input::touches.size() > 1)) {
    press_->isDrag = true;
    game_.Tell("[JourneyEventHandle]OnBeginDrag---------------11111111111111");
  }
  if (touch.phase != Input::Touch::Phase::Ended && touch.phase != Input::Touch::Phase::Canceled) return;
  // The press is emptied before anyone is told of its end. A canceled touch that was no drag gives
  // no click.
  const Press press = *std::exchange(press_, std::nullopt);
  game_.Tell("[JourneyEventHandle]OnPointerUp---------------11111111111111");
  if (press.isDrag) {
    game_.Tell("[JourneyEventHandle]OnEndDrag---------------11111111111111");
  } else if (touch.phase == Input::Touch::Phase::Ended) {
    game_.Tell("[JourneyEventHandle]OnPointerUp---------------22222222222");
    OnPointerClick(press.place);
  }
}

void MapTouch::Begin(const Input::Touch& touch) {
  press_.reset();
  if (Input::pointerOverUi()) return;  // a button may be gone when the finger leaves it
  const engine::Camera* const camera = Common::TPCamera::FindCamera();
  if (!camera || !camera->activeAndEnabled()) return;
  const engine::Ray ray = camera->ScreenToRay(touch.position);
  const auto hit = engine::Physics::Cast(ray.origin, ray.direction);
  // A ray that meets another object's collider starts no press.
  if (!hit || &hit->collider->object() != &object()) return;
  press_ = {.finger = touch.finger, .from = touch.position, .place = hit->point};
  game_.Tell("[JourneyEventHandle]OnPointerDown---------------11111111111111");
}

void MapTouch::OnPointerClick(engine::Vector3 place) {
  game_.Tell("[JourneyEventHandle]OnPointerClick---------------11111111111111");
  // Asked again on release, since UI may have come under the finger meanwhile.
  if (Input::pointerOverUi()) return;
  game_.Tell("[JourneyEventHandle]OnPointerClick---------------2222222222222222222");
  const Location cell = Location::FromPosition(coordinate ? coordinate->ToLocal(place) : place);
  game_.events.hexGridClick.Push(cell);
}

}  // namespace Game::Logic::Exploration
