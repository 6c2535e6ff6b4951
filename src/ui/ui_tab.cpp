/*
 * Keeps a row of tabs and their group agreed on which tab is selected. A click sets selected_ and
 * calls Refresh, which updates the tab's objects and colours and then, through Tell, lets the
 * group deselect the others and inform its listeners before the tab's own onClick runs. The group
 * changes tabs through Select, which also ends in Refresh; selected_ is set before that, so the
 * nested OnTabClick does not select the tab again.
 */
#include "ui/ui_tab.h"

#include <algorithm>

#include "common/objects/object_common.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/label.h"

namespace Game::Common {

UITabGroup* UITab::tabGroup() {
  const engine::Transform* const parent = transform().parent();
  // Looks for a group only while group_ is null, so a tab moved to another parent keeps its group.
  if (!group_ && parent) SetTabGroup(&parent->object().GetOrAdd<UITabGroup>());
  return group_.get();
}
void UITab::SetTabGroup(UITabGroup* group) {
  if (group == group_.get()) return;
  group_ = group;
  if (group) group->AddTab(this);
}

void UITab::OnCreate() {
  looksSelected_ = selected_;
  // AddTab ignores a tab that is listed already, as it is when tabGroup has just found the group.
  if (UITabGroup* const group = tabGroup()) group->AddTab(this);  // the template may name one
}
void UITab::OnStart() {
  labels_.clear();
  RefreshLabelColor();
}

void UITab::SetSelected(bool selected) {
  // A lock prevents selecting, but not deselecting.
  if ((selected == selected_ && !repeatable) || (selected && IsLocked())) return;
  selected_ = selected;
  Refresh();
}

void UITab::Refresh() {
  // looksSelected_ is what the player sees, selected_ what is wanted. A locked tab that loses its
  // selection must still be redrawn, or two tabs would look selected.
  const bool leaves = looksSelected_ && !selected_;  // also one that was locked meanwhile
  if (!leaves && IsLocked()) return;
  looksSelected_ = selected_;
  ObjectCommon::SetObjActive(activeObj.get(), selected_);
  ObjectCommon::SetObjActive(rejectObj.get(), !selected_);
  ObjectCommon::SetObjActive(selectObj.get(), selected_);
  RefreshLabelColor();
  if (selected_ && tabGroup()) Tell();
}
void UITab::Tell() {
  const engine::Ptr<UITab> self = this;  // the group's listeners may close the panel
  if (UITabGroup* const group = tabGroup()) group->OnTabClick(this);
  if (self) onClick();
}

void UITab::OnClick() {
  if (isDisabled) return;
  if (IsLocked()) {
    OnGetFuncOpenHandler();  // it tells the player why the second time
    return;
  }
  if (!selected_) {
    selected_ = true;
    Refresh();
  } else if (repeatable) {
    Tell();
  }
}

void UITab::RefreshLabelColor() {
  // Uses group_ directly, since tabGroup could create a group just for colouring.
  if (!group_ || !group_->changeColor_) return;
  if (labels_.empty() && autoFindLabel) labels_ = GetAllUILabel();
  ChangeLabelColor(selected_, labels_);
}
void UITab::ChangeLabelColor(bool active, const Labels& labels) const {
  for (const auto& label : labels) {
    if (label && group_) label->SetColor(active ? group_->activeColor_ : group_->inactiveColor_);
  }
}
UITab::Labels UITab::GetAllUILabel() const {
  Labels labels;
  for (auto* const label : object().GetAllBelow<engine::UI::Label>(true)) {
    if (&label->object() != &object()) labels.emplace_back(label);
  }
  return labels;
}

void UITabGroup::AddTab(UITab* tab) {
  if (!tab || std::ranges::find(tabs_, engine::Ptr(tab)) != tabs_.end()) return;
  tab->index = static_cast<int>(tabs_.size());
  tabs_.emplace_back(tab);
}

void UITabGroup::OnTabClick(UITab* tab) {
  const auto tabs = tabs_;  // handlers may change them
  const engine::Ptr<UITab> clicked = tab;
  // The place comes from the copy, so listeners get the index from before any handler changed the
  // list.
  const auto listed = std::ranges::find(tabs, clicked);
  if (!tab) return;
  // The others first: whoever hears of it may choose another one.
  for (const engine::Ptr<UITab>& other : tabs) {
    if (other && other != clicked && other->selected_) Select(*other, false);
  }
  if (listed == tabs.end()) return;  // it has left the group
  // clicked becomes null if a handler destroyed the tab, so it is tested before tab is used again.
  if (clicked && !tab->selected_) Select(*tab, true);
  onClick(static_cast<int>(listed - tabs.begin()));
}
void UITabGroup::Select(UITab& tab, bool selected) {
  tab.selected_ = selected;
  tab.Refresh();
}

int UITabGroup::selectIndex() const {
  // Destroyed tabs are skipped but still counted: if the first is gone and the second selected,
  // the result is 1.
  const auto found = std::ranges::find_if(tabs_, [](const auto& tab) { return tab && tab->selected(); });
  return found == tabs_.end() ? -1 : static_cast<int>(found - tabs_.begin());
}

void UITabGroup::SetActiveTab(int tabIndex) {
  if (tabIndex < 0) return;
  const auto tabs = tabs_;
  const auto wanted = static_cast<std::size_t>(tabIndex);
  // A locked tab ends the call before the others are touched, so the present selection stays.
  if (wanted < tabs.size() && tabs[wanted] && tabs[wanted]->IsLocked()) return;
  // An index past the end selects nothing: with 3 tabs, 5 just deselects.
  for (std::size_t i = 0; i < tabs.size(); ++i) {
    if (i != wanted && tabs[i] && (tabs[i]->repeatable || tabs[i]->selected_)) Select(*tabs[i], false);
  }
  if (wanted < tabs.size() && tabs[wanted] && (tabs[wanted]->repeatable || !tabs[wanted]->selected_)) {
    Select(*tabs[wanted], true);
  }
}
void UITabGroup::ResetSelect() {
  const int selected = selectIndex();
  // Listeners hear nothing of this, because Refresh tells only of selected tabs.
  if (selected >= 0) Select(*tabs_[static_cast<std::size_t>(selected)], false);
}

void UITabGroup::OnStart() {
  const int selected = selectIndex();
  // Informs the group's listeners directly, without Refresh, so the tab's own onClick stays
  // silent.
  if (tellsAtStart_ && selected >= 0) onClick(selected);
}

}  // namespace Game::Common
