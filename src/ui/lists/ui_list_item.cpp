/*
 * An item asks its list for data by index, and shows its entry once per update however often the
 * index changed.
 */
#include "ui/lists/ui_list_item.h"

#include "ui/lists/ui_list_view.h"

core::Value UIListItem::data() const {
  return mListView ? mListView->GetData(index_) : core::Value();
}

void UIListItem::SetIndex(int index) {
  if (index == index_) return;
  index_ = index;
  object().name = std::to_string(index);
  mChanged = true;
}

void UIListItem::OnUpdate() {
  if (!std::exchange(mChanged, false)) return;
  Clear();
  OnInitItem();
}
