/*
 * Gathers the engine's log messages in memory and lets a thread append them to the day's file in
 * batches. EnableLogHandler subscribes and starts the thread, OnLogMessageReceived fills logSB,
 * and WriteLogToFile empties it, both under fileWriterLock. SetFileLog has to come before
 * EnableLogHandler for a file to be written, since saving is off by default.
 */
#include "common/log/debug_log_manager.h"

#include <cstdio>
#include <filesystem>
#include <fstream>

#include "core/date_time.h"
#include "core/enum_names.h"
#include "engine/device/application.h"

namespace Game::Common {
namespace {

constexpr auto kPause = std::chrono::milliseconds(40);
constexpr std::size_t kMostWaiting = 1 << 20;  // bytes kept while the file cannot be written

std::unique_ptr<DebugLogManager>& Manager() {
  static std::unique_ptr<DebugLogManager> manager;
  return manager;
}

/// Today's file; those of other days are deleted. Not open, with a logged error, when that fails.
std::ofstream OpenFile() {
  std::ofstream file;
  // Makes a failed open throw, so that it reaches the same handler as the folder errors.
  file.exceptions(std::ios::failbit);
  namespace fs = std::filesystem;
  try {
    const fs::path folder = engine::Application::dataPath() + "/log";
    const std::string name = "log_" + core::FormatTime(core::LocalNow(), "%Y%m%d") + ".txt";
    // False means the folder was already there; only then can it hold older files.
    if (!fs::create_directories(folder)) {
      for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        const fs::path& path = entry.path();
        if (entry.is_regular_file() && path.extension() == ".txt" && path.filename() != name) fs::remove(path);
      }
    }
    file.open(folder / name, std::ios::app | std::ios::binary);
  } catch (const std::exception& failure) {
    GameDebugLog::LogError("DebugLogFileWriter::Init Failed-> message = " + std::string(failure.what()));
  }
  // From here on failures are tested on the stream; an exception leaving the writer thread would
  // end the program.
  file.exceptions(std::ios::goodbit);
  return file;
}

std::string Entry(const std::string& condition, const std::string& stackTrace, engine::LogKind type) {
  const core::LocalTime now = core::LocalNow();
  std::string text = "Kiln:: " + core::EnumName(type) + " " + core::FormatTime(now, "%Y-%m-%d %H:%M:%S,") +
                     core::FormatFraction(now) + " " + condition + "\n";
  for (const char c : stackTrace) text += c == '\n' ? std::string("\r\n") : std::string(1, c);
  return text + "\n";
}

}  // namespace

DebugLogManager& DebugLogManager::GetInstance() {
  if (!Manager()) Manager() = std::make_unique<DebugLogManager>();
  return *Manager();
}

void DebugLogManager::Dispose() {
  // Stops while the manager is still reachable; its destructor then finds it disabled and returns
  // at once.
  GetInstance().DisableLogHandler();
  Manager().reset();
}

void DebugLogManager::SetFileLog(bool isSave, int flag) {
  isSaveLogToFile = isSave;
  fileLogTypeFlag = flag;
}

void DebugLogManager::SetCallbackLog(bool isCallback, int flag) {
  isLogCallback = isCallback;
  callbackLogFlag = flag;
}

void DebugLogManager::EnableLogHandler() {
  if (enable) return;
  enable = true;
  engine::Log::received().Add(engine::Bind<&DebugLogManager::OnLogMessageReceived>(this));
  if (isSaveLogToFile) {
    // Reset before the thread starts, since a value left from the last stop would end it after one
    // pass.
    stopping = false;
    if (std::ofstream file = OpenFile(); file.is_open()) {
      fileWriterThread = std::thread(&DebugLogManager::WriteLogToFile, this, std::move(file));
    }
  }
}

void DebugLogManager::DisableLogHandler() {
  if (!enable) return;
  enable = false;
  // Unsubscribing comes first, so no message is added after the writer's last pass.
  engine::Log::received().Remove(engine::Bind<&DebugLogManager::OnLogMessageReceived>(this));
  if (fileWriterThread.joinable()) {
    {
      // Under the lock, the flag cannot change between the writer's check and its wait, where the
      // wake-up would be missed.
      const std::scoped_lock lock(fileWriterLock);
      stopping = true;
    }
    wake.notify_one();
    fileWriterThread.join();
  }
  logSB.clear();
  // Listeners are dropped too and must be added again after the next EnableLogHandler.
  OnDebugLogReceived.Clear();
}

bool DebugLogManager::IsValidLog(engine::LogKind type, int filterLogTypeFlag) const {
  // The kind's number picks the bit: a mask of 5 lets kinds 0 and 2 through.
  return fileLogTypeFlag != 0 && (filterLogTypeFlag >> static_cast<int>(type) & 1);
}

void DebugLogManager::OnLogMessageReceived(const std::string& condition, const std::string& stackTrace,
                                           engine::LogKind type) {
  if (isSaveLogToFile && IsValidLog(type, fileLogTypeFlag)) {
    // Built before locking, to hold the writer up as briefly as possible.
    const std::string entry = Entry(condition, stackTrace, type);
    const std::scoped_lock lock(fileWriterLock);
    // The size is checked before adding, so the last entry may pass the limit; later ones are
    // dropped until the writer empties the buffer.
    if (logSB.size() < kMostWaiting) logSB += entry;
  }
  if (isLogCallback && IsValidLog(type, callbackLogFlag)) OnDebugLogReceived(condition, stackTrace, type);
}

/// Writes what has collected, in one piece each pass, until it is told to stop; the last pass writes the rest.
void DebugLogManager::WriteLogToFile(std::ofstream file) {
  std::unique_lock lock(fileWriterLock);
  while (true) {
    // True only when told to stop; a timeout gives false and simply starts another pass.
    const bool last = wake.wait_for(lock, kPause, [this] { return stopping; });
    const std::string text = std::exchange(logSB, {});
    // The file is written without the lock, so logging does not wait for the disk, and the message
    // below can be captured without a deadlock.
    lock.unlock();
    if (!text.empty() && !(file << text << '\n' << std::flush)) {
      return GameDebugLog::Log("the log file cannot be written");
    }
    if (last) return;
    lock.lock();
  }
}

}  // namespace Game::Common
