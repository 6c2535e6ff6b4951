/*
 * Draws one buff as an icon with its count and a slider for the time that has passed. OnInitItem
 * binds the item to a buff, and later updates read that same buff again for as long as buffInfo_
 * is set.
 */
#include "entity/buff/c_buff_icon_item.h"

#include "common/events/client_event_manager.h"
#include "engine/clock.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "entity/buff/buff_info.h"
#include "script/config/buff_sheets.h"
#include "script/config/lua_data_manager.h"
#include "ui/widgets/ui_render_texture_atlas_icon.h"

void CBuffIconItem::OnInitItem(const BuffInfo& buffInfo, int performId) {
  buffInfo_ = &buffInfo;
  performId_ = performId;
  const auto perform = script::FindRow<Game::Config::ConfBuffPerform>(performId);
  if (cdSlider_) {
    cdSlider_->SetValue(0);
    cdSlider_->object().SetActive(perform && perform->show_cooldown() > 0);
  }
  if (perform && icon_) icon_->SetIcon(perform->icon());
  SetBuffCount(buffInfo.count);
}

void CBuffIconItem::SetBuffCount(int count) {
  lastBuffCount_ = count;
  if (buffCount_) buffCount_->SetText(count < 2 ? std::string() : std::to_string(count));
}

void CBuffIconItem::OnUpdate() {
  if (!buffInfo_) return;
  if (!buffInfo_->isForever() && cdSlider_) {
    const double left = buffInfo_->endTime() - engine::Clock::time();
    const bool isOver = left < 0 || buffInfo_->leftTime <= 0;
    // Runs from 0 to 1: with leftTime 10 and 4 seconds left it is 1 - 0.4 = 0.6. The cap keeps it
    // from falling below 0, and a leftTime of 0 is caught above, before it would divide.
    cdSlider_->SetValue(isOver ? 1 : 1 - std::min(static_cast<float>(left) / buffInfo_->leftTime, 1.0f));
  }
  if (buffInfo_->count != lastBuffCount_) SetBuffCount(buffInfo_->count);
}

void CBuffIconItem::OnClick() {
  if (!buffInfo_) return;
  Game::Common::ClientEventManager::GetInstance().PushEvent(
      Game::Common::GEOnClickBuffItem, {buffInfo_->templateId(), core::ToValue(transform().position())});
}
