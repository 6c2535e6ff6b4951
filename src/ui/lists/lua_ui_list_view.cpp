/*
 * Extends the list view with scripted items and with its own answer to the scroll view's question
 * about bounds. OnCreate installs that hook and OnDestroy takes it away.
 */
#include "ui/lists/lua_ui_list_view.h"

#include "engine/ui/ex_lumo_math.h"
#include "ui/lists/lua_ui_list_item.h"

using engine::Bounds;
using engine::Transform;
using engine::Vector3;

void LuaUIListView::OnCreate() {
  UIListView::OnCreate();
  if (!scrollView()) return;
  scrollView()->customBounds = [list = engine::Ptr<LuaUIListView>(this)](const Transform& root,
                                                                         const Transform& child) {
    // The pointer is checked on each call, so a list that is gone yields empty bounds.
    return list ? list->GetBounds(root, child) : Bounds();
  };
}
void LuaUIListView::OnDestroy() {
  if (scrollView()) scrollView()->customBounds = nullptr;
}

void LuaUIListView::AddItem(int count, bool preview) {
  // Marks where the new instances begin: with 4 before and 6 after, only 4 and 5 get the script.
  const int before = GetChildInstanceCount();
  UIListView::AddItem<LuaUIListItem>(count, false);
  if (preview || childItemScriptName.empty() || childItemScriptShortPath.empty()) return;
  for (int index = before; index < GetChildInstanceCount(); ++index) {
    if (LuaUIListItem* const item = GetInstance(index)) {
      item->DelayInitLua(childItemScriptShortPath, childItemScriptName);
    }
  }
}

LuaUIListItem* LuaUIListView::GetInstance(int index) const {
  // Null when the index has no instance, or when its item is of another class.
  return dynamic_cast<LuaUIListItem*>(UIListView::GetInstance(index));
}

void LuaUIListView::LuaChangeAllItem(const core::Value& data) {
  // Runs over the entries, not the instances, so those without an item get the data too.
  for (int index = 0; index < dataCount; ++index) ChangeItem(index, data);
}

Vector3 LuaUIListView::GetWorldPosition(int index) {
  return mItemParent ? mItemParent->ToWorld(GetPosition(index)) : Vector3();
}

/// Items that fade in begin without a size: then their places say how far they reach.
Bounds LuaUIListView::GetBounds(const Transform& root, const Transform& child) const {
  const UIListItem* const lowest = fadeIn ? UIListView::GetInstance(GetMinInstanceIndex()) : nullptr;
  const UIListItem* const highest = fadeIn ? UIListView::GetInstance(GetMaxInstanceIndex()) : nullptr;
  if (!lowest || !highest) return engine::UI::ExLumoMath::NewCalculateRelativeWidgetBounds(&root, &child);
  Vector3 low = root.ToLocal(lowest->transform().position()), high = root.ToLocal(highest->transform().position());
  // Outside horizontal movement the lowest index is taken to lie at the top. Places 0 and -300
  // with an itemSize of 100 are swapped, and the bounds reach from -350 to 50.
  if (movement() != Movement::Horizontal) std::swap(low, high);
  const Vector3 half{static_cast<float>(itemWidth) * 0.5f, static_cast<float>(itemSize) * 0.5f, 0};
  low.z = high.z = 0;
  return Bounds::Between(low - half, high + half);
}
