#pragma once

#include <memory>
#include <string>

#include "engine/log.h"
#include "engine/object.h"

namespace Game::Common::NetLog {
class NetLogManager;
}

namespace Game::Utility {

/// The switchboard of log capture: to the daily file, and to the network log.
class LogToFile : public engine::Object {
 public:
  static LogToFile& GetInstance();
  ~LogToFile() override;

  /// Flags are those of LogTypeFlag; a negative one counts as none.
  void Init(bool isSaveToFile, int saveToFileFlag, bool isNetLog, int netLogFlag);
  /// Uploads at most one package of the network log.
  void Update();
  /// Ends the capture; what was captured is in the file when this returns.
  void Close();

  /// Says who plays, for the packages of the network log. Nothing happens without one.
  void UpdateNetLog(int channelId, const std::string& userId, const std::string& userName, const std::string& password,
                    int serverId, const std::string& serverAddr, const std::string& appVersion);
  Common::NetLog::NetLogManager* NetLog() const { return netLog_.get(); }

 private:
  LogToFile();
  void NetLogCallback(const std::string& condition, const std::string& stackTrace, engine::LogKind type);

  std::unique_ptr<Common::NetLog::NetLogManager> netLog_;
};

}  // namespace Game::Utility
