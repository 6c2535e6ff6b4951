/*
 * Formats failures as single lines and writes up to twenty of them in a second to the game's log.
 * All three overloads meet in Write, which counts under a lock and logs after releasing it.
 */
#include "messaging/chat/error_recorder.h"

#include <algorithm>
#include <mutex>

#include "common/log/game_debug_log.h"
#include "core/debug_build.h"
#include "rpc/client_engine.h"

namespace {

constexpr int kLinesInASecond = 20;

/// Writes only the beginning of a flood: peers cause some of it.
void Write(const std::string& line) {
  static std::mutex mutex;  // guards both below
  static std::int64_t second = 0;
  static int lines = 0;
  {
    const std::scoped_lock lock(mutex);
    const std::int64_t now = com::zemo::ClientEngine::GetCurrentSeconds();
    // A new second starts the count again. Within one second the twentieth line is still written
    // and the twenty-first is dropped.
    if (std::exchange(second, now) != now) lines = 0;
    if (++lines > kLinesInASecond) return;
  }
  Game::Common::GameDebugLog::LogError(core::kDebugBuild ? line : ErrorRecorder::WithoutAddresses(line));
}

bool IsDigit(char character) {
  return character >= '0' && character <= '9';
}

}  // namespace

void ErrorRecorder::RecordError(const std::exception& exception) {
  Write(std::string("Exception: ") + exception.what());
}
void ErrorRecorder::RecordError(std::string_view message) {
  Write("Error: " + std::string(message));
}
void ErrorRecorder::RecordError(std::string_view message, const std::exception& exception) {
  Write("Error: " + std::string(message) + ", exception: " + exception.what());
}

std::string ErrorRecorder::WithoutAddresses(std::string_view line) {
  std::string plain;
  while (!line.empty()) {
    const std::size_t end = std::min(line.find(' '), line.size());
    const std::string_view word = line.substr(0, end);
    const std::size_t colon = word.rfind(':');
    // The last colon decides, and one digit after it is enough: "host:80," is replaced together
    // with its comma, while "Error:" and ":80" stay.
    const bool isAddress = colon != word.npos && colon > 0 && colon + 1 < word.size() && IsDigit(word[colon + 1]);
    plain += isAddress ? "(address)" : word;
    if (end < line.size()) plain += ' ';
    // For the last word `end` is already the whole size, and without the limit remove_prefix would
    // go past the end.
    line.remove_prefix(std::min(end + 1, line.size()));
  }
  return plain;
}
