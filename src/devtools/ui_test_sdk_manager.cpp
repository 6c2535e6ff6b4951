/*
 * Runs game commands for a test tool and writes the answers as JSON-RPC 2.0 objects. GM tells
 * whether the answer can be given at once; if not, the id from GetCallBackID is what
 * IsCallBackIDMatched compares with a notice of the server, before CallBack::call sends the
 * answer.
 */
#include "devtools/ui_test_sdk_manager.h"

#include "common/log/game_debug_log.h"
#include "devtools/gm_command.h"
#include "net/proto/notice_messages.h"
#include "rpc/json.h"

namespace Game::Utility {

using com::zemo::common::Json;
using Common::GameDebugLog;

void CallBack::call(const core::Value& result) const {
  const core::Map request = Json::ParseObject(msg_);
  // A request without an id is still answered, with a default Value as its id.
  const core::Value* const number = request.Find("id");
  send_(formatResponse(number ? *number : core::Value(), result));
}
std::string CallBack::formatResponse(const core::Value& idAction, const core::Value& result) {
  return Json::ToString(core::Map{{"jsonrpc", "2.0"}, {"id", idAction}, {"result", result}});
}

void UITestSDKManager::InitUITestSDK() const {
  GameDebugLog::Log("[UITest] the manager starts");
}

bool UITestSDKManager::GM(const std::string& functionName, const core::List& param) const {
  std::string line = functionName;
  for (const core::Value& each : param) line += " " + each.ToString();
  // ExecuteCmd is tried only when CallCmd returns false, and its result is turned round: true
  // there means that the answer is still to come.
  return GMClientInterface::CallCmd(line) || !GMCommand::GetInstance().ExecuteCmd(line);
}

std::string UITestSDKManager::GetCallBackID(const std::string& method) const {
  if (method == "gm") return std::to_string(GMCommand::GetInstance().CurCmdId());
  if (method != "login" && method != "logout") {
    GameDebugLog::Log("[UITest] GetCallBackID: message method = " + method + " not defined.");
  }
  return "";
}

bool UITestSDKManager::IsCallBackIDMatched(const std::string& method, const std::string& callbackID,
                                           const PBProto::GMCommand_S2C& result) const {
  if (method == "gm") return result.gm_desc == callbackID;
  // GetCallBackID gives no id for these two, so a notice matches whatever callbackID holds.
  if (method == "login" || method == "logout") return true;
  GameDebugLog::Log("[UITest] IsCallBackIDMatched: message method = " + method + " not defined.");
  return false;
}

}  // namespace Game::Utility
