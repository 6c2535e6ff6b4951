/*
 * Opens panels, after a download when something of them is missing. ShowPanel opens a complete
 * panel directly, starts DownLoadUI when no wait is running, and queues the request otherwise.
 * While a wait runs, isLoading_ is set and cacheUIInfo_ holds its request. LoadAssetFinish opens
 * the panel and ExitDownLoad drops it, and both then go on with LoadNext. Cancel and InitState
 * bring the state back to idle, which has to happen before the next download begins.
 */
#include "ui/wait_load_ui_manager.h"

#include <algorithm>

#include "common/log/game_debug_log.h"
#include "core/utf8.h"
#include "resources/assets/asset_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "resources/downloads/down_utils.h"
#include "resources/downloads/download_trace.h"
#include "resources/downloads/top_level_load_manager.h"
#include "script/config/panel_sheets.h"
#include "ui/game_ui_manager.h"

namespace Game::Common {
namespace {

void Open(CacheUIInfo request) {
  GameUIManager::GetInstance().OpenPanel(request.panelName, request.active, request.opener, request.closer,
                                         std::move(request.args));
}

void LogStep(const std::string& step) {
  GameDebugLog::Log("WaitLoadUIManager->" + step);
}

}  // namespace

void WaitLoadUIManager::ShowPanel(const std::string& panelName, bool active, const std::string& opener,
                                  const std::string& closer, core::List args) {
  LogStep("ShowPanel->  001, panelName:" + panelName);
  const std::string path = LoaderPathManager::GetAssetPath(panelName, EResourceType::UIPanel);
  CacheUIInfo request{core::LowerCase(path), panelName, active, opener, closer, std::move(args)};
  // Checked before isLoading_, so a panel that is complete opens even while another one is being
  // waited for.
  if (DownUtils::CheckIsAllDownloadComplete(path)) {
    LogStep("ShowPanel-> in packs 1：" + panelName);
    return Open(std::move(request));
  }
  if (!isLoading_) {
    LogStep("ShowPanel->  003, panelName:" + panelName);
    return DownLoadUI(std::move(request));
  }
  // A repeated request is dropped together with its arguments, and the one already in the queue
  // stands.
  if (IsExistInWaiting(panelName)) return LogStep("ShowPanel Is  In Waiting, panelName:" + panelName);
  LogStep("ShowPanel not  In Waiting, panelName:" + panelName);
  waitingLoadList_.push_back(std::move(request));
}

void WaitLoadUIManager::DownLoadUI(CacheUIInfo request) {
  isLoading_ = true;
  // Copied out, because the request is moved into cacheUIInfo_ below while both names are still
  // needed.
  const std::string asset = request.assetName, panel = request.panelName;
  LogStep("DownLoadUI->not in packs，show Loading ui，please preload asset,assetName:" + asset);
  cacheUIInfo_ = std::move(request);
  auto& downloads = TopLevelLoadManager::GetInstance();
  downloads.Finish();
  downloads.Start();
  downloads.AddDownLoadAsset(asset, false, true);
  const auto finish = [self = engine::Ptr(this), asset](const std::string&, engine::Object*) {
    // A load that ends after its wait was left finds no request, or one for another asset, and
    // must not finish that one.
    if (self && self->cacheUIInfo_ && self->cacheUIInfo_->assetName == asset) self->LoadAssetFinish();
  };
  AssetManager::GetInstance().LoadAsync(asset, finish, {}, EPriorityLevel::Urgent, true);
  Begin(DownLoadTraceEvent::TypeUI, panel);
  LogStep("DownLoadUI-> in packs 1： NameUITipDownLoadPanel");
  // A panel without a row is passed on with 0.
  const auto row = GameUIManager::GetPanelInfo(panel);
  OpenDownLoadUI({static_cast<int>(Kind::Panel), panel, nullptr, row ? row->cannotcanceldownload() : 0, 1});
}

void WaitLoadUIManager::LoadAssetFinish() {
  if (cacheUIInfo_) End(DownLoadTraceEvent::TypeUI, cacheUIInfo_->panelName, true);
  CloseDownLoadUI();
  LogStep("LoadAssetFinish:1");
  // The request is taken out before the panel opens, so a value in cacheUIInfo_ afterwards can
  // only come from a new wait. isLoading_ stays true meanwhile: a hook of the panel that asks for
  // another missing panel has it queued, and LoadNext below picks it up.
  std::optional<CacheUIInfo> request = std::exchange(cacheUIInfo_, std::nullopt);
  if (request) {
    LogStep("LoadAssetFinish:2,panelName:" + request->panelName);
    engine::Guard("opening " + request->panelName, [&] { Open(std::move(*request)); });
  }
  if (cacheUIInfo_) return;  // a hook of the panel has left this wait, and the next one has begun
  InitState();
  LoadNext();
}

void WaitLoadUIManager::LoadNext() {
  if (waitingLoadList_.empty()) return;
  CacheUIInfo next = std::move(waitingLoadList_.front());
  waitingLoadList_.pop_front();
  LogStep("LoadNext->  , panelName:" + next.panelName);
  DownLoadUI(std::move(next));
}

void WaitLoadUIManager::ExitDownLoad() {
  LogStep("ExitDownLoa,panelName:1");
  // The trace ends here because Cancel forgets the request and with it the panel name.
  if (cacheUIInfo_) {
    End(DownLoadTraceEvent::TypeUI, cacheUIInfo_->panelName, false);
    LogStep("ExitDownLoa,panelName:assetName:" + cacheUIInfo_->assetName);
  }
  Cancel();
  LoadNext();
}

void WaitLoadUIManager::Withdraw(const std::function<bool(const std::string& panelName)>& isWithdrawn) {
  // The queue is cleaned first, since ExitDownLoad starts the next request in it, which could
  // otherwise be one of the withdrawn panels.
  std::erase_if(waitingLoadList_, [&](const CacheUIInfo& each) { return isWithdrawn(each.panelName); });
  if (cacheUIInfo_ && isWithdrawn(cacheUIInfo_->panelName)) ExitDownLoad();
}

void WaitLoadUIManager::Clear() {
  // Emptied before the present wait is cancelled, and Cancel does not call LoadNext, so no further
  // download begins.
  waitingLoadList_.clear();
  Cancel();
}

void WaitLoadUIManager::Cancel() {
  // Without a present request the downloads are not touched, because other waits share the
  // TopLevelLoadManager.
  if (cacheUIInfo_) {
    TopLevelLoadManager::GetInstance().CancelDownLoadAsset(cacheUIInfo_->assetName);
    TopLevelLoadManager::GetInstance().Finish();
  }
  CloseDownLoadUI();
  InitState();
}

void WaitLoadUIManager::InitState() {
  cacheUIInfo_.reset();
  ResetTimes();
  isLoading_ = false;
}

bool WaitLoadUIManager::IsExistInWaiting(const std::string& panelName) const {
  return std::ranges::find(waitingLoadList_, panelName, &CacheUIInfo::panelName) != waitingLoadList_.end();
}

}  // namespace Game::Common
