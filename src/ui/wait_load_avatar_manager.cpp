/*
 * Runs the wait for one showcase scene. DownLoadAvatar starts a fresh set of top-level downloads,
 * opens the waiting UI and begins a trace. DownLoadAvatarComplete ends that trace with true and
 * leaves the downloads alone, while ExitDownLoadAvatar withdraws the callbacks, cancels the
 * download and ends the trace with false. Both endings close the UI and reset the times.
 */
#include "ui/wait_load_avatar_manager.h"

#include "core/make_function.h"
#include "core/utf8.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/download_trace.h"
#include "resources/downloads/top_level_load_manager.h"

namespace Game::Common {
void WaitLoadAvatarManager::DownLoadAvatar(const std::string& scenePath, LoadComplete onComplete,
                                           int cannotCancelDownloadUI) {
  // The member takes its copy first, because the parameter is moved into the closure below.
  // ExitDownLoadAvatar needs this copy to withdraw the request.
  onComplete_ = onComplete;
  auto& downloads = TopLevelLoadManager::GetInstance();
  downloads.Finish();
  downloads.Start();
  downloads.AddDownLoadAsset(scenePath, false, true);
  const auto complete =
      core::MakeFunction([onComplete = std::move(onComplete)](std::span<const core::Value> arguments) {
        // A call with fewer than two arguments is ignored, since both are read here.
        if (arguments.size() > 1) onComplete(std::string(arguments[0].text()), arguments[1].object());
      });
  OpenDownLoadUI({static_cast<int>(Kind::Showcase), scenePath, complete, cannotCancelDownloadUI, 1});
  Begin(DownLoadTraceEvent::TypeUI, core::LowerCase(scenePath));
}

void WaitLoadAvatarManager::DownLoadAvatarComplete(const std::string& scenePath) {
  End(DownLoadTraceEvent::TypeUI, core::LowerCase(scenePath), true);
  CloseDownLoadUI();
  ResetTimes();
  onComplete_ = nullptr;
}

void WaitLoadAvatarManager::ExitDownLoadAvatar(const std::string& scenePath, const LoadComplete& onComplete) {
  // What a script got to hand back is not the very callback.
  for (const LoadComplete& each : {std::exchange(onComplete_, nullptr), onComplete}) {
    AssetManager::GetInstance().RemoveAssetRequestCallback(scenePath, each);
  }
  TopLevelLoadManager::GetInstance().CancelDownLoadAsset(scenePath);
  End(DownLoadTraceEvent::TypeUI, core::LowerCase(scenePath), false);
  TopLevelLoadManager::GetInstance().Finish();
  CloseDownLoadUI();
  ResetTimes();
}

}  // namespace Game::Common
