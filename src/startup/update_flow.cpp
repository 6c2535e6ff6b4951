/*
 * Carries out what an update needs: its panel, downloads, unpacking and the start of the client.
 * One request and one import are held at a time, in request_ and import_. OnUpdate has to be
 * called again and again, as it drives the request and delivers the import's progress and outcome.
 * After ClosePanel, a routine waits for IsFinished before it starts the game framework.
 */
#include "client/game_framework.h"
#include "common/log/game_debug_log.h"
#include "common/settings/global_define.h"
#include "common/time/game_coroutine.h"
#include "engine/device/application.h"
#include "engine/random.h"
#include "platform/plugin_tool.h"
#include "resources/assets/asset_manager.h"
#include "resources/assets/loader_path_manager.h"
#include "resources/updates/custom_un_zip.h"
#include "resources/web/g_web_loaders.h"
#include "resources/web/http_request_2_file.h"
#include "resources/web/http_request_2_string.h"
#include "startup/built_in_panel.h"
#include "startup/inner_text.h"
#include "startup/service_manager.h"
#include "startup/start_up_manager.h"
#include "startup/update_manager.h"
#include "startup/update_panel.h"

/// What the scripts of the update drive.
namespace Game::Common {

UpdateManager::UpdateManager() = default;
UpdateManager::~UpdateManager() = default;

void UpdateManager::ShowPanel() {
  // Cleared on each showing, also when the panel is reused; StartClient later reads IsFinished and
  // isUpdated.
  isUpdated = isUpdateSelf = IsFinished = false;
  if (panel_) return panel_->OnShow();
  GameDebugLog::Log("UpdateManager ShowPanel");
  const auto open = [this](const std::string& path, engine::Object* panel) {
    if (!panel) {  // the one that is here serves when a newer one does not come
      AssetManager::GetInstance().UnloadBundle(path);
      panel = AssetManager::GetInstance().Load(path);
    }
    OpenPanel(panel);
  };
  // The lambda holds a bare this, so the handler is tied to the life of the manager.
  AssetManager::GetInstance().LoadAsync(LoaderPathManager::GetAssetPath("update_panel", EResourceType::UIPanel),
                                        LoadComplete::While(this, open));
}

void UpdateManager::OpenPanel(const engine::Object* panel) {
  GameDebugLog::Log("UpdateManager ShowPanel LoadAsync");
  // What was loaded is the original from which MakePanel makes the shown object. If it is null, of
  // another type or without a CUpdatePanel, panel_ stays empty and the start fails.
  if (const auto* const original = dynamic_cast<const engine::SceneObject*>(panel)) {
    engine::SceneObject& object = MakePanel(*original);
    object.SetActive(true);
    panel_ = object.Get<CUpdatePanel>();
  }
  if (!panel_) return StartUpManager::GetInstance().Fail(InnerTextDefine::FileMissing, "there is no update panel");
  panel_->OnShow();
}

void UpdateManager::ClosePanel() {
  ClosePanelWebGL();
  // The routine runs on GameCoroutine and may wait long after the panel is gone, until IsFinished
  // is set.
  GameCoroutine::GetInstance().StartRoutine(StartClient());
}
void UpdateManager::ClosePanelWebGL() {
  if (panel_) panel_->object().Destroy();
  panel_ = nullptr;
}

engine::Routine UpdateManager::StartClient() {
  // Becomes null when the manager is destroyed, so the routine ends without touching it.
  const engine::Ptr<UpdateManager> self = this;
  while (self && !self->IsFinished) co_await engine::NextFrame();
  if (!self) co_return;
  GameDebugLog::Log("StartClient");
  GameFramework::GetInstance().StartUp(isUpdated);
}

void UpdateManager::HttpDownLoadXml(const std::string& url, StringDelegate onEnd, StringDelegate onError) {
  DisposeHttpRequest();
  request_ = std::make_unique<HttpRequest2String>(std::move(onEnd), std::move(onError));
  request_->Download(url, {}, "", "");
}
void UpdateManager::HttpDownLoadFile(const std::string& url, const std::string& path,
                                     const std::string& writeSizeFilePath, IntIntDelegate onBegin,
                                     FloatDelegate onLoading, StringDelegate onEnd, StringDelegate onError) {
  // Comes before the check of the address, so a refused download also ends the earlier request.
  // The caller then gets onError with an empty text, and the reason is only in the log.
  DisposeHttpRequest();
  if (!ServiceManager::GetInstance().MayInstallFrom(url)) {
    GameDebugLog::LogError("an update and its server list need encrypted lines: " + url);
    return onError("");
  }
  request_ = std::make_unique<HttpRequest2File>(std::move(onBegin), std::move(onLoading), std::move(onEnd),
                                                std::move(onError));
  request_->Download(url, {}, path, writeSizeFilePath);
}
void UpdateManager::ConfirmDownload() {
  if (request_) request_->SetBegianDownload();
}
void UpdateManager::DisposeHttpRequest() {
  // Moved out first, so whatever Close sets off finds request_ empty, while the object itself
  // lives until this method ends.
  const std::unique_ptr<HttpRequest> dropped = std::move(request_);
  if (dropped) dropped->Close();
}

void UpdateManager::Import(EFileSysType type, const std::string& path, BoolDelegate onFinish, FloatDelegate onProgress,
                           VoidDelegate onError) {
  // Kept for OnUpdate, which hands it to OnFinish when the unpacking has succeeded.
  currentZipType = type;
  import_ = std::make_unique<CustomUnZip>();
  import_->finishCallback = std::move(onFinish);
  import_->progressCallback = std::move(onProgress);
  import_->errorCallback = std::move(onError);
  import_->ExcuteUnzip(path, PluginTool::SharedInstance().PersisitentDataPath(), type);
}

void UpdateManager::OnUpdate() {
  if (request_) request_->Update();
  if (!import_) return;
  // While there is neither error nor success, progress is told only if the unpacking is under way.
  // Should both be set, the error counts.
  if (!import_->isError() && !import_->unzipSuccess()) {
    if (import_->unziping()) import_->OnProgress();
    return;
  }
  const std::unique_ptr<CustomUnZip> ended = std::move(import_);  // a callback may begin the next one
  ended->isError() ? ended->OnError() : ended->OnFinish(currentZipType);
}

void UpdateManager::GetPackageVersionStrAsync(std::function<void(const std::string&)> callback) {
  // A cached text is handed over before this method returns, otherwise the callback waits for the
  // load, so callers have to allow for both. An empty text does not count as cached, and the next
  // call loads again.
  if (!cachePackageVersionWebGL.empty()) return callback(cachePackageVersionWebGL);
  GTextLoader& loader = GBaseLoader::Make<GTextLoader>();
  loader.Url = GlobalDefine::GetWebGLAssetBundleRootPath() + "/Config/version.txt";
  if (engine::Application::IsWebAddress(loader.Url)) {  // so that no cache answers
    loader.Url += "?random=" + std::to_string(engine::Random::Range(1, 1000000));
  }
  loader.OnLoadComplete.Add(
      GBaseLoader::Event::Handler::While(this, [this, callback = std::move(callback), &loader](GBaseLoader&) {
        cachePackageVersionWebGL = loader.Text();
        callback(cachePackageVersionWebGL);
      }));
  // Begun after the handler is added, so that even a load that ends at once is heard.
  loader.Load();
}

}  // namespace Game::Common
