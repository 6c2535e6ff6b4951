#pragma once

#include <atomic>
#include <exception>
#include <string_view>

#include "engine/log.h"
#include "engine/math.h"

namespace Game::Common {

/// Kinds of log lines as flags; bit 2^k stands for the engine's kind k.
enum class LogTypeFlag : int { None = 0, Error = 1, Assert = 2, Warning = 4, Log = 8, Exception = 16 };

/// The gate through which the game logs: a switch, and a mask of kinds. Any thread.
class GameDebugLog {
 public:
  static inline std::atomic<bool> enableLog = true;
  static inline std::atomic<int> logTypeFlag = 29;  // all but assertions

  static void Log(std::string_view message) { Write(LogTypeFlag::Log, engine::LogKind::Log, message); }
  static void LogWarning(std::string_view message) { Write(LogTypeFlag::Warning, engine::LogKind::Warning, message); }
  static void LogError(std::string_view message) { Write(LogTypeFlag::Error, engine::LogKind::Error, message); }
  static void LogException(const std::exception& exception) {
    Write(LogTypeFlag::Exception, engine::LogKind::Exception, exception.what());
  }
  /// Does nothing, whatever the condition.
  static void Asset(bool /*condition*/, std::string_view /*message*/) {}
  /// Wraps the message in colour markup. Only Error and Log lines can be coloured.
  static void LogByColor(std::string_view message, engine::Color color, LogTypeFlag logFlag);

  /// Whether such messages are written. Ask this before building a costly one.
  static bool IsOn(LogTypeFlag flag) { return enableLog && (logTypeFlag & static_cast<int>(flag)); }

 private:
  static void Write(LogTypeFlag flag, engine::LogKind kind, std::string_view message) {
    if (IsOn(flag)) engine::Log::Write(kind, message);
  }
};

}  // namespace Game::Common
