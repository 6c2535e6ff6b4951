/*
 * Forwards a list item's calls to functions found in the Lua behaviour beside it. DelayInitLua
 * looks them up; an init or selection that came too early has left a flag, and is made up for
 * there. The tween variant shrinks the item to nothing when it is to fade in, and OnUpdate fills
 * and shows it once its time has come.
 */
#include "ui/lists/lua_ui_list_item.h"

#include "engine/clock.h"
#include "ui/lists/ui_list_view.h"

using engine::Clock;

void LuaUIListItem::OnCreate() {
  behaviour_ = object().Get<script::LuaBehaviour>();
}
void LuaUIListItem::OnStart() {
  if (behaviour_ && behaviour_->isInited()) DelayInitLua();
}

void LuaUIListItem::DelayInitLua(const std::string& scriptShortPath, const std::string& scriptName) {
  if (!behaviour_) behaviour_ = object().Get<script::LuaBehaviour>();
  if (!behaviour_) return;
  behaviour_->scriptShortPath = scriptShortPath;
  behaviour_->scriptName = scriptName;
  DelayInitLua();
}
void LuaUIListItem::DelayInitLua() {
  if (!behaviour_) return;
  behaviour_->DelayInitLua();
  onInitItem_ = behaviour_->FindFunction("OnInitItem");
  clear_ = behaviour_->FindFunction("Clear");
  setSelect_ = behaviour_->FindFunction("SetSelect");
  // If the function is still not found, this call merely sets the flag again.
  if (initWaits_) OnInitItem();
  // Worked out from the present mSelectIndex, not from the state that was asked for earlier.
  if (selectionWaits_) SetSelect(index() == mSelectIndex);
}

void LuaUIListItem::OnInitItem() {
  if (onInitItem_.id() == -1) {
    initWaits_ = true;
  } else if (behaviour_) {
    behaviour_->CallFunction(onInitItem_, index(), data());
  }
}
void LuaUIListItem::Clear() {
  // Unlike the other two, a Clear that comes too early is dropped.
  if (clear_.id() != -1 && behaviour_) behaviour_->CallFunction(clear_);
}
void LuaUIListItem::SetSelect(bool state) {
  if (setSelect_.id() == -1) {
    selectionWaits_ = true;
  } else if (behaviour_) {
    behaviour_->CallFunction(setSelect_, state);
  }
}

// --- Fading in ----------------------------------------------------------------------------------------------

void LuaUIListItemTween::OnCreate() {
  LuaUIListItem::OnCreate();
  if (!playTween) playTween = object().Get<engine::UI::PlayTween>();
  tweens_ = ItemTweens(object());
  originalScale_ = transform().localScale;
}

void LuaUIListItemTween::OnInitItem(bool fadeIn, float delayTime) {
  if (!fadeIn) return OnInitItem();
  fadesIn_ = mChanged = true;
  changeTime_ = Clock::preciseTime() + delayTime;
  transform().localScale = {};
}
void LuaUIListItemTween::OnInitItem() {
  // The scale returns before the script runs, so the script sees the item at full size.
  transform().localScale = originalScale_;
  LuaUIListItem::OnInitItem();
}
void LuaUIListItemTween::OnUpdate() {
  if (!mChanged || Clock::preciseTime() < changeTime_) return;
  OnInitItem();
  PlayFadeIn();
  mChanged = false;
}
void LuaUIListItemTween::PlayFadeIn() {
  // The exchange uses up the request: a change without a new one goes straight to the end values.
  if (std::exchange(fadesIn_, false)) {
    tweens_.ShowBeginning();
    if (playTween) playTween->Play(true);
  } else {
    tweens_.ShowEnd();
  }
  // The list is told as the tweens start, not when they end.
  if (mListView) mListView->OnFadeInFinished(index());
}
