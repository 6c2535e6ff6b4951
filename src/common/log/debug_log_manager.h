#pragma once

#include <condition_variable>
#include <fstream>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

#include "common/log/game_debug_log.h"
#include "engine/delegate.h"

namespace Game::Common {

/// Listens to the engine's log, writes it to one file a day and hands it to whoever asks. Files are written by a thread
/// of its own; everything else belongs to the main thread.
class DebugLogManager : public engine::Object {
 public:
  static DebugLogManager& GetInstance();
  /// Stops listening; the next GetInstance starts afresh.
  static void Dispose();
  ~DebugLogManager() override { DisableLogHandler(); }

  /// Sets both; the filter counts at once, the file from the next EnableLogHandler.
  void SetFileLog(bool isSave, int flag);
  void SetCallbackLog(bool isCallback, int flag);
  bool Enable() const { return enable; }
  void EnableLogHandler();
  /// Ends the capture. What was captured is written before this returns.
  void DisableLogHandler();

  engine::LogEvent OnDebugLogReceived;

 private:
  bool IsValidLog(engine::LogKind type, int filterLogTypeFlag) const;
  void OnLogMessageReceived(const std::string& condition, const std::string& stackTrace, engine::LogKind type);
  void WriteLogToFile(std::ofstream file);

  int fileLogTypeFlag = 31;
  bool isSaveLogToFile = false;
  bool isLogCallback = false;
  int callbackLogFlag = 0;
  bool enable = false;

  std::thread fileWriterThread;
  std::mutex fileWriterLock;  // guards logSB and stopping
  std::condition_variable wake;
  std::string logSB;  // captured and not yet written
  bool stopping = false;
};

}  // namespace Game::Common
