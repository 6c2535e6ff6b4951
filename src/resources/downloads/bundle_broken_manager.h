#pragma once

#include <optional>
#include <string>
#include <unordered_set>
#include <vector>

#include "common/log/singleton.h"
#include "resources/downloads/broken_file_list.h"
#include "resources/downloads/file_item.h"

namespace Game::Common {

struct BundleBrokenListenerConfig {
  static inline bool Enabled = true;
  static inline int MaxBrokenCount = 100;  // archives that are recorded, for each kind of store
  static inline int FlushFrames = 200;     // from the first record to the writing of the list
};

/// Checks the archives of one store that could not be opened, and lists the damaged ones.
class BundleBrokenListener : public ITickFrame {
 public:
  BundleBrokenListener(EFileSysType fileType, std::string filePath)
      : fileType_(fileType), filePath_(std::move(filePath)) {}

  /// False when the file belongs to another store.
  bool AddBrokenFileItem(const FileItem& fileItem);
  void UpdateFrame(float deltaTime) override;
  /// Writes what has not been written.
  void Close();

 private:
  void Flush();

  const EFileSysType fileType_;
  const std::string filePath_;
  std::unordered_set<std::string> verifiedBundles_;  // found whole
  BrokenFileList brokenFileList_;
  bool dirty_ = false;
  int flushFrame_ = 0;  // when the list is written; below 1 while no write is due
};

/// Remembers which downloaded archives are damaged, so that the next file list from the server fetches them again.
class BundleBrokenManager : public Singleton<BundleBrokenManager>, public ITickFrame {
 public:
  /// Nothing, with a line in the log, for a store that receives no downloads.
  static std::optional<std::string> GetBrokenFilePath(EFileSysType fileType);
  static std::shared_ptr<FileItem> GetLocalFileItem(const std::string& bundleName, EFileSysType fileType);
  /// Returns what earlier checks found; nothing when there was nothing.
  static std::optional<BrokenFileList> LoadBrokenFileList(EFileSysType fileType);
  static void DeleteBrokenFileList(EFileSysType fileType);

  void Start();
  /// Hears that an archive could not be opened. Reads all of it, once.
  void AddBrokenBundle(const std::string& bundleName);
  void UpdateFrame(float deltaTime) override;
  void Close();

 protected:
  void UnInit() override { Close(); }

 private:
  std::vector<BundleBrokenListener> listeners_;  // none until it is started
};

}  // namespace Game::Common
