#pragma once

#include "engine/animation/curve.h"
#include "engine/ui/ui_center_on_child.h"
#include "ui/lists/lua_ui_list_view.h"

/// Marks what is scaled in an item of the list below; without any it is the item itself.
class UIScrollAnimationScaleTarget final : public engine::Component {};

/// A list whose items grow towards the middle, and in which the one that comes to rest there is selected.
class UIScrollAnimationList2 final : public LuaUIListView {
 public:
  engine::Ptr<engine::Transform> mTargetObj;  // the middle
  engine::Curve mScaleCurve;                  // by the distance from there, in halves of the view
  engine::Ptr<engine::UI::UICenterOnChild> mCenterOnChild;

  void LuaChangeAllItem(const core::Value& data) override;
  int GetObjectIndex(const engine::SceneObject* obj) const;  // -1 when it is none of the items
  void JumpToCenter(int index);
  void JumpToCenter(engine::Transform* target);

  void OnCreate() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    LuaUIListView::Fields(self, field);
    field("mTargetObj", self.mTargetObj);
    field("mScaleCurve", self.mScaleCurve);
    field("mCenterOnChild", self.mCenterOnChild);
  }

 private:
  void OnFinished();

  engine::Vector2 half_;  // of the view
  bool hasData_ = false;
};
