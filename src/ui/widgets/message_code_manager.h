#pragma once

#include <optional>
#include <string>
#include <vector>

#include "common/log/singleton.h"
#include "core/value.h"
#include "ui/widgets/msg_info.h"

namespace Game::Common {

/// Turns message codes, the ids of ConfMessageCode, into what the player sees and hears: a sound, an effect, a notice
/// on the message panel or a line in the chat. Main thread only.
class MessageCodeManager : public Singleton<MessageCodeManager> {
 public:
  enum class EMessageCodeChannel : int {
    Mcc_Default,
    Mcc_Gm,
    Mcc_WinTip,
    Mcc_PlayerMsg,  // notices that only concern the player
    Mcc_UserMsg,    // all other notices
    Mcc_World,      // from here on to Mcc_System: lines in the chat
    Mcc_Near,
    Mcc_Team,
    Mcc_Clan,
    Mcc_Camp,
    Mcc_System,
    Mcc_Horm
  };
  enum class EMessageCodePramType : int { EMCPT_None, EMCPT_Text, EMCPT_ItemID };

  /// What takes the place of {0}, {1} and so on.
  struct MessageCodePramData {
    EMessageCodePramType m_Type = EMessageCodePramType::EMCPT_None;
    std::string m_Pram;

    /// Empty for anything but a text.
    std::string GetMessageCodePram() const { return m_Type == EMessageCodePramType::EMCPT_Text ? m_Pram : ""; }
    static void Fields(auto& self, auto&& field) {
      field("m_Type", self.m_Type);
      field("m_Pram", self.m_Pram);
    }
  };
  using Parameters = std::vector<MessageCodePramData>;

  bool m_Enable = true;  // for codes; free texts and items are always shown

  /// Shows the text of a code. An unknown one shows its number.
  void ShowMessage(int code, const Parameters& parameters = {});
  /// Shows an item that the player got, or only its picture and the text.
  void ShowMessage(const std::string& text, core::Value iconData, std::optional<int> number);
  void ShowCustomMessage(EMessageCodeChannel channel, const std::string& text);
  /// Hands a line to the scripts' chat, which tells the player, or does not.
  void ChatChannelNotify(EMessageCodeChannel channel, const std::string& text);
  void ChatChannelNotNotify(EMessageCodeChannel channel, const std::string& text);

  void PlayerAudio(const std::string& name);
  void PlayFx(const std::string& name);

 protected:
  void Init() override;

 private:
  void OnCleanLanguage();
  void Route(EMessageCodeChannel channel, const std::string& text, int code, EMsgShowMode showMode);
};

}  // namespace Game::Common
