/*
 * Passes the clicks of a button on to a script: OnCreate sets up the script behaviour on the
 * button's object, and OnClick calls the script function of the same name.
 */
#include "ui/ui_help_widget.h"

#include "engine/add_once.h"
#include "engine/ui/button.h"
#include "script/behaviour/lua_behaviour.h"

namespace Game::Common {

void UIHelpWidget::OnCreate() {
  auto* const button = object().Get<engine::UI::Button>();
  // Leaves behaviour_ null and the click unconnected.
  if (!button) return engine::Log::Error("UIHelpWidget not have UIButton component,name:" + object().name);
  behaviour_ = &object().GetOrAdd<script::LuaBehaviour>();
  behaviour_->luaVals = {{"m_data", &object(), this, 1}};
  behaviour_->luaBehavs.clear();
  behaviour_->DelayInitLua("GameLogic/Item/UIHelpWidget", "UIHelpWidget");
  engine::AddOnce(button->onClick, engine::Bind<&UIHelpWidget::OnClick>(this));
}
void UIHelpWidget::OnClick() {
  if (behaviour_) behaviour_->CallFunction("OnClick");
}

}  // namespace Game::Common
