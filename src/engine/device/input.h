#pragma once

#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"

namespace engine {

/// What the player does, as a window or a test sets it before a frame; all questions within a frame get the same
/// answer. Screen positions are pixels from the bottom left.
class Input {
 public:
  struct Touch {
    enum class Phase { Began, Moved, Stationary, Ended, Canceled };
    int finger = 0;
    Vector2 position;
    Phase phase = Phase::Began;
  };
  /// Keys with a printable character have its lower-case code. Mouse buttons are keys as well.
  enum Key {
    kBackspace = 8,
    kTab = 9,
    kReturn = 13,
    kEscape = 27,  // also the back key of a phone
    kDelete = 127,
    kKeypad0 = 256,
    kKeypadMinus = 269,
    kKeypadPlus = 270,
    kKeypadEnter = 271,
    kUpArrow = 273,
    kDownArrow = 274,
    kRightArrow = 275,
    kLeftArrow = 276,
    kHome = 278,
    kEnd = 279,
    kF1 = 282,
    kRightShift = 303,
    kLeftShift = 304,
    kRightControl = 305,
    kLeftControl = 306,
    kRightAlt = 307,
    kLeftAlt = 308,
    kLeftMouseButton = 323,  // held during any touch
    kRightMouseButton = 324,
    kMiddleMouseButton = 325
  };

  static inline std::vector<Touch> touches;  // one that ends is there for one last frame; the mouse is finger -1
  static inline Vector3 mousePosition;       // follows the first touch
  static inline Vector2 mouseMoved;          // since the last frame, pixels
  static inline float wheel = 0;             // notches in this frame, positive away from the player
  static inline std::string typed;           // or pasted, in this frame; UTF-8
  static inline bool isWriting = false;      // else the system's input method leaves all keys to the game
  static inline std::string composition;     // typed, but not yet accepted in the system's input method
  static inline std::set<int> held, pressed, released;  // keys; the last two in this frame
  static inline std::set<int> repeated;  // held keys that type once more in this frame, as the system has it

  static bool Held(int key) { return held.contains(key); }
  static bool Pressed(int key) { return pressed.contains(key); }
  static bool Released(int key) { return released.contains(key); }
  /// "Horizontal" and "Vertical" are -1 to 1 by arrows and WASD; "Mouse X" and "Mouse Y" follow the mouse.
  static float Axis(std::string_view name);

  static inline bool multiTouch = true;  // otherwise only the first finger counts
  static inline bool cursorVisible = true;
  static inline Vector3 acceleration{0, 0, -1};  // in units of gravity

  /// Zero without a touch.
  static Vector3 firstTouchPosition() {
    return touches.empty() ? Vector3() : Vector3{touches[0].position.x, touches[0].position.y, 0};
  }
  /// Whether the pointer is over the interface: the first touch, or the mouse when there is none.
  static bool pointerOverUi() { return IsOverUi(touches.empty() ? nullptr : &touches[0]); }
  /// The same of any touch; null is the mouse.
  static bool IsOverUi(const Touch* touch) { return overUi && overUi(touch); }
  /// A hook, since input works without any interface; the widget toolkit sets it.
  static inline std::function<bool(const Touch*)> overUi;

  /// Nothing is touched, held or typed any more.
  static void Clear();
};

}  // namespace engine
