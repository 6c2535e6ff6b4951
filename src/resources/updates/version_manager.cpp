/*
 * Reads the package's compatibility number and restarts the scripts.
 */
#include "resources/updates/version_manager.h"

#include "core/parse.h"
#include "engine/device/application.h"
#include "resources/assets/res_loader.h"
#include "resources/downloads/auto_load_manager.h"
#include "script/host/call.h"

namespace Game::Common {

int VersionManager::GetCurrentPackageVersion() const {
  const auto text = ResLoader::SyncReadBytesByPath(engine::Application::packagePath + "/Config/compatibleversion.txt");
  return text ? core::ParseNumber<int>(*text) : 0;
}

void VersionManager::ReLoad() {
  // Done before GameStart is required, so that the list is in place by then.
  if (isCompatible()) AutoLoadManager::GetInstance().InitCompatibleScriptFileList();
  if (script::LuaState* const scripts = script::RunningState()) scripts->Require("GameStart");
  // Looked up only after GameStart has been required, and skipped when there is no such function.
  if (script::HasFunction("GameControl.Dispose")) script::Call("GameControl.Dispose");
}

}  // namespace Game::Common
