#pragma once

#include <string>
#include <string_view>

#include "engine/main_thread.h"

namespace engine {

template <class... Args>
class Event;

enum class LogKind { Error, Assert, Warning, Log, Exception };

/// (condition, stack trace, kind)
using LogEvent = Event<const std::string&, const std::string&, LogKind>;

/// The log console and the stream of what is written to it. Any thread may write.
class Log {
 public:
  static void Info(std::string_view text) { Write(LogKind::Log, text); }
  static void Warning(std::string_view text) { Write(LogKind::Warning, text); }
  static void Error(std::string_view text) { Write(LogKind::Error, text); }
  static void Write(LogKind kind, std::string_view text);
  /// Logs the exception being handled, with what was being done: "<doing>: <message>". Only inside a catch block.
  static void Failure(std::string_view doing);
  /// The message of the exception being handled. Only inside a catch block.
  static std::string CaughtMessage();

  /// Tells of each line that the main thread writes, except those that a listener writes.
  static LogEvent& received();

  /// Whether lines are printed; the stream goes on either way.
  static inline bool console = true;
};

/// Runs one piece of work whose failure must not stop the next: an exception is logged as "<doing>: <message>". Returns
/// whether it went well.
template <class Work>
bool Guard(std::string_view doing, Work&& work) {
  try {
    work();
    return true;
  } catch (...) {
    Log::Failure(doing);
    return false;
  }
}

}  // namespace engine
