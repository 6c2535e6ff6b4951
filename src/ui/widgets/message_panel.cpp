/*
 * Takes notices from the MsgPanelManager into one waiting list and plays them through reusable
 * copies of a template. Opening the panel, or one of three events while it is open, moves the
 * manager's streams into waiting_. OnUpdate then starts at most one notice per frame, as long as
 * the interval has passed and fewer than maxPlaying_ are running. Show counts a notice in
 * playing_, and the callback given to Play takes it off again.
 */
#include "ui/widgets/message_panel.h"

#include <algorithm>

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/objects/object_common.h"
#include "core/parse.h"
#include "engine/clock.h"
#include "engine/scene/scene.h"
#include "script/config/general_sheets.h"
#include "script/config/lua_data_manager.h"
#include "ui/widgets/msg_panel_manager.h"
#include "ui/widgets/ui_msg_item.h"

namespace Game::Common {

void CMessagePanel::OnPanelStart() {
  constexpr int kMostNotices = 7005;  // a ConfCommonParam id
  ObjectCommon::SetObjActive(gmMessageObject_.get(), false);
  ObjectCommon::SetObjActive(template_.get(), false);
  const auto row = script::FindRow<Config::ConfCommonParam>(kMostNotices);
  const auto most = row ? core::TryParseNumber<int>(row->param1()) : std::nullopt;
  // A missing row or an unreadable number leaves the default of 3.
  if (most) maxPlaying_ = *most;
}
void CMessagePanel::OnRegisterEvent() {
  ShowUserMessages.Hear<&CMessagePanel::SetShowUserMsgText>(this);
  ShowPlayerMessages.Hear<&CMessagePanel::SetShowPlayerMsgText>(this);
  ShowItemMessages.Hear<&CMessagePanel::SetShowItemMsg>(this);
}
void CMessagePanel::OnShow() {
  // Notices that came in before the panel was open raised no event for it, so all three streams
  // are fetched here.
  SetShowUserMsgText();
  SetShowPlayerMsgText();
  SetShowItemMsg();
}
void CMessagePanel::OnRemove() {
  playing_ = 0;
  waiting_.Clear();
}

void CMessagePanel::SetShowUserMsgText() {
  MsgPanelManager::GetInstance().AddMsgToList(waiting_);
}
void CMessagePanel::SetShowPlayerMsgText() {
  MsgPanelManager::GetInstance().AddPLYMsgToList(waiting_);
}
void CMessagePanel::SetShowItemMsg() {
  MsgPanelManager::GetInstance().AddItemToList(waiting_);
}

void CMessagePanel::OnUpdate() {
  // Items that were destroyed elsewhere leave null pointers, which must go before the loops here
  // and in FindFree and MakeRoom use them.
  std::erase_if(items_, [](const auto& item) { return !item; });
  for (const auto& item : items_) {
    if (item->isUsed()) item->CountDown();
  }
  const bool isTooSoon = engine::Clock::realTime() - lastPlayTime_ < kInterval;
  if (waiting_.IsEmpty() || isTooSoon || playing_ >= maxPlaying_) return;
  UIMsgItem* const item = FindFree();
  if (!item) {
    GameDebugLog::LogError("UIMsgItem not found.");
    return waiting_.Clear();  // another copy of the template would lack it as well
  }
  // The list was found not empty above, so Pop has a value. It comes after FindFree so that no
  // notice is taken out without an item to show it.
  Show(*item, *waiting_.Pop());
  lastPlayTime_ = engine::Clock::realTime();
}

UIMsgItem* CMessagePanel::FindFree() {
  const auto free = std::ranges::find_if(items_, [](const auto& item) { return !item->isUsed(); });
  if (free != items_.end()) return free->get();
  if (!template_ || !userItemRoot_) return nullptr;
  engine::SceneObject& copy = engine::Scene::Clone(*template_, userItemRoot_.get());
  copy.SetActive(true);
  copy.transform().localPosition = {};
  copy.transform().localRotation = {};
  copy.transform().localScale = engine::kOne;
  copy.SetLayerOfAll(userItemRoot_->layer);
  auto* const item = copy.GetBelow<UIMsgItem>(true);
  if (item) {
    items_.emplace_back(item);
  } else {
    // A copy without a UIMsgItem is of no use and would otherwise stay in the scene.
    copy.Destroy();
  }
  return item;
}

void CMessagePanel::Show(UIMsgItem& item, const MsgInfo& info) {
  if (!info.item.iconData.isNil()) {
    item.SetItem(info.item);
  } else {
    const std::string text = info.GetMessageContent();
    if (info.showMode != EMsgShowMode::StayCenter) {
      item.SetText(text);
    } else if (MakeRoom(text)) {
      item.SetText2(text);
    } else {
      // The same text is already in the middle and stays longer, so nothing new is counted and the
      // item found remains free.
      return;
    }
  }
  ++playing_;
  item.Play([self = engine::Ptr(this)] {
    // The panel may be gone when the notice ends, hence the check of self. OnRemove sets the count
    // to 0 while notices may still run, so a late callback must not take it below that.
    if (self && self->playing_ > 0) --self->playing_;
  });
}

bool CMessagePanel::MakeRoom(const std::string& text) {
  for (const auto& item : items_) {
    if (!item->isUsed() || item->showMode() != EMsgShowMode::StayCenter) continue;
    if (item->Shows(text)) {
      item->AddStayTime();
      return false;
    }
    item->Clear();
    // The cleared notice gives up its place here, because Show counts the new one next.
    playing_ = std::max(playing_ - 1, 0);
  }
  return true;
}

}  // namespace Game::Common
