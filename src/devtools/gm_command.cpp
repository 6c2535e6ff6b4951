/*
 * Brings a typed command to whoever answers it: ExecuteLine offers the line to the script's keys
 * first, and sends it to the server over HTTP when its first word is none of them. The sender
 * holds one request at a time, which OnUpdate drives until OnAnswer or OnFailure drops it.
 */
#include "devtools/gm_command.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "common/settings/player_prefses.h"
#include "engine/percent.h"
#include "fight/battle_msg_handler.h"
#include "script/host/call.h"
#include "startup/service_manager.h"

namespace Game::Utility {

using Common::GameDebugLog;

namespace {

/// Keeps a value from ending early and from setting others. Servers read all else as it stands.
std::string Escape(std::string_view value) {
  std::string escaped;
  for (const char c : value) {
    const auto byte = static_cast<unsigned char>(c);
    if (byte < ' ' || byte >= 0x7F || c == '&' || c == '#') {
      engine::AppendPercent(escaped, c);
    } else {
      escaped += c;
    }
  }
  return escaped;
}

}  // namespace

void GMClientCommand::CallCmd(const std::string& key, const std::string& context) {
  constexpr char kHandler[] = "ClientLuaCmd.CheckCmd";
  // When the scripts have no such function the command is dropped, yet it still counts as handled
  // and does not go to the server.
  if (script::HasFunction(kHandler)) script::Call(kHandler, key, context);
}

bool GMClientInterface::CallCmd(const std::string& param) {
  const std::size_t blank = param.find(' ');
  // Without a blank, find returns npos and the whole line is the key. "additem 7 5" gives the key
  // "additem" and the rest "7 5".
  const std::string key = param.substr(0, blank);
  auto& commands = GMClientCommand::GetInstance();
  if (!commands.CheckCmd(key)) return false;
  GameDebugLog::Log("Do Client GM:" + key);
  commands.CallCmd(key, blank == param.npos ? "" : param.substr(blank + 1));
  return true;
}

int GMCommand::NextCmdId() {
  // The first number given out is 101. ExecuteCmd asks for it among the arguments of Download, so
  // latestCommand is set before the request starts.
  return Common::Net::BattleMsgHandler::latestCommand = ++curCmdId_;
}

bool GMCommand::ExecuteCmd(const std::string& strCommand) {
  if (strCommand.empty()) return false;
  const auto& saved = Playerprefes::PlayerPrefses::Instance();
  std::string platformId = saved.UserName();
  if (platformId.empty() || Common::ServiceManager::GetInstance().IsMicroClientEnv()) {
    platformId = std::to_string(playerId);
  }
  const int serverId = saved.GetIntValue(saved.SERVER_ID, 0);
  std::string command = strCommand;
  // Escape leaves a plus as it is, so "additem 7 5" goes into gmStr as "additem+7+5".
  std::ranges::replace(command, ' ', '+');
  // Replacing the pointer destroys a request that is still under way.
  httpRequest_ = std::make_unique<Common::HttpRequest2String>(engine::Bind<&GMCommand::OnAnswer>(this),
                                                              engine::Bind<&GMCommand::OnFailure>(this));
  httpRequest_->Download(gmUrl,
                         {{"platformId", Escape(platformId)},
                          {"gmStr", Escape(command)},
                          {"serverId", std::to_string(serverId)},
                          {"gmDesc", std::to_string(NextCmdId())}},
                         "", "");
  return true;
}

void GMCommand::OnUpdate() {
  if (httpRequest_) httpRequest_->Update();
}
void GMCommand::OnAnswer(const std::string& text) {
  GameDebugLog::Log(text);
  httpRequest_ = nullptr;
}
void GMCommand::OnFailure(const std::string& message) {
  GameDebugLog::LogError(message.empty() ? "no server for commands answers at " + gmUrl : message);
  httpRequest_ = nullptr;
}

void ExecuteLine(const std::string& line) {
  if (!GMClientInterface::CallCmd(line)) GMCommand::GetInstance().ExecuteCmd(line);
}

}  // namespace Game::Utility
