/*
 * Scales the items of a scrolling list each update by their distance from a middle point, and
 * selects the item that scrolling comes to rest on. OnCreate measures half the view and listens
 * for the end of centering, which runs OnFinished. LuaChangeAllItem sets the flag without which
 * OnUpdate does nothing. Both JumpToCenter calls end at the centering component and leave the
 * selection to OnFinished.
 */
#include "ui/lists/ui_scroll_animation_list2.h"

#include "engine/ui/panel.h"

void UIScrollAnimationList2::OnCreate() {
  LuaUIListView::OnCreate();
  if (!uiPanel()) return;
  const engine::Vector4 clip = uiPanel()->finalClipRegion();
  half_ = {clip.z * 0.5f, clip.w * 0.5f};
  scrollView()->onCenterStopped.Add(engine::Bind<&UIScrollAnimationList2::OnFinished>(this));
}

void UIScrollAnimationList2::LuaChangeAllItem(const core::Value& data) {
  LuaUIListView::LuaChangeAllItem(data);
  hasData_ = true;
}

int UIScrollAnimationList2::GetObjectIndex(const engine::SceneObject* obj) const {
  for (const engine::Ptr<UIListItem>& item : instances()) {
    if (item && &item->object() == obj) return item->index();
  }
  return -1;
}

void UIScrollAnimationList2::JumpToCenter(int index) {
  if (const UIListItem* const item = UIListView::GetInstance(index)) JumpToCenter(&item->transform());
}
void UIScrollAnimationList2::JumpToCenter(engine::Transform* target) {
  if (mCenterOnChild) mCenterOnChild->CenterOn(target);
}

void UIScrollAnimationList2::OnFinished() {
  const engine::SceneObject* const centered = mCenterOnChild ? mCenterOnChild->centeredObject() : nullptr;
  // With nothing centered the former selection stays as it is.
  if (!centered) return;
  const std::vector<engine::Ptr<UIListItem>> items = instances();  // scripts may change the list
  for (const engine::Ptr<UIListItem>& item : items) {
    // Items that are not centered are told so too, which takes the selection from the former one
    // in the same pass.
    if (item) item->SetSelect(&item->object() == centered);
  }
}

void UIScrollAnimationList2::OnUpdate() {
  const bool across = movement() == Movement::Horizontal;
  const float half = across ? half_.x : half_.y;
  // A view without size stops here as well, since half is the divisor below.
  if (!hasData_ || mScaleCurve.empty() || !mTargetObj || half <= 0) return;
  for (const engine::Ptr<UIListItem>& item : instances()) {
    if (!item || !item->object().active()) continue;
    const engine::Vector3 way = mTargetObj->localPosition - mTargetObj->ToLocal(item->transform().position());
    // In a view 600 wide half is 300: an item 150 from the middle reads the curve at 0.5, one at
    // the edge at 1, and those beyond it past 1.
    const float scale = engine::Evaluate(mScaleCurve, std::abs(across ? way.x : way.y) / half);
    const auto targets = item->object().GetAllBelow<UIScrollAnimationScaleTarget>(false);
    // With marked targets inside, only they are scaled and the item keeps its own scale.
    if (targets.empty()) item->transform().localScale = engine::kOne * scale;
    for (const UIScrollAnimationScaleTarget* target : targets) target->transform().localScale = engine::kOne * scale;
  }
}
