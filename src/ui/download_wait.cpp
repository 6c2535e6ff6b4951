#include "ui/download_wait.h"

#include "common/state/game_state_manager.h"
#include "engine/clock.h"
#include "resources/downloads/download_trace.h"
#include "resources/downloads/top_level_load_manager.h"
#include "resources/pkg_setting.h"
#include "resources/updates/version_manager.h"
#include "ui/game_ui_manager.h"

namespace Game::Common {

void DownloadWait::OpenDownLoadUI(core::List args) {
  const auto state = GameStateManager::GetInstance().CurrentState();
  const bool starting =
      state && (state->StateName == GameStateName::STATE_LOGIN || state->StateName == GameStateName::STATE_UPDATE);
  if (starting && VersionManager::GetInstance().isCompatible()) return;
  GameUIManager::GetInstance().OpenPanel(PkgSetting::NameUITipDownLoadPanel, true, "", "", std::move(args));
}

void DownloadWait::CloseDownLoadUI() {
  GameUIManager::GetInstance().ShowPanel(PkgSetting::NameUITipDownLoadPanel, false);
}

void DownloadWait::Begin(const std::string& resType, const std::string& resName) {
  beginLoadTime = engine::Clock::realTime();
  Trace(DownLoadTraceEvent::DownLoadTraceDataEventStart,
        core::ToValue(DownLoadTraceDataStart::Of(resType, resName, TopLevelLoadManager::GetInstance().totalSize())));
}

void DownloadWait::End(const std::string& resType, const std::string& resName, bool finished) {
  endLoadTime = engine::Clock::realTime();
  Trace(DownLoadTraceEvent::DownLoadTraceDataEventEnd,
        core::ToValue(DownLoadTraceDataEnd::Of(resType, resName, TopLevelLoadManager::GetInstance().loadedSize(),
                                               endLoadTime - beginLoadTime, finished, !finished)));
}

}  // namespace Game::Common
