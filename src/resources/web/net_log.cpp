/*
 * Turns errors into packages stamped with the current player and device, thins out repeats and
 * queues the rest until TryPopLogQue hands them to upload, oldest first. Nothing here locks, so
 * callers have to keep pushes and pops from overlapping.
 */
#include "resources/web/net_log.h"

#include "common/files/json_helper.h"
#include "core/record_value.h"
#include "engine/device/device.h"

namespace Game::Common::NetLog {

std::string Package::ToString() const {
  std::string text;
  core::EachField(*this, [&](std::string_view name, const auto& value) {
    text += (text.empty() ? "" : "&") + std::string(name) + "=" + core::ToValue(value).ToString();
  });
  return text;
}
std::map<std::string, std::string> Package::ToDictionary() const {
  std::map<std::string, std::string> texts;
  core::EachField(
      *this, [&](std::string_view name, const auto& value) { texts.emplace(name, core::ToValue(value).ToString()); });
  return texts;
}
std::string Package::ToJson() const {
  return Utils::JsonHelper::Indent(com::zemo::common::Json::ToString(core::ToValue(*this)));
}

void NetLogManager::PushNetLog(const std::string& strLog, const std::string& strStack, int ty) {
  // The password of m_UserInfo is not copied, which keeps it out of the texts made from this
  // package.
  Package package;
  package.logLevel = ty;
  package.userId = m_UserInfo.userId;
  package.userName = m_UserInfo.userName;
  package.roleId = m_UserInfo.roleId;
  package.level = m_UserInfo.level;
  package.serverId = m_UserInfo.serverId;
  package.channelId = m_UserInfo.channelId;
  package.phoneType = engine::Device::model();
  package.deviceUniqueId = engine::Device::uniqueId();
  package.stackInfo = strLog + "\n" + strStack;
  package.gameInfo = m_GameInfo.appVersion;
  PushLogQue(std::move(package));
}

void NetLogManager::PushLogQue(Package package) {
  // The key covers message and stack only, so the same error counts as a repeat even after the
  // player or level has changed.
  const std::size_t key = std::hash<std::string>()(package.stackInfo);
  if (const auto found = logHashList_.find(key); found == logHashList_.end()) {
    // Copies 2 to 50 find counts of 1 to 49 and are dropped; the 51st finds 50 and is queued.
    logHashList_[key] = 1;
  } else if (found->second++ < duplicateLogNum_) {
    return;
  } else {
    logHashList_.erase(found);
  }
  logQueue_.push_back(std::move(package));
}

std::optional<Package> NetLogManager::PopLogQue() {
  if (logQueue_.empty()) return std::nullopt;
  Package package = std::move(logQueue_.front());
  logQueue_.pop_front();
  return package;
}

bool NetLogManager::TryPopLogQue() {
  const std::optional<Package> package = PopLogQue();
  // The package has left the queue before upload runs, so one whose upload throws is not tried
  // again.
  if (package && upload) upload(package->ToString());
  return package.has_value();
}

}  // namespace Game::Common::NetLog
