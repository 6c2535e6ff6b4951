/*
 * Registers the parts that panels are built from with Lua: item controls, follow targets, help
 * widgets, toggles and tabs. ExposePanelParts is the way in and runs both groups, each of which
 * ties C++ classes to the names scripts use.
 */
#include "common/objects/object_common.h"
#include "engine/graphics/camera.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "script/host/binding.h"
#include "ui/lua_ui_toggle.h"
#include "ui/ui_follow_target.h"
#include "ui/ui_help_widget.h"
#include "ui/ui_item_control.h"
#include "ui/ui_tab.h"
#include "ui/widgets/ui_render_texture_atlas_icon.h"

namespace script {
namespace {

using namespace Game::Common;
using engine::Component;

void ExposeItems(lua_State* lua) {
  using I = UIItemControl;
  Enumeration<ETabShowType>(lua, "Game.Common.ETabShowType");
  // IsNull takes the pointer itself and not a reference to the control, so a script can ask it
  // about a control that no longer exists and get true.
  Class<I, Component>(lua, "Game.Common.UIItemControl")
      .Methods<&I::SetItem, &I::PlayClaimAction, &I::StopClaimAction>()
      .Method<[](engine::Ptr<I> control) { return !control; }>("IsNull")
      .Properties<&I::ClaimTarget>()
      .Fields<&I::syncUserMoney, &I::showItemCostAndBag, &I::showType, &I::itemType, &I::label, &I::addButton,
              &I::atlasIcon, &I::itemNum, &I::isClickShowItemTips, &I::isShowBatchUseBtn>();
  Class<UIFollowTarget, Component>(lua, "Game.Common.UIFollowTarget").Methods<&UIFollowTarget::SetFollowTarget>();
  Class<UIHelpWidget, Component>(lua, "Game.Common.UIHelpWidget").Fields<&UIHelpWidget::helpId>();
  // Names the engine's toggle as its base, where the classes above name Component.
  Class<LuaUIToggle, engine::UI::Toggle>(lua, "Game.Common.LuaUIToggle").Methods<&LuaUIToggle::luaOnChange>();
}

void ExposeTabs(lua_State* lua) {
  Class<UITabGroup, Component>(lua, "Game.Common.UITabGroup")
      .Fields<&UITabGroup::onClick>()
      .Properties<&UITabGroup::selectIndex, &UITabGroup::tabs>()
      .Methods<&UITabGroup::AddTab, &UITabGroup::OnTabClick, &UITabGroup::GetActiveTabIndex, &UITabGroup::SetActiveTab,
               &UITabGroup::ResetSelect, &UITabGroup::ClearAllTab>();
  // Assigning `selected` or `tabGroup` from a script runs the setter, so its side effects happen
  // as they do in C++. `onClick` is bound as an event here, but as a plain field on the group.
  Class<UITab, Component>(lua, "Game.Common.UITab")
      .Fields<&UITab::selectObj, &UITab::rejectObj, &UITab::activeObj, &UITab::repeatable, &UITab::isDisabled,
              &UITab::autoFindLabel, &UITab::index, &UITab::eventGroupName, &UITab::eventId,
              &UITab::OnGetFuncOpenHandler>()
      .Event<&UITab::onClick>("onClick")
      .Property<&UITab::selected, &UITab::SetSelected>("selected")
      .Property<&UITab::tabGroup, &UITab::SetTabGroup>("tabGroup")
      .Methods<&UITab::Refresh, &UITab::OnClick, &UITab::RefreshLabelColor>();
  // Scripts cannot supply a template argument, so each component type they may look for gets a
  // method name of its own.
  Class<ObjectCommon>(lua, "ObjectCommon")
      .Method<&ObjectCommon::GetChildComponent<UITab>>("GetChildUITab")
      .Method<&ObjectCommon::GetChildComponent<UIRenderTextureAtlasIcon>>("GetRenderTextureAtlasIcon");
}

}  // namespace

void ExposePanelParts(lua_State* lua) {
  ExposeItems(lua);
  ExposeTabs(lua);
}

}  // namespace script
