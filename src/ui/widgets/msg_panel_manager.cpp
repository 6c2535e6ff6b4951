/*
 * Holds notices in three separate streams until the message panel fetches them. Each Show method
 * adds to its stream and then calls TellPanel, which notifies a visible panel or opens a hidden
 * one; Move empties a stream into the panel's own list.
 */
#include "ui/widgets/msg_panel_manager.h"

#include "common/events/notices.h"
#include "core/parse.h"
#include "script/config/language_sheets.h"
#include "script/config/lua_data_manager.h"
#include "ui/game_ui_manager.h"

namespace Game::Common {
namespace {

/// A panel that opens asks for everything itself.
void TellPanel(const Notice<>& request) {
  constexpr const char* kPanel = "message_panel";
  if (GameUIManager::GetInstance().IsPanelVisible(kPanel)) {
    request.Push();
  } else {
    GameUIManager::GetInstance().ShowPanel(kPanel, true);
  }
}

}  // namespace

std::string MsgInfo::GetMessageContent() const {
  if (type == TMsgType::MsgString) return message;
  const auto row =
      type == TMsgType::MsgID ? script::FindRow<Config::ConfMessageCode>(static_cast<int>(msgId)) : nullptr;
  return row ? row->value() : std::string();
}

void MsgPanelManager::ShowMsgPanel(TMsgType type, const std::string& text, EMsgShowMode showMode) {
  // The notice must be in the stream before the panel is told, since the panel fetches when it
  // hears the request.
  messages_.push_back({type, text, 0, {}, showMode});
  TellPanel(ShowUserMessages);
}
void MsgPanelManager::ShowPLYMsgPanel(TMsgType type, const std::string& text) {
  playerMessages_.push_back({type, text, 0, {}, EMsgShowMode::FloatUp});
  TellPanel(ShowPlayerMessages);
}
void MsgPanelManager::ShowItemMsgPanel(TMsgType type, ItemMsg itemMsg) {
  if (type != TMsgType::MsgItem) return;
  items_.push_back({type, "", 0, std::move(itemMsg), EMsgShowMode::FloatUp});
  TellPanel(ShowItemMessages);
}

bool MsgPanelManager::Move(Stream& from, MsgInfoList& to) {
  if (from.empty()) return false;
  for (MsgInfo& info : std::exchange(from, {})) {
    if (info.type == TMsgType::MsgID) {
      // A code travels as text: "1203" becomes the msgId 1203, while a text that is no number is
      // dropped. The result is true even if all were dropped.
      const auto code = core::TryParseNumber<std::uint32_t>(info.message);
      if (!code) continue;
      info.msgId = *code;
    }
    to.Add(std::move(info));
  }
  return true;
}

}  // namespace Game::Common
