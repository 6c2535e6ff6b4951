#include "resources/log_to_file.h"

#include <algorithm>

#include "common/log/debug_log_manager.h"
#include "core/parse.h"
#include "resources/web/net_log.h"

namespace Game::Utility {

using Common::DebugLogManager;
using Common::GameDebugLog;
using Common::NetLog::NetLogManager;

LogToFile::LogToFile() = default;
LogToFile::~LogToFile() = default;

LogToFile& LogToFile::GetInstance() {
  static LogToFile instance;
  return instance;
}

void LogToFile::Init(bool isSaveToFile, int saveToFileFlag, bool isNetLog, int netLogFlag) {
  GameDebugLog::Log("isSaveToFile:" + core::BoolText(isSaveToFile) +
                    " saveToFileFlag:" + std::to_string(saveToFileFlag) + " isNetLog:" + core::BoolText(isNetLog) +
                    "  netLogFlag:" + std::to_string(netLogFlag));
  DebugLogManager& manager = DebugLogManager::GetInstance();
  manager.SetFileLog(isSaveToFile, std::max(saveToFileFlag, 0));
  if (isNetLog) {
    netLog_ = std::make_unique<NetLogManager>();
    manager.OnDebugLogReceived.Add(engine::Bind<&LogToFile::NetLogCallback>(this));
  }
  manager.SetCallbackLog(isNetLog, std::max(netLogFlag, 0));
  if (isSaveToFile || isNetLog) manager.EnableLogHandler();
}

void LogToFile::Update() {
  if (netLog_) netLog_->TryPopLogQue();
}

void LogToFile::Close() {
  if (netLog_) netLog_->ClearLogQue();
  DebugLogManager::Dispose();
}

void LogToFile::UpdateNetLog(int channelId, const std::string& userId, const std::string& userName,
                             const std::string& password, int serverId, const std::string& serverAddr,
                             const std::string& appVersion) {
  if (!netLog_) return;
  auto& user = netLog_->m_UserInfo;
  user.channelId = channelId;
  user.userId = userId;
  user.userName = userName;
  user.password = password;
  user.serverId = serverId;
  user.serverAddr = serverAddr;
  netLog_->m_GameInfo.appVersion = appVersion;
}

void LogToFile::NetLogCallback(const std::string& condition, const std::string& stackTrace, engine::LogKind type) {
  const bool failure = type == engine::LogKind::Error || type == engine::LogKind::Exception;
  if (failure && netLog_) netLog_->PushNetLog(condition, stackTrace, static_cast<int>(type));
}

}  // namespace Game::Utility
