/*
 * Carries one file through its downloads and tells those who wait how an attempt ended. OnLoad and
 * OnError set the status before they notify, so a waiter already sees the new state. Whoever wants
 * to hear of the next attempt must register again.
 */
#include "resources/downloads/file_item.h"

#include "common/log/game_debug_log.h"
#include "core/enum_names.h"

namespace Game::Common {

void FileItem::Set(std::string_view newCrc, std::string_view newVersion, EFileSysType newType) {
  crc = newCrc;
  version = newVersion;
  fileType = newType;
  tryCount = 0;
}

void FileItem::Set(std::string_view newCrc, std::string_view newVersion, int newPriority, std::uint32_t newSize,
                   EFileSysType newType) {
  priority = newPriority;
  size = newSize;
  Set(newCrc, newVersion, newType);
}

void FileItem::RemoveCallback(const BoolDelegate& callback) {
  const auto last = std::find(waiters_.rbegin(), waiters_.rend(), callback);
  // The base of a reverse iterator lies one past its element, hence the step: of the waiters A, B,
  // A the last A goes.
  if (last != waiters_.rend()) waiters_.erase(std::next(last).base());
}

void FileItem::NotifyCallback(bool success) {
  // The list is emptied before the first call, so a waiter may add callbacks; those wait for the
  // next result.
  for (const BoolDelegate& waiter : std::exchange(waiters_, {})) {
    engine::Guard("telling that " + name + " was loaded", [&] { waiter(success); });
  }
}

void FileItem::OnLoad() {
  if (!FileSystem::IsExists(name, fileType)) {
    GameDebugLog::LogWarning("OnLoad not exist." + name + ", " + core::EnumName(fileType));
  }
  status = LoaderStatus::Done;
  NotifyCallback(true);
}

void FileItem::OnError() {
  status = LoaderStatus::Waiting;
  // Stops at 255, since one more would wrap the byte to 0.
  if (tryCount < 255) ++tryCount;
  NotifyCallback(false);
}

std::string FileItem::ToString() const {
  return name + "," + crc + "," + std::to_string(static_cast<int>(fileType)) + "," + version;
}

}  // namespace Game::Common
