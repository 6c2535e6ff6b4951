#pragma once

#include "engine/ui/touch_handler.h"
#include "engine/ui/widget.h"

namespace engine::UI {

/// Moves its target with the finger.
class DragObject final : public Component, public TouchHandler {
 public:
  Ptr<Transform> target;            // none: its own object
  Vector2 movement{1, 1};           // how much it follows in each direction
  bool restrictWithinPanel = true;  // its widgets stay where they can be seen
  float momentumAmount = 35;        // it glides on; 0: it stops at once

  void OnPress(bool pressed) override;
  void OnDrag(Vector2 way) override;
  void OnLateUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("target", self.target);
    field("movement", self.movement);
    field("restrictWithinPanel", self.restrictWithinPanel);
    field("momentumAmount", self.momentumAmount);
  }

 private:
  void Move(Vector3 way);

  Vector3 momentum_;  // in the space of the target's parent
  bool pressed_ = false;
};

}  // namespace engine::UI
