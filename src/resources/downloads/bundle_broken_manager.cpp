/*
 * Records archives that failed to open, so that a later comparison with the server's list can drop
 * and fetch them. AddBrokenBundle finds the archive's store and entry and offers it to the
 * listeners, one for each store that receives downloads; the matching one reads the file and
 * compares its MD5 with the listed one. New records make a listener dirty, and UpdateFrame or
 * Close writes them to that store's text file. DownloadLists reads this file through
 * LoadBrokenFileList and deletes it once the damaged entries are out of the local list. Start must
 * run before archives are reported.
 */
#include "resources/downloads/bundle_broken_manager.h"

#include <filesystem>

#include "common/log/game_debug_log.h"
#include "core/enum_names.h"
#include "engine/clock.h"
#include "engine/files/digest.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/file_system_path.h"

namespace Game::Common {

bool BundleBrokenListener::AddBrokenFileItem(const FileItem& fileItem) {
  if (fileItem.fileType != fileType_) return false;
  const std::string& name = fileItem.name;
  const auto log = [&](auto write, const char* what) {
    write(std::string("[BundleBrokenListener] ") + what + " " + core::EnumName(fileType_) + " " + name);
  };
  // The limit is tested first, so a full list costs no more reading of files. The result is still
  // true, since the file does belong to this store.
  if (brokenFileList_.Count() >= BundleBrokenListenerConfig::MaxBrokenCount) {
    log(GameDebugLog::LogError, "Overload");
  } else if (verifiedBundles_.contains(name)) {
    // Found whole before, so it is not read again.
    log(GameDebugLog::LogError, "Mistake");
  } else if (!brokenFileList_.Contains(name)) {
    // A file that cannot be read counts as broken, just like one with another MD5.
    const std::optional<std::string> bytes = FileSystem::GetData(name, fileType_);
    if (bytes && engine::LowerHex(engine::Md5(*bytes)) == fileItem.crc) {
      verifiedBundles_.insert(name);
      log(GameDebugLog::LogError, "Mistake");
    } else {
      brokenFileList_.Add(name, fileItem.crc);
      dirty_ = true;
      log(GameDebugLog::Log, "Broken");
    }
  }
  return true;
}

void BundleBrokenListener::UpdateFrame(float) {
  if (!dirty_) return;
  // The first call after a record only sets the time, so that records which follow closely share
  // one write. Seen at frame 1010, a record is written at frame 1210.
  if (flushFrame_ < 1) {
    flushFrame_ = engine::Clock::frame() + BundleBrokenListenerConfig::FlushFrames;
  } else if (engine::Clock::frame() >= flushFrame_) {
    Flush();
    flushFrame_ = -1;
  }
}

void BundleBrokenListener::Flush() {
  brokenFileList_.Flush(filePath_);
  dirty_ = false;
}

void BundleBrokenListener::Close() {
  if (dirty_) Flush();
}

std::optional<std::string> BundleBrokenManager::GetBrokenFilePath(EFileSysType fileType) {
  if (fileType == EFileSysType::DOWNLOAD) return FileSystemPath::dataRootPath + "smallpkg_broken.txt";
  if (fileType == EFileSysType::OLDRES) return FileSystemPath::dataRootPath + "compatible_broken.txt";
  GameDebugLog::LogError("[BundleBrokenListener] Not Support " + core::EnumName(fileType));
  return std::nullopt;
}

std::shared_ptr<FileItem> BundleBrokenManager::GetLocalFileItem(const std::string& bundleName, EFileSysType fileType) {
  // Having a path for its list is what marks a store as supported; the call also logs the others.
  if (!GetBrokenFilePath(fileType)) return nullptr;
  const auto& downloads = AutoLoadManager::GetInstance();
  return fileType == EFileSysType::OLDRES ? downloads.GetCompatibleFileItem(bundleName)
                                          : downloads.GetLocalFileItem(bundleName);
}

std::optional<BrokenFileList> BundleBrokenManager::LoadBrokenFileList(EFileSysType fileType) {
  if (!BundleBrokenListenerConfig::Enabled) return std::nullopt;
  const auto path = GetBrokenFilePath(fileType);
  if (!path || !std::filesystem::exists(*path)) return std::nullopt;
  BrokenFileList list;
  list.Load(*path);
  return list;
}

void BundleBrokenManager::DeleteBrokenFileList(EFileSysType fileType) {
  const auto path = BundleBrokenListenerConfig::Enabled ? GetBrokenFilePath(fileType) : std::nullopt;
  // With an error code the call reports a missing file there instead of throwing.
  std::error_code ignored;  // nothing to delete
  if (path) std::filesystem::remove(*path, ignored);
}

void BundleBrokenManager::Start() {
  if (!BundleBrokenListenerConfig::Enabled || !listeners_.empty()) return;
  for (const EFileSysType type : {EFileSysType::DOWNLOAD, EFileSysType::OLDRES}) {
    // Both stores have a path, so the optional is never empty here.
    listeners_.emplace_back(type, *GetBrokenFilePath(type));
  }
}

void BundleBrokenManager::AddBrokenBundle(const std::string& bundleName) {
  if (listeners_.empty()) return GameDebugLog::LogError("[BundleBrokenListener] Not Start " + bundleName);
  const EFileSysType type = FileSystem::GetFileSysType(bundleName);
  if (type == EFileSysType::INVALID) return;
  const std::shared_ptr<FileItem> item = GetLocalFileItem(bundleName, type);
  // A file that is not done has yet to be fetched, so there is nothing to check.
  if (!item || !item->IsDone()) return;
  for (BundleBrokenListener& listener : listeners_) {
    if (listener.AddBrokenFileItem(*item)) return;
  }
}

void BundleBrokenManager::UpdateFrame(float deltaTime) {
  // Listeners see only frames that are multiples of 10, which is why they compare with >= and not
  // for the exact frame.
  if (engine::Clock::frame() % 10 != 0) return;
  for (BundleBrokenListener& listener : listeners_) listener.UpdateFrame(deltaTime);
}

void BundleBrokenManager::Close() {
  // Listeners write their pending records before they are dropped. Afterwards Start may create new
  // ones.
  for (BundleBrokenListener& listener : listeners_) listener.Close();
  listeners_.clear();
}

}  // namespace Game::Common
