#pragma once

#include "engine/scene/component.h"

namespace engine {
class Camera;
class Collider;
}  // namespace engine

namespace Game::Logic {

/// Base of games that are played by pressing, dragging and letting go on a flat board. Each asks in every frame. Screen
/// positions are pixels; `buttonID` is a mouse button and the touch of that number, 0 for the first.
class InteractManagerBase : public engine::Component {
 public:
  engine::Vector3 dragStartPoint;            // where the present press began; subclasses write it
  engine::Ptr<engine::Camera> cam;           // looks at the board
  float castLen = 30;                        // units; how far from the eye the board may be
  engine::Ptr<engine::Collider> bgCollider;  // the board's surface

  /// Returns whether a press has begun that is not on the interface.
  static bool GetMouseDownOrTouchBegin(int buttonID);
  /// Returns whether a press has ended, also over the interface. A touch that the system takes away does not count.
  static bool GetMouseUpOrTouchEnd(int buttonID);
  /// Returns whether the system has taken the touch away, by a call or another window.
  static bool IsTouchCanceled(int buttonID);
  static engine::Vector3 GetMouseOrTouchPosition(int buttonID);
  /// Returns the point of the board below it; the origin where there is no board.
  engine::Vector3 MouseToWorld(engine::Vector3 screenPosition) const;
  static bool CheckUIOcclusion();

  static void Fields(auto& self, auto&& field) {
    field("cam", self.cam);
    field("castLen", self.castLen);
    field("bgCollider", self.bgCollider);
  }
};

}  // namespace Game::Logic
