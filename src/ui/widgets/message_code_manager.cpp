/*
 * Looks up a message code in its sheet and spreads the result over sound, effect and one or more
 * text channels. ShowMessage fills the parameters into the row's text and hands it to Route, which
 * picks the chat scripts or the message panel; further channels listed in the row follow in the
 * same way. Custom texts go straight to Route, and items straight to the panel manager, so neither
 * needs a sheet row. When the language is cleared, the sheet is dropped so that later lookups load
 * it afresh.
 */
#include "ui/widgets/message_code_manager.h"

#include "common/events/notices.h"
#include "common/settings/layer_define.h"
#include "render/effects/particle_manager.h"
#include "render/sound/sound_manager.h"
#include "script/config/language_sheets.h"
#include "script/config/lua_data_manager.h"
#include "script/host/call.h"
#include "ui/widgets/msg_panel_manager.h"

namespace Game::Common {
namespace {

using ToChannel = MessageCodeManager::EMessageCodeChannel;

/// A placeholder without a parameter stays.
std::string Fill(std::string text, const MessageCodeManager::Parameters& parameters) {
  // Backwards: a player may be called "{1}", and what is filled in is not looked at again.
  for (std::size_t at = text.rfind('{'); at != text.npos; at = at > 0 ? text.rfind('{', at - 1) : text.npos) {
    // With the parameters "{1}" and "Bob", "{0} beat {1}" first becomes "{0} beat Bob" and then
    // "{1} beat Bob"; the search has passed the end by then.
    for (std::size_t i = 0; i < parameters.size(); ++i) {
      const std::string placeholder = "{" + std::to_string(i) + "}";
      // The closing brace is compared too, so {1} does not match the beginning of {10}.
      if (text.compare(at, placeholder.size(), placeholder) != 0) continue;
      text.replace(at, placeholder.size(), parameters[i].GetMessageCodePram());
      break;
    }
  }
  return text;
}

}  // namespace

void MessageCodeManager::Init() {
  ForgetTexts.Hear<&MessageCodeManager::OnCleanLanguage>(this);
}
/// The next code reads the texts of the new language.
void MessageCodeManager::OnCleanLanguage() {
  script::LuaDataManager::GetInstance().DisposeEntitySheet<Config::ConfMessageCode>();
}

void MessageCodeManager::ShowMessage(int code, const Parameters& parameters) {
  if (!m_Enable) return;
  const auto row = script::FindRow<Config::ConfMessageCode>(code);
  // The empty text makes Route show the number.
  if (!row) return Route(ToChannel::Mcc_UserMsg, "", code, EMsgShowMode::FloatUp);
  // Sound and effect belong to the code and start once, however many channels its text goes to.
  PlayerAudio(row->audio());
  PlayFx(row->fx());
  const std::string text = Fill(row->value(), parameters);
  const auto showMode = static_cast<EMsgShowMode>(row->show_mode());
  Route(static_cast<ToChannel>(row->channel()), text, code, showMode);
  for (const auto& other : row->pos()) {
    if (!other) continue;
    const auto channel = static_cast<ToChannel>(other->channel());
    if (other->value().empty()) {
      Route(channel, text, code, showMode);
    } else {  // a text of its own floats up when it has parameters
      // With parameters, a row in StayCenter mode keeps that mode for its main text, while this
      // one uses FloatUp.
      Route(channel, Fill(other->value(), parameters), code, parameters.empty() ? showMode : EMsgShowMode::FloatUp);
    }
  }
}
void MessageCodeManager::ShowMessage(const std::string& text, core::Value iconData, std::optional<int> number) {
  MsgPanelManager::GetInstance().ShowItemMsgPanel(TMsgType::MsgItem, {text, std::move(iconData), number});
}
void MessageCodeManager::ShowCustomMessage(EMessageCodeChannel channel, const std::string& text) {
  Route(channel, text, 0, EMsgShowMode::FloatUp);
}

void MessageCodeManager::Route(EMessageCodeChannel channel, const std::string& text, int code, EMsgShowMode showMode) {
  const std::string shown = text.empty() ? std::to_string(code) : text;
  // This range relies on the order of the enum: World is 5 and System is 10, so the chat channels
  // must stay together between them. Channels that match no branch, such as Mcc_Gm or an unlisted
  // number from the sheet, show nothing.
  if (channel >= ToChannel::Mcc_World && channel <= ToChannel::Mcc_System) {
    ChatChannelNotify(channel, shown);
  } else if (channel == ToChannel::Mcc_UserMsg) {
    MsgPanelManager::GetInstance().ShowMsgPanel(TMsgType::MsgString, shown, showMode);
  } else if (channel == ToChannel::Mcc_PlayerMsg) {
    MsgPanelManager::GetInstance().ShowPLYMsgPanel(TMsgType::MsgString, shown);
  }
}

void MessageCodeManager::ChatChannelNotify(EMessageCodeChannel channel, const std::string& text) {
  script::Call<>("GameDataMgr.ChatMgr:MessageCodeNotify", channel, text);
}
void MessageCodeManager::ChatChannelNotNotify(EMessageCodeChannel channel, const std::string& text) {
  script::Call<>("GameDataMgr.ChatMgr:MessageCodeNotNotify", channel, text);
}

void MessageCodeManager::PlayerAudio(const std::string& name) {
  if (!name.empty()) Sound::SoundManager::GetInstance().PlaySound(name, 0);
}
void MessageCodeManager::PlayFx(const std::string& name) {
  if (!name.empty())
    ParticleManager::GetInstance().GetParticleInstance(name, EParticleType::User, LayerDefine::UILayer);
}

}  // namespace Game::Common
