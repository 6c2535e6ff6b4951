#include "engine/ui/button.h"
#include "engine/ui/event_listener.h"
#include "engine/ui/input_field.h"
#include "engine/ui/lumo_ex_tools.h"
#include "engine/ui/play_tween.h"
#include "engine/ui/popup_list.h"
#include "engine/ui/scroll_bar.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/spring.h"
#include "engine/ui/table.h"
#include "engine/ui/toggle.h"
#include "engine/ui/touch_camera.h"
#include "engine/ui/ui_anim_progress_bar.h"
#include "engine/ui/ui_center_on_child.h"
#include "engine/ui/ui_long_press_trigger.h"
#include "script/host/binding.h"

namespace script {
namespace {

using namespace engine::UI;
using engine::Component;

void ExposeTouches(lua_State* lua) {
  Class<EventListener, Component>(lua, "Engine.UI.EventListener")
      .Methods<&EventListener::Get>()
      .Event<&EventListener::onClick>("onClick")
      .Event<&EventListener::onDoubleClick>("onDoubleClick")
      .Event<&EventListener::onLongPress>("onLongPress")
      .Event<&EventListener::onDragStart>("onDragStart")
      .Event<&EventListener::onDragEnd>("onDragEnd")
      .Event<&EventListener::onHover>("onHover")
      .Event<&EventListener::onPress>("onPress")
      .Event<&EventListener::onSelect>("onSelect")
      .Event<&EventListener::onDrag>("onDrag")
      .Event<&EventListener::onDrop>("onDrop")
      .Event<&EventListener::onScroll>("onScroll");
  Class<TouchCamera, Component>(lua, "Engine.UI.TouchCamera")
      .Properties<&TouchCamera::hovered, &TouchCamera::selected>()
      .Fields<&TouchCamera::lastTouchPosition, &TouchCamera::lastWorldPosition>();
  Class<UILongPressTrigger, Component>(lua, "UILongPressTrigger")
      .Fields<&UILongPressTrigger::interval, &UILongPressTrigger::longPressDelay, &UILongPressTrigger::triggerTime,
              &UILongPressTrigger::withScrollView>()
      .Event<&UILongPressTrigger::onLongPress>("onLongPress")
      .Event<&UILongPressTrigger::onLongPressFinished>("onLongPressFinished");
}

void ExposeLists(lua_State* lua) {
  Enumeration<ScrollView::Movement>(lua, "Engine.UI.ScrollView.Movement");
  Class<ScrollView, Component>(lua, "Engine.UI.ScrollView")
      .Fields<&ScrollView::movement, &ScrollView::restrictWithinPanel, &ScrollView::currentAngle>()
      .Event<&ScrollView::onDragStarted>("onDragStarted")
      .Event<&ScrollView::onDragFinished>("onDragFinished")
      .Event<&ScrollView::onStoppedMoving>("onStoppedMoving")
      .Methods<&ScrollView::InvalidateBounds, &ScrollView::RestrictWithinBounds, &ScrollView::DisableSpring,
               &ScrollView::UpdateScrollbars, &ScrollView::SetDragAmount, &ScrollView::ResetPosition,
               &ScrollView::MoveRelative, &ScrollView::MoveToAbsoluteAngle>();
  Class<DragScrollView, Component>(lua, "Engine.UI.DragScrollView").Fields<&DragScrollView::scrollView>();
  Class<SpringPanel, Component>(lua, "Engine.UI.SpringPanel")
      .Fields<&SpringPanel::target, &SpringPanel::strength>()
      .Event<&SpringPanel::onFinished>("onFinished")
      .Methods<&SpringPanel::Begin, &SpringPanel::Stop>();
  Class<UIRepositionable, Component>(lua, "UIRepositionable")
      .Fields<&UIRepositionable::repositionExecuteOrder>()
      .Properties<&UIRepositionable::repositionableQueue>()
      .Property<[](UIRepositionable&) { return false; }, &UIRepositionable::SetRepositionNow>("repositionNow")
      .Methods<&UIRepositionable::Reposition, &UIRepositionable::IsFinished>();
  Class<Grid, UIRepositionable>(lua, "Engine.UI.Grid")
      .Fields<&Grid::maxPerLine, &Grid::cellWidth, &Grid::cellHeight, &Grid::hideInactive>()
      .Methods<&Grid::GetChildList, &Grid::GetChild, &Grid::GetIndex, &Grid::AddChild, &Grid::RemoveChild>();
  Class<Table, UIRepositionable>(lua, "Engine.UI.Table").Fields<&Table::columns, &Table::padding>();
  Class<UICenterOnChild, Component>(lua, "Engine.UI.UICenterOnChild")
      .Properties<&UICenterOnChild::centeredObject>()
      .Methods<&UICenterOnChild::Recenter>()
      .Method<Overload<void(engine::Transform*)>(&UICenterOnChild::CenterOn)>("CenterOn");
}

void ExposeBars(lua_State* lua) {
  Enumeration<ProgressBar::FillDirection>(lua, "Engine.UI.ProgressBar.FillDirection");
  Class<ProgressBar, Component>(lua, "Engine.UI.ProgressBar")
      .Property<&ProgressBar::value, &ProgressBar::SetValue>("value")
      .Property<&ProgressBar::alpha, &ProgressBar::SetAlpha>("alpha")
      .Fields<&ProgressBar::numberOfSteps, &ProgressBar::speed>()
      .Event<&ProgressBar::onChange>("onChange")
      .Event<&ProgressBar::onDragFinished>("onDragFinished")
      .Methods<&ProgressBar::Reset>();
  Class<Slider, ProgressBar>(lua, "Engine.UI.Slider");
  Class<ScrollBar, Slider>(lua, "Engine.UI.ScrollBar").Property<&ScrollBar::barSize, &ScrollBar::SetBarSize>("barSize");
  Class<UIAnimProgressBar, ProgressBar>(lua, "Engine.UI.UIAnimProgressBar")
      .Fields<&UIAnimProgressBar::IsAnim>()
      .Property<&UIAnimProgressBar::TotleValue, &UIAnimProgressBar::SetTotleValue>("TotleValue");
}

}  // namespace

void ExposeControls(lua_State* lua) {
  ExposeTouches(lua);
  ExposeLists(lua);
  ExposeBars(lua);
  Class<Button, Component>(lua, "Engine.UI.Button")
      .Event<&Button::onClick>("onClick")
      .Event<&Button::onPress>("onPress")
      .Property<&Button::isEnabled, &Button::SetIsEnabled>("isEnabled")
      .Fields<&Button::clickIsScale, &Button::audioType>();
  Class<Toggle, Component>(lua, "Engine.UI.Toggle")
      .Fields<&Toggle::group, &Toggle::optionCanBeNone>()
      .Property<&Toggle::value, &Toggle::SetValue>("value")
      .Event<&Toggle::onChange>("onChange")
      .Methods<&Toggle::GetActiveToggle>();
  Class<InputField, Component>(lua, "Engine.UI.InputField")
      .Property<&InputField::value, &InputField::SetValue>("value")
      .Property<&InputField::isSelected, &InputField::SetIsSelected>("isSelected")
      .Fields<&InputField::characterLimit, &InputField::defaultText>()
      .Event<&InputField::onSubmit>("onSubmit")
      .Event<&InputField::onChange>("onChange");
  Class<PopupList, Component>(lua, "Engine.UI.PopupList")
      .Property<&PopupList::value, &PopupList::SetValue>("value")
      .Fields<&PopupList::items>()
      .Event<&PopupList::onChange>("onChange");
  Class<PlayTween, Component>(lua, "Engine.UI.PlayTween")
      .Event<&PlayTween::onFinished>("onFinished")
      .Methods<&PlayTween::Play, &PlayTween::ResetPlayed>();
  Class<UIButtonToggle, Component>(lua, "UIButtonToggle")
      .Property<&UIButtonToggle::value, &UIButtonToggle::SetValue>("value")
      .Fields<&UIButtonToggle::activeObjects, &UIButtonToggle::inActiveObjects>();
  Class<NodeObjectContainer, Component>(lua, "NodeObjectContainer")
      .Fields<&NodeObjectContainer::nodeObjects>()
      .Properties<&NodeObjectContainer::count>()
      .Methods<&NodeObjectContainer::GetNodeObject>();
}

}  // namespace script
