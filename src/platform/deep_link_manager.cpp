/*
 * Fetches the link from the running Java activity, by method name, and hands it to scripts
 * unchanged.
 */
#include "platform/deep_link_manager.h"

#include "common/log/game_debug_log.h"
#include "platform/java_proxy.h"

namespace Game::Common {

DeepLinkManager& DeepLinkManager::GetInstance() {
  static DeepLinkManager instance;
  return instance;
}

std::string DeepLinkManager::GetDeepLinkParams() const {
  // Checked first so that a machine without an activity logs a plain line; JavaProxy::Call would
  // log an error.
  if (!JavaProxy::GetCurrentActivity()) {
    GameDebugLog::Log("GetDeepLinkParams currActivity is null");
    return "";
  }
  const auto link = JavaProxy::Call<std::string>("GetDeepLinkParams");
  GameDebugLog::Log("GetDeepLinkParams=" + std::string(link.size(), '*'));
  return link;
}

}  // namespace Game::Common
