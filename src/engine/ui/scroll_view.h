#pragma once

#include <functional>
#include <limits>
#include <optional>

#include "engine/bounds.h"
#include "engine/delegate.h"
#include "engine/ui/panel.h"
#include "engine/ui/touch_handler.h"
#include "engine/ui/widget.h"

namespace engine::UI {

class ProgressBar;
class UICenterOnChild;

/// Moves the contents of the panel beside it under the finger, and lets them glide on. What can be seen stays where it
/// is on the screen. Items forward their touches with a DragScrollView.
class ScrollView final : public Component {
 public:
  enum class Movement { Horizontal, Vertical, Unrestricted, Arc, Hexagon, Custom };
  enum class DragEffect { None, Momentum, MomentumAndSpring };
  enum class ShowCondition { Always, OnlyIfNeeded, WhenDragging };

  Movement movement = Movement::Horizontal;
  Vector2 customMovement{1, 0};  // for Custom: how much it follows in each direction
  DragEffect dragEffect = DragEffect::MomentumAndSpring;
  bool restrictWithinPanel = true;
  bool disableDragIfFits = false;
  float scrollWheelFactor = 0.25f;
  float momentumAmount = 35, dampenStrength = 9;
  Pivot contentPivot = Pivot::TopLeft;  // where contents lie after ResetPosition
  Ptr<ProgressBar> horizontalScrollBar, verticalScrollBar;
  ShowCondition showScrollBars = ShowCondition::OnlyIfNeeded;

  /// Arc and Hexagon: nothing moves but the angle, by which a list places its items. Degrees.
  Vector3 arcCenter;
  bool clockwise = false;
  float radius = 100, startAngle = 0, endAngle = 180, itemAngle = 30, currentAngle = 0;
  float mostAngle = std::numeric_limits<float>::infinity();  // where the contents end, as their list says
  Event<ScrollView&> angleChanged;
  void MoveToAbsoluteAngle(float angle);

  Event<> onDragStarted, onDragFinished, onMomentumMove, onStoppedMoving;
  Event<> onCenterStopped;             // a child has come to rest in the middle
  Ptr<UICenterOnChild> centerOnChild;  // decides where it comes to rest
  Vector3 currentMomentum;             // of the world
  /// Measures the contents instead of the widgets: (the view, the contents).
  std::function<Bounds(const Transform& root, const Transform& child)> customBounds;

  void OnEnable() override { InvalidateBounds(); }  // what is hidden has no size
  void OnStart() override;
  void OnLateUpdate() override;

  Panel* panel() const;
  /// Returns the bounds of the contents, in the space of the panel.
  Bounds bounds();
  void InvalidateBounds() { bounds_.reset(); }
  bool canMoveHorizontally() const {
    return movement != Movement::Vertical && (movement != Movement::Custom || customMovement.x != 0);
  }
  bool canMoveVertically() const {
    return movement != Movement::Horizontal && (movement != Movement::Custom || customMovement.y != 0);
  }
  /// Whether there is more than can be seen.
  bool shouldMoveHorizontally();
  bool shouldMoveVertically();

  /// Brings contents back that have left their place; at once or by a spring. Returns whether they had.
  bool RestrictWithinBounds(bool instant, bool horizontal, bool vertical);
  void DisableSpring();
  void UpdateScrollbars(bool recalculateBounds);
  /// Scrolls to a part of the contents: 0 is left or top, 1 is right or bottom.
  void SetDragAmount(float x, float y, bool updateScrollbars);
  void ResetPosition();
  void MoveRelative(Vector3 way);  // as the panel's position
  void MoveAbsolute(Vector3 way);  // in the world

  void Press(bool pressed);
  void Drag();  // as the present touch has moved
  void Scroll(float notches);

  static void Fields(auto& self, auto&& field) {
    field("movement", self.movement);
    field("customMovement", self.customMovement);
    field("dragEffect", self.dragEffect);
    field("restrictWithinPanel", self.restrictWithinPanel);
    field("disableDragIfFits", self.disableDragIfFits);
    field("scrollWheelFactor", self.scrollWheelFactor);
    field("momentumAmount", self.momentumAmount);
    field("dampenStrength", self.dampenStrength);
    field("contentPivot", self.contentPivot);
    field("horizontalScrollBar", self.horizontalScrollBar);
    field("verticalScrollBar", self.verticalScrollBar);
    field("showScrollBars", self.showScrollBars);
    field("arcCenter", self.arcCenter);
    field("clockwise", self.clockwise);
    field("radius", self.radius);
    field("startAngle", self.startAngle);
    field("endAngle", self.endAngle);
    field("itemAngle", self.itemAngle);
    field("onDragStarted", self.onDragStarted);
    field("onDragFinished", self.onDragFinished);
    field("onStoppedMoving", self.onStoppedMoving);
  }

 private:
  bool byAngle() const { return movement == Movement::Arc || movement == Movement::Hexagon; }
  bool MayMove();
  Vector2 ConstrainOffset();
  void Glide(float seconds);
  void Turn(Vector3 from, Vector3 to);
  void ShowBar(ProgressBar* bar, float before, float after, float contents, float view, bool needed);
  void FadeBars(float seconds);
  void ReadBars();

  std::optional<Bounds> bounds_;
  bool pressed_ = false, dragging_ = false, moving_ = false;
  bool letGo_ = false;            // its panel has closed under the finger
  bool holdsSpring_ = false;      // the press has stopped it
  bool updatesBars_ = false;      // their changes come from here
  float scroll_ = 0, turns_ = 0;  // by the wheel; degrees a second
  bool turned_ = false;           // by a finger, in this frame
};

/// Forwards the touches of its object to a scroll view: the given one, or the nearest above.
class DragScrollView final : public Component, public TouchHandler {
 public:
  Ptr<ScrollView> scrollView;

  void OnPress(bool pressed) override;
  void OnDrag(Vector2 way) override;
  void OnScroll(float notches) override;
  void OnDisable() override;

  static void Fields(auto& self, auto&& field) { field("scrollView", self.scrollView); }

 private:
  ScrollView* Find();
  bool pressed_ = false;
};

}  // namespace engine::UI
