#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "common/events/client_event_manager.h"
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
  bool IsFinish() const { return mAssets.empty(); }
  bool IsSceneLoaded() const { return sceneAssets_.empty(); }

  void AddFileItem(const FileItem& fileItem, bool isScene);
  void RemoveFileItem(const FileItem& fileItem, bool isScene);

  void OnLoadItemStart(const ClientEvent& evt);
  virtual void OnLoadItemFinished(const ClientEvent& evt);

 protected:
  void ForgetAll();
  /// Begins to hear of downloads, once however often it is called, or ends it.
  template <class T>
  static void Listen(T* self, bool listen) {
    auto& events = ClientEventManager::GetInstance();
    const auto started = ClientEventManager::EventDelegate::To<&DownloadSet::OnLoadItemStart>(self);
    const auto finished = ClientEventManager::EventDelegate::To<&DownloadSet::OnLoadItemFinished>(self);
    events.UnRegisterEvent(GEDownloadStartItem, started);
    events.UnRegisterEvent(GEDownloadFinishItem, finished);
    if (!listen) return;
    events.RegisterEvent(GEDownloadStartItem, started);
    events.RegisterEvent(GEDownloadFinishItem, finished);
  }

 private:
  struct Sizes {
    std::uint32_t total = 0, loaded = 0;
  };

  Sizes all_, scene_;
  std::vector<std::string> sceneAssets_;  // of the archives still to come, in the order in which they were added
};

}  // namespace Game::Common
