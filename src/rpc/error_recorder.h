#pragma once

#include <exception>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

namespace com::zemo::common {

/// Hears what goes wrong where no caller waits for it. Called on any thread; throws nothing.
class ErrorRecorder {
 public:
  virtual ~ErrorRecorder() = default;
  virtual void RecordError(const std::exception& exception) = 0;
  virtual void RecordError(std::string_view message) = 0;
  virtual void RecordError(std::string_view message, const std::exception& exception) = 0;
};

/// Does the work. What it throws goes to the recorder, when there is one, with the message unless that is empty; the
/// result is then false.
template <class Work>
bool Guard(const std::shared_ptr<ErrorRecorder>& recorder, std::string_view message, Work&& work) {
  const auto record = [&](const std::exception& exception) {
    if (!recorder) return;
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
