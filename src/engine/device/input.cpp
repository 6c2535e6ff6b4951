/*
 * Derives steering and mouse axes from the shared input state, and empties that state on request.
 */
#include "engine/device/input.h"

namespace engine {

float Input::Axis(std::string_view name) {
  constexpr float kMouseStep = 0.05f;  // for one pixel
  const auto keys = [](std::initializer_list<int> less, std::initializer_list<int> more) {
    const auto any = [](const auto& list) { return std::any_of(list.begin(), list.end(), Held); };
    // Opposite keys cancel out, 1 - 1 = 0, and two keys for the same direction still give 1.
    return static_cast<float>(any(more) - any(less));
  };
  if (name == "Horizontal") return keys({'a', kLeftArrow}, {'d', kRightArrow});
  if (name == "Vertical") return keys({'s', kDownArrow}, {'w', kUpArrow});
  if (name == "Mouse X") return mouseMoved.x * kMouseStep;
  if (name == "Mouse Y") return mouseMoved.y * kMouseStep;
  return 0;
}

// The mouse position and settings such as multiTouch stay as they are.
void Input::Clear() {
  touches.clear();
  held.clear();
  pressed.clear();
  released.clear();
  repeated.clear();
  typed.clear();
  composition.clear();
  mouseMoved = {};
  wheel = 0;
}

}  // namespace engine
