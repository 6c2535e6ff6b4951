/*
 * Queues a scene for download behind the download panel, and cleans up when it has arrived or is
 * given up. DownLoadAvatar begins a trace entry, and one of the other two methods ends it, with
 * true for a completed download and false for an abandoned one. Both also close the panel, reset
 * the times and drop the callback kept in onComplete_.
 */
#include "resources/wait_load_avatar_manager.h"

#include "core/utf8.h"
#include "resources/asset_manager.h"
#include "resources/download_trace.h"
#include "resources/top_level_load_manager.h"

namespace Game::Common {
namespace {

/// The callback as an argument of the download panel.
struct Completion final : core::Callable {
  explicit Completion(LoadComplete complete) : complete(std::move(complete)) {}
  core::Value Call(std::span<const core::Value> arguments) override {
    // A call with fewer than two arguments is ignored.
    if (arguments.size() > 1) complete(std::string(arguments[0].text()), arguments[1].object());
    return {};
  }
  const LoadComplete complete;
};

}  // namespace

void WaitLoadAvatarManager::DownLoadAvatar(const std::string& scenePath, LoadComplete onComplete,
                                           int cannotCancelDownloadUI) {
  // Copied first, since the parameter is moved into the panel's Completion below.
  // ExitDownLoadAvatar falls back on this copy when its caller passes no callback.
  onComplete_ = onComplete;
  auto& downloads = TopLevelLoadManager::GetInstance();
  downloads.Finish();
  downloads.Start();
  downloads.AddDownLoadAsset(scenePath, false, true);
  OpenDownLoadUI({static_cast<int>(Kind::Showcase), scenePath,
                  core::Function(std::make_shared<Completion>(std::move(onComplete))), cannotCancelDownloadUI, 1});
  // The path is put in lower case here and in both End calls, so that they name the same entry.
  Begin(DownLoadTraceEvent::TypeUI, core::LowerCase(scenePath));
}

void WaitLoadAvatarManager::DownLoadAvatarComplete(const std::string& scenePath) {
  End(DownLoadTraceEvent::TypeUI, core::LowerCase(scenePath), true);
  CloseDownLoadUI();
  ResetTimes();
  onComplete_ = nullptr;
}

void WaitLoadAvatarManager::ExitDownLoadAvatar(const std::string& scenePath, const LoadComplete& onComplete) {
  const LoadComplete own = std::exchange(onComplete_, nullptr);
  AssetManager::GetInstance().RemoveAssetRequestCallback(scenePath, onComplete ? onComplete : own);
  TopLevelLoadManager::GetInstance().CancelDownLoadAsset(scenePath);
  End(DownLoadTraceEvent::TypeUI, core::LowerCase(scenePath), false);
  TopLevelLoadManager::GetInstance().Finish();
  CloseDownLoadUI();
  ResetTimes();
}

}  // namespace Game::Common
