#pragma once

#include <optional>

#include "engine/bounds.h"
#include "engine/delegate.h"
#include "engine/physics/box_collider.h"
#include "engine/ui/panel.h"
#include "engine/ui/touch_handler.h"
#include "engine/ui/widget.h"

/// Moves the contents of the clipping panel beside it under the finger; its window stays where it is. Contents forward
/// their touches with an ExUIDragPanelContents.
class ExUIDraggablePanel final : public engine::Component {
 public:
  enum class DragEffect { None, Momentum, MomentumAndSpring };
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Pivot = engine::UI::Pivot;

  bool m_IsDisableSpring = true;  // a finger stops a running spring
  bool restrictWithinPanel = true;
  bool disableDragIfFits = false;
  DragEffect dragEffect = DragEffect::MomentumAndSpring;
  Vector3 scale{1, 1, 1};  // how much the contents follow in each direction; 0: not at all
  float momentumAmount = 35;
  Vector2 relativePositionOnReset;      // how older templates say the next: 0 left or top, 1 right or bottom
  Pivot contentPivot = Pivot::TopLeft;  // where contents lie after ResetPosition
  engine::Event<> onDragFinished;
  bool mEnableDrag = true;
  bool mIsReverse = false;          // contents may spring beyond the window; see SpringExPanel
  bool mChangeBoxCollider = false;  // the collider beside it stays on the window
  Vector2 ItemSize;                 // for MoveToIndex

  void OnCreate() override;
  void OnLateUpdate() override;
  void OnDisable() override { letGo_ = mPressed_; }

  engine::UI::Panel& panel() const;
  /// Returns the bounds of the contents, in the space of the panel.
  const engine::Bounds& bounds();
  bool canMoveHorizontally() const { return scale.x > 0; }
  bool canMoveVertically() const { return scale.y > 0; }
  /// Whether there is more than the window shows.
  bool shouldMoveHorizontally();
  bool shouldMoveVertically();
  /// Whether a finger may move it now.
  bool shouldMove();
  /// Returns how many windows the contents are wide.
  int MaxPage();
  Vector3 currentMomentum() const { return mMomentum_; }
  void SetCurrentMomentum(Vector3 momentum);
  Vector2 OldPos() const { return mOldPos_; }  // where the contents were at first

  void MoveRelative(Vector3 relative);
  void MoveAbsolute(Vector3 absolute);
  void Press(bool pressed);
  void Drag();
  void DisableSpring();
  void StopSpringExPanel();
  /// Brings contents back into the window, unless they are less than a pixel away; at once, or by a spring.
  void RestrictWithinBounds(bool instant, bool horizontal, bool vertical);
  /// Scrolls to a part of the contents: 0 is left or top, 1 is right or bottom.
  void SetDragAmount(float x, float y, bool updateScrollbars);
  /// Returns where the contents would be then; nothing without any.
  std::optional<Vector3> GetAmount(float x, float y);
  void ResetPosition();
  void MoveToTop();
  void MoveToBottom();
  bool IsOriginePos();
  /// Puts the contents back to where they were at first.
  void Reset();
  void MoveToIndex(int index);

  static void Fields(auto& self, auto&& field) {
    field("m_IsDisableSpring", self.m_IsDisableSpring);
    field("restrictWithinPanel", self.restrictWithinPanel);
    field("disableDragIfFits", self.disableDragIfFits);
    field("dragEffect", self.dragEffect);
    field("scale", self.scale);
    field("momentumAmount", self.momentumAmount);
    field("relativePositionOnReset", self.relativePositionOnReset);
    field("contentPivot", self.contentPivot);
    field("mEnableDrag", self.mEnableDrag);
    field("mIsReverse", self.mIsReverse);
    field("mChangeBoxCollider", self.mChangeBoxCollider);
    field("ItemSize", self.ItemSize);
  }

 private:
  /// Returns the middle of the window that shows that part of the contents.
  std::optional<Vector2> FindMiddle(float x, float y);
  void UpdateCollider();

  std::optional<engine::Bounds> mBounds_;
  Vector3 mLastPos_, mMomentum_;  // of the world
  Vector2 mOldPos_, mLockedTo_;   // the second: the one direction that a panel keeps which moves in both
  bool mPressed_ = false, mShouldMove_ = false;
  bool letGo_ = false;  // it was hidden under the finger
};

/// Forwards touches of its object, and of all colliders below it, to a panel: the given one, or the nearest above.
class ExUIDragPanelContents final : public engine::Component, public engine::UI::TouchHandler {
 public:
  engine::Ptr<ExUIDraggablePanel> draggablePanel;
  engine::Ptr<engine::UI::Panel> panel;  // older templates name this one instead

  void OnCreate() override;
  void OnPress(bool pressed) override;
  void OnDrag(engine::Vector2 way) override;

  static void Fields(auto& self, auto&& field) {
    field("draggablePanel", self.draggablePanel);
    field("panel", self.panel);
  }

 private:
  void SetChildBoxCllider();
  ExUIDraggablePanel* Find();
};

/// Moves a panel's contents to a place, fast at first; its window stays where it is.
class SpringExPanel final : public engine::Component {
 public:
  engine::Vector3 target;
  float strength = 10;
  engine::Event<> onFinished;

  /// Lets the panel glide to `pos`. Unless reversed, a target above the contents is their present place, moved by the
  /// window's offset.
  static SpringExPanel& Begin(engine::SceneObject& panel, engine::Vector3 pos, float strength, bool isReverse);
  /// Ends a glide at its target.
  static void Stop(engine::SceneObject& panel);
  void OnUpdate() override;

 private:
  void MoveTo(engine::Vector3 place);

  float threshold_ = 0;  // how near counts as there; 0: not known yet
};
