#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <unordered_map>

namespace Game::Common::NetLog {

struct GameInfo {
  std::string appVersion;
};

struct UserInfo {
  std::string serverAddr, userId, userName;
  std::string password;  // in memory only: no package, text or log line carries it
  std::int64_t roleId = 0;
  int level = 0, serverId = 0, channelId = 0;
};

/// One error of the client, with the player and the device that it happened to.
struct Package {
  int logLevel = 0;  // the engine's log kind
  std::string userId, userName, password;
  std::int64_t roleId = 0;
  int level = 0, serverId = 0, channelId = 0;
  std::int64_t runTime = 0;
  std::string phoneType, deviceUniqueId, stackInfo, gameInfo;

  /// Writes "name=value" of every field, joined by "&".
  std::string ToString() const;
  std::map<std::string, std::string> ToDictionary() const;
  std::string ToJson() const;  // with line breaks

  static void Fields(auto& self, auto&& field) {
    field("logLevel", self.logLevel);
    field("userId", self.userId);
    field("userName", self.userName);
    field("password", self.password);
    field("roleId", self.roleId);
    field("level", self.level);
    field("serverId", self.serverId);
    field("channelId", self.channelId);
    field("runTime", self.runTime);
    field("phoneType", self.phoneType);
    field("deviceUniqueId", self.deviceUniqueId);
    field("stackInfo", self.stackInfo);
    field("gameInfo", self.gameInfo);
  }
};

/// Packs errors for upload. Of equal ones it keeps the first and then every fiftieth.
class NetLogManager {
 public:
  GameInfo m_GameInfo;
  UserInfo m_UserInfo;
  std::function<void(const std::string&)> upload;  // takes a package's text; without one packages are dropped

  void PushNetLog(const std::string& strLog, const std::string& strStack, int ty);
  void PushLogPackage(const std::string& strLog, const std::string& strStack, int ty) {
    PushNetLog(strLog, strStack, ty);
  }
  void PushLogQue(Package package);
  std::optional<Package> PopLogQue();
  /// Uploads the oldest package; false when there is none.
  bool TryPopLogQue();
  void ClearLogQue() { logQueue_.clear(); }

 private:
  static constexpr int duplicateLogNum_ = 50;

  std::deque<Package> logQueue_;
  std::unordered_map<std::size_t, int> logHashList_;  // how often a text came since it was last queued
};

}  // namespace Game::Common::NetLog
