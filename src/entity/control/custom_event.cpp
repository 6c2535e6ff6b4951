/*
 * Turns the keys held in a frame into calls of one binding's handlers. The event decides the path:
 * a Move event follows its key from start to end and ignores the modifiers, while another event
 * calls its one handler when its key is pressed with exactly the wanted modifiers. Handlers and
 * key are set apart from each other, in either order.
 */
#include "entity/control/custom_event.h"

#include "engine/device/input.h"

namespace Game::Common {

using engine::Input;

void CustomEvent::SetCustomEvent(ECustomEvent eventId, CustomEventHandle customDownEvent) {
  eventId_ = eventId;
  onDown_ = std::move(customDownEvent);
}

void CustomEvent::SetCustomMoveEvent(ECustomEvent eventId, CustomEventHandle start, CustomEventHandle move,
                                     CustomEventHandle end) {
  eventId_ = eventId;
  onStart_ = std::move(start);
  onMove_ = std::move(move);
  onEnd_ = std::move(end);
}

void CustomEvent::SetCustomKey(int ctrl, int alt, int shift, int key) {
  const auto code = [](int number) { return static_cast<std::int16_t>(number); };
  code_ = {code(key), code(ctrl), code(alt), code(shift)};
}

void CustomEvent::KeysDown(int ctrl, int alt, int shift) {
  if (isMovement()) return FollowHeldKey();
  // Zero counts too: a binding without Shift stays silent while Shift is held.
  const auto same = [](int held, std::int16_t wanted) { return static_cast<std::int16_t>(held) == wanted; };
  const bool fits = same(ctrl, code_.Ctrl) && same(alt, code_.Alt) && same(shift, code_.Shift);
  if (fits && Input::Pressed(code_.Key)) onDown_(eventId_);
}

void CustomEvent::FollowHeldKey() {
  const bool isDown = keyState_ == EKeyState::State_Down;
  if (Input::Held(code_.Key)) {
    (isDown ? onMove_ : onStart_)(eventId_);
    // Set after the start handler has run, so that handler still finds this binding up.
    keyState_ = EKeyState::State_Down;
  } else if (isDown) {
    // Set before the end handler, which so finds this binding up already.
    keyState_ = EKeyState::State_Up;
    onEnd_(eventId_);
  }
}

}  // namespace Game::Common
