#pragma once

#include <optional>
#include <string>

#include "engine/delegate.h"
#include "engine/device/input.h"
#include "engine/scene/component.h"

namespace engine {

/// A stick that a finger drags: it appears where a touch begins in the lower left part of the screen. Draws nothing.
class VirtualJoystick final : public Component {
 public:
  struct Move {
    std::string name;
    Vector2 axis;   // from -1 to 1 each, at most 1 long
    Vector2 value;  // the same times the speed
    Ptr<VirtualJoystick> joystick;
  };
  /// Of all joysticks.
  static inline Event<const Move&> moveStart, move, moveEnd;

  std::string name = "joystick";
  int index = 0;
  float radius = 100, deadZone = 0.1f;  // pixels; the share of it that does nothing
  Vector2 speed{1, 1};
  Vector2 area{0.5f, 0.5f};  // how much of the screen's width and height may begin a touch

  void OnUpdate() override;
  void OnDisable() override { ResetValue(); }

  Vector2 axis() const { return moving_ ? axis_ : Vector2(); }
  bool moving() const { return moving_; }  // a finger has dragged it, and holds it still
  /// Lets go of the stick, without a call.
  void ResetValue();

  static void Fields(auto& self, auto&& field) {
    field("name", self.name);
    field("index", self.index);
    field("radius", self.radius);
    field("deadZone", self.deadZone);
    field("speed", self.speed);
    field("area", self.area);
  }

 private:
  void Tell(Event<const Move&>& event) { event({name, axis_, {axis_.x * speed.x, axis_.y * speed.y}, this}); }

  std::optional<int> finger_;
  Vector2 center_, axis_;
  bool moving_ = false;
};

}  // namespace engine
