#pragma once

#include <string>
#include <vector>

#include "common/log/singleton.h"
#include "ui/widgets/msg_info.h"

namespace Game::Common {

/// Keeps notices until the message panel takes them, and opens it when it is closed.
class MsgPanelManager : public Singleton<MsgPanelManager> {
 public:
  void ShowMsgPanel(TMsgType type, const std::string& text, EMsgShowMode showMode = EMsgShowMode::FloatUp);
  /// Shows a notice that only concerns the player.
  void ShowPLYMsgPanel(TMsgType type, const std::string& text);
  void ShowItemMsgPanel(TMsgType type, ItemMsg itemMsg);

  // For the panel: move what waits to a list, and return whether there was something.
  bool AddMsgToList(MsgInfoList& list) { return Move(messages_, list); }
  bool AddPLYMsgToList(MsgInfoList& list) { return Move(playerMessages_, list); }
  bool AddItemToList(MsgInfoList& list) { return Move(items_, list); }

 private:
  using Stream = std::vector<MsgInfo>;
  static bool Move(Stream& from, MsgInfoList& to);

  Stream messages_, playerMessages_, items_;
};

}  // namespace Game::Common
