/*
 * Passes the hooks of a panel on to functions of the Lua behaviour on its object. OnPanelStart
 * finds or adds that behaviour and looks the functions up once, so it has to run before the other
 * hooks can reach the script. OnRemove lets the references go.
 */
#include "ui/lua_ui_panel.h"

#include "script/behaviour/lua_behaviour.h"

namespace Game::Common {

void LuaUIPanel::OnPanelStart() {
  // Must keep the order of Hook, whose values index both arrays: kNames[2] is "OnClose" and
  // OnCloseFunc is 2.
  static constexpr const char* kNames[] = {"OnStart",      "OnShow",     "OnClose",  "OnRegisterEvent",
                                           "OnCloseClick", "OnRollBack", "OnRefresh"};
  behaviour_ = &object().GetOrAdd<script::LuaBehaviour>();
  for (int i = 0; i < kHooks; ++i) functions_[i] = behaviour_->FindFunction(kNames[i]);
  Call(OnStartFunc, false);
}

void LuaUIPanel::Call(Hook hook, bool withParams) {
  if (!behaviour_ || !functions_[hook].state()) return;
  if (withParams && panelParams) {
    behaviour_->CallFunction(functions_[hook], panelParams);
  } else {
    behaviour_->CallFunction(functions_[hook]);
  }
}
void LuaUIPanel::OnShow() {
  if (behaviour_ && functions_[OnShowFunc].state()) {
    behaviour_->CallFunctionWithParams(functions_[OnShowFunc], panelParams ? panelParams->m_Args : core::List());
  }
  isBackFromStack = false;
}
void LuaUIPanel::OnCloseClick() {
  UIPanelBase::OnCloseClick();
  Call(OnCloseClickFunc, false);
}
void LuaUIPanel::OnRemove() {
  for (script::Reference& function : functions_) function = {};
}

}  // namespace Game::Common
