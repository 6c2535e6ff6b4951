/*
 * Looks up a text by number in the ConfText data and returns an empty one when the data or the row
 * is missing. The second overload builds on the first and fills in values last.
 */
#include "ui/widgets/lang_manager.h"

#include "common/log/game_debug_log.h"
#include "common/settings/player_prefs_ex.h"
#include "core/format_text.h"
#include "platform/channel.h"
#include "script/config/lua_data_manager.h"

namespace Game::Common {
namespace {

void ReplaceAll(std::string& text, std::string_view from, std::string_view to) {
  // The search goes on behind the inserted text, so a replacement that contains the searched words
  // cannot loop for ever.
  for (std::size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
}

}  // namespace

std::string LangManager::GetLangValue(int key) const {
  script::DataHandle texts;
  engine::Guard("reading the texts",
                [&] { texts = script::LuaDataManager::GetInstance().LoadLuaData("GameConfig/Data/ConfText"); });
  if (!texts) return {};
  const auto row = texts->GetValue<script::LuaDataInfo>(key);
  if (!row) {
    GameDebugLog::LogError("ConfText not exist." + std::to_string(key));
    return {};
  }
  std::string text = row->GetValue<std::string>("text");
  if (text.empty()) GameDebugLog::Log("GetLangValue " + std::to_string(key) + " is null.");
  if (Channel::IsGooglePC() && PlayerPrefsEx::language() == "en") {  // players have a mouse
    // The space keeps words such as "Tapestry" whole, but also leaves "Tap!" as it is.
    ReplaceAll(text, "Tap ", "Click ");
    ReplaceAll(text, "tap ", "click ");
  }
  return text;
}
std::string LangManager::GetLangValue(int key, std::span<const core::Value> replaces) const {
  // Values go in after the wording was adapted, so a name with "Tap " in it stays unchanged.
  return core::FormatText(GetLangValue(key), replaces);
}

}  // namespace Game::Common
