#pragma once

#include "engine/delegate.h"
#include "engine/math.h"

namespace engine {
class Gestures;
struct Gesture;
class VirtualJoystick;
}  // namespace engine

namespace Game::Common {

/// Fingers on the screen: they tap, swipe and pinch the scene, which turns and zooms the player's camera, and drag the
/// joystick. A touch that begins on the interface does nothing to the scene until it is lifted.
class JoystickInput final : public engine::Object {
 public:
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;

  engine::Event<Vector2> OnClickHandler;    // where, in pixels
  engine::Event<float> OnPinchHandler;      // positive when the fingers spread
  engine::Event<Vector2> OnSwipeHandler;    // since the last frame; both in pixels of a screen of 1280 x 720
  engine::Delegate<Vector3> OnMoveHandler;  // the joystick: x, 0, y
  engine::Delegate<> OnMoveStartHandler, OnMoveEndHandler;

  bool Active = true;
  bool enableRotation = true;  // swipes turn the camera

  ~JoystickInput() override;
  /// Finds its two objects, and lets them survive scene loads.
  void OnInit();

  engine::VirtualJoystick* virtualJoystick() const { return virtualJoystick_.get(); }
  /// Whether the joystick is dragged.
  bool isMoving() const;
  bool GestureStartInUI() const { return gestureStartInUI_; }
  static bool IsScreenPointInUI();

 private:
  void OnTouchStart(const engine::Gesture& gesture);
  void OnTouchUp(const engine::Gesture& gesture);
  void OnSwipeStart(const engine::Gesture&) { click_ = false; }
  void OnSwipe(const engine::Gesture& gesture);
  void OnSwipeEnd(const engine::Gesture& gesture);
  void OnPinchIn(const engine::Gesture& gesture);
  void OnPinchOut(const engine::Gesture& gesture);
  bool MayTurn(const engine::Gesture& gesture) const;
  void Zoom(float step);
  void ListenToJoystick();

  engine::Ptr<engine::Gestures> gestureInput_;
  engine::Ptr<engine::VirtualJoystick> virtualJoystick_;
  bool gestureStartInUI_ = false;  // the present touch
  bool click_ = false;             // it still counts as one
};

}  // namespace Game::Common
