#pragma once

#include <exception>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/log.h"

namespace com::zemo::common {

/// Receives failures that no caller waits for. Called on any thread; throws nothing.
class ErrorRecorder {
 public:
  virtual ~ErrorRecorder() = default;
  virtual void RecordError(const std::exception& exception) = 0;
  virtual void RecordError(std::string_view message) = 0;
  virtual void RecordError(std::string_view message, const std::exception& exception) = 0;
};

/// Runs the work. If it throws, returns false and reports the exception, with `message` unless that is empty, to the
/// recorder, or to the log if there is none.
template <class Work>
bool Guard(const std::shared_ptr<ErrorRecorder>& recorder, std::string_view message, Work&& work) {
  const auto record = [&](const std::exception& exception) {
    if (!recorder) return engine::Log::Error(std::string(message) + " " + exception.what());
    if (message.empty()) return recorder->RecordError(exception);
    recorder->RecordError(message, exception);
  };
  try {
    work();
    return true;
  } catch (const std::exception& exception) {
    record(exception);
  } catch (...) {
    record(std::runtime_error("something that is no exception was thrown"));
  }
  return false;
}

}  // namespace com::zemo::common
