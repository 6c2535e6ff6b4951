#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "common/events/notices.h"
#include "resources/downloads/file_item.h"

namespace Game::Common {

/// The archives that somebody waits for and their sizes, followed by the events of the background downloads. An archive
/// that has finally failed counts as one that came. Main thread only.
class DownloadSet {
 public:
  DownloadSet() = default;
  DownloadSet(const DownloadSet&) = delete;
  virtual ~DownloadSet() = default;

  std::map<std::string, int> mAssets;  // archives still to come, and how often each was added

  int totalCount() const { return static_cast<int>(mAssets.size()); }
  // Bytes; the last two of the archives of a scene.
  std::uint32_t totalSize() const { return all_.total; }
  std::uint32_t loadedSize() const { return all_.loaded; }
  std::uint32_t totalSceneSize() const { return scene_.total; }
  std::uint32_t loadedSceneSize() const { return scene_.loaded; }
  /// What is loaded, and what has come of the archive that is on its way.
  std::uint32_t arrivedSize() const;
  bool IsFinish() const { return mAssets.empty(); }
  bool IsSceneLoaded() const { return sceneAssets_.empty(); }

  void AddFileItem(const FileItem& fileItem, bool isScene);
  void RemoveFileItem(const FileItem& fileItem, bool isScene);

  void OnLoadItemStart(const std::string& name);
  virtual void OnLoadItemFinished(const std::string& name, std::uint32_t size);

 protected:
  void ForgetAll();
  /// Begins to hear of downloads, or ends it.
  template <class T>
  static void Listen(T* self, bool listen) {
    if (listen) {
      DownloadStarted.Hear<&DownloadSet::OnLoadItemStart>(self);
      DownloadFinished.Hear<&DownloadSet::OnLoadItemFinished>(self);
    } else {
      DownloadStarted.Forget<&DownloadSet::OnLoadItemStart>(self);
      DownloadFinished.Forget<&DownloadSet::OnLoadItemFinished>(self);
    }
  }

 private:
  struct Sizes {
    std::uint32_t total = 0, loaded = 0;
  };

  Sizes all_, scene_;
  std::vector<std::string> sceneAssets_;  // of the archives still to come, in the order in which they were added
};

}  // namespace Game::Common
