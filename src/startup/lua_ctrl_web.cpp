/*
 * Downloads the one script archive and then starts Lua from it. InitOnWebGL opens the archive into
 * scriptLoader and goes on to Finish, which waits until script calls are idle; from then on
 * ReadBytesFromScriptAssetBundle serves single scripts out of it. isScriptLoading is set only
 * while a download runs, and an archive that is already open is used again without another
 * download.
 */
#include "assets/archive.h"
#include "assets/text_asset.h"
#include "common/events/client_event_manager.h"
#include "common/settings/global_define.h"
#include "core/utf8.h"
#include "engine/log.h"
#include "resources/web/g_web_loaders.h"
#include "script/host/script_calls.h"
#include "startup/lua_ctrl.h"

/// How the scripts start where there are no stores: from one archive that holds all of them.
namespace script {

using namespace Game::Common;

namespace {

bool isScriptLoading = false;

void Finish(const std::function<void()>& onInitComplete, bool isUpdate) {
  isScriptLoading = false;
  ScriptCalls::WhenIdle([onInitComplete, isUpdate] {
    // The state comes before the scripts that run in it, and the callback last, so that it finds
    // them started.
    LuaCtrl::InitLuaState();
    LuaCtrl::InitLuaScript(isUpdate);
    if (onInitComplete) onInitComplete();
  });
}

}  // namespace

void LuaCtrl::InitOnWebGL(std::function<void()> onInitComplete, bool isUpdate) {
  if (isScriptLoading) return;
  if (scriptLoader) return Finish(onInitComplete, isUpdate);
  isScriptLoading = true;
  GBinaryLoader& loader = GBaseLoader::Make<GBinaryLoader>();
  loader.Url = GlobalDefine::GetWebGLAssetBundleRootPath() + "/assetbundle/script/luascripts";
  loader.OnLoadProgress.Add([](GBaseLoader& load) {
    ClientEventManager::GetInstance().PushEvent(GELoginProgress, {load.Progress(), 1});
  });
  loader.OnLoadComplete.Add([&loader, onInitComplete = std::move(onInitComplete), isUpdate](GBaseLoader&) {
    engine::Log::Info("InitOnWebGL : " + loader.Url);
    scriptLoader = assets::Archive::Open(loader.Content());
    Finish(onInitComplete, isUpdate);
  });
  // Clearing the flag lets a later call try again; onInitComplete is not called for the failed
  // one.
  loader.OnLoadError.Add([](GBaseLoader&) { isScriptLoading = false; });
  loader.Load();
}

std::optional<core::Bytes> LuaCtrl::ReadBytesFromScriptAssetBundle(const std::string& assetName) {
  // Only the asset name is put in lower case: "Main/Login" is looked up as
  // "assets/lua/script/main/login". Without an open archive nothing is found.
  const auto* const script =
      scriptLoader ? scriptLoader->Load<assets::TextAsset>("assets/lua/script/" + core::LowerCase(assetName)) : nullptr;
  return script ? std::optional(core::Bytes{script->text}) : std::nullopt;
}

}  // namespace script
