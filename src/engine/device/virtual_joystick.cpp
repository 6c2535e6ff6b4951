#include "engine/device/virtual_joystick.h"

#include "engine/device/screen.h"

namespace engine {

void VirtualJoystick::ResetValue() {
  finger_.reset();
  axis_ = {};
  moving_ = false;
}

void VirtualJoystick::OnUpdate() {
  using Phase = Input::Touch::Phase;
  const Input::Touch* held = nullptr;
  for (const Input::Touch& touch : Input::touches) {
    const bool inArea = touch.position.x < area.x * static_cast<float>(Screen::width) &&
                        touch.position.y < area.y * static_cast<float>(Screen::height);
    if (!finger_ && touch.phase == Phase::Began && inArea && !Input::IsOverUi(&touch)) {
      finger_ = touch.finger;
      center_ = touch.position;
    }
    if (touch.finger == finger_ && touch.phase != Phase::Ended && touch.phase != Phase::Canceled) held = &touch;
  }
  if (!held) {
    const bool moved = moving_;
    ResetValue();
    if (moved) Tell(moveEnd);
    return;
  }
  const Vector2 way = (held->position - center_) * (1 / std::max(radius, 1.0f));
  axis_ = way.Length() > 1 ? way * (1 / way.Length()) : way;
  if (!moving_ && axis_.Length() <= deadZone) return;
  if (!std::exchange(moving_, true)) Tell(moveStart);
  Tell(move);
}

}  // namespace engine
