#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/delegate.h"
#include "engine/math.h"
#include "engine/ui/touch_handler.h"

namespace engine::UI {
class Label;
}

namespace Game::Common {

class UITabGroup;

/// One of a row of buttons of which one is selected. A script may lock it.
class UITab : public engine::Component, public engine::UI::TouchHandler {
 public:
  using GetFuncOpenState = std::function<bool()>;
  using ObjectPtr = engine::Ptr<engine::SceneObject>;
  using Labels = std::vector<engine::Ptr<engine::UI::Label>>;

  ObjectPtr selectObj, activeObj;  // seen while it is selected
  ObjectPtr rejectObj;             // seen while it is not
  bool repeatable = false;         // may be selected again
  bool isDisabled = false;         // hears no clicks
  bool autoFindLabel = true;       // the group colours all labels below it
  int index = -1;                  // in the group
  std::string eventGroupName, eventId;
  engine::Event<> onClick;                // it was selected
  GetFuncOpenState OnGetFuncOpenHandler;  // false: it is locked

  bool selected() const { return selected_; }
  void SetSelected(bool selected);
  /// Returns the group of its parent, and makes one when there is none.
  UITabGroup* tabGroup();
  void SetTabGroup(UITabGroup* group);
  /// Shows its state, and tells the group when it is selected.
  void Refresh();
  void RefreshLabelColor();
  /// Gives labels the group's colour for tabs that are selected, or for the others.
  void ChangeLabelColor(bool active, const Labels& labels) const;
  /// Returns all labels below it.
  Labels GetAllUILabel() const;

  void OnCreate() override;
  void OnStart() override;
  void OnClick() override;

  static void Fields(auto& self, auto&& field) {
    field("m_Selected", self.selected_);
    field("m_Repeatable", self.repeatable);
    field("m_SelectObj", self.selectObj);
    field("m_RejectObj", self.rejectObj);
    field("m_ActiveObj", self.activeObj);
    field("m_TabGroup", self.group_);
    field("m_autoFindLabel", self.autoFindLabel);
    field("m_isDisabled", self.isDisabled);
    field("m_labels", self.labels_);
    field("eventGroupName", self.eventGroupName);
    field("eventId", self.eventId);
    field("onClick", self.onClick);
  }

 private:
  friend class UITabGroup;

  bool IsLocked() const { return OnGetFuncOpenHandler && !OnGetFuncOpenHandler(); }
  void Tell();

  bool selected_ = false, looksSelected_ = false;
  engine::Ptr<UITabGroup> group_;
  Labels labels_;
};

/// Keeps one tab selected, and tells which.
class UITabGroup : public engine::Component {
 public:
  engine::Delegate<int> onClick;

  void AddTab(UITab* tab);
  void ClearAllTab() { tabs_.clear(); }
  const std::vector<engine::Ptr<UITab>>& tabs() const { return tabs_; }
  /// Makes it the only selected one.
  void OnTabClick(UITab* tab);
  /// -1 when none is.
  int selectIndex() const;
  int GetActiveTabIndex() const { return selectIndex(); }
  void SetActiveTab(int tabIndex);
  void ResetSelect();

  void OnStart() override;

  static void Fields(auto& self, auto&& field) {
    field("m_changeColor", self.changeColor_);
    field("m_activeColor", self.activeColor_);
    field("m_inactiveColor", self.inactiveColor_);
    field("m_AwakeDelegate", self.tellsAtStart_);
  }

 private:
  friend class UITab;

  static void Select(UITab& tab, bool selected);

  std::vector<engine::Ptr<UITab>> tabs_;  // in the order of their creation
  bool changeColor_ = false;              // of the tabs' labels
  engine::Color activeColor_{1, 1, 1, 1}, inactiveColor_{1, 1, 1, 1};
  bool tellsAtStart_ = true;  // which one the template selects
};

}  // namespace Game::Common
