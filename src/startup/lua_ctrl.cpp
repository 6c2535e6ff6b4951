/*
 * Brings the script runtime up and down in a fixed order: interpreter and libraries, then the data
 * stores, then language and first script. Init runs these steps as one unit through
 * ScriptCalls::WhenIdle, and Restart disposes of the interpreter before it goes through Init
 * again.
 */
#include "startup/lua_ctrl.h"

#include <algorithm>

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/settings/player_prefs_ex.h"
#include "common/state/game_state_manager.h"
#include "engine/device/application.h"
#include "resources/file_system.h"
#include "resources/file_system_path.h"
#include "resources/updates/update_trial.h"
#include "script/host/call.h"
#include "script/host/game_control.h"
#include "script/host/lua_instance.h"
#include "script/host/script_calls.h"
#include "script/libs/libraries.h"
#include "startup/installed_data.h"

namespace script {

using namespace Game::Common;

void LuaCtrl::Init(bool isUpdate) {
  const auto start = [isUpdate] {
    InitLuaState();
    InitFileSystem(isUpdate);
    InitLuaScript(isUpdate);
  };
  ScriptCalls::WhenIdle([start] {
    // This has to come before start: a dropped update is replaced by the package's scripts when
    // InitFileSystem opens the stores.
    if (!UpdateTrial::Enter()) InstalledData::DropUpdate();
    try {
      start();
    } catch (const std::exception&) {
      // A second attempt makes sense only if there was an update to drop; otherwise the same
      // scripts would fail again. The second start is not guarded, so its exception leaves this
      // function.
      if (engine::Application::quitRequested() || !InstalledData::DropUpdate()) throw;
      engine::Log::Failure("starting the scripts of an update, which the package's replace now");
      start();
    }
  });
}

void LuaCtrl::InitLuaState() {
  ScriptCalls::WhenIdle([] { GameStateManager::GetInstance().ForgetNamedState(); });  // the new one has entered none
  LuaInstance::Instance().Init(GetLuaPath());
  // The libraries are added to the running state, so the interpreter must have been set up first.
  ScriptCalls::WhenIdle(RegisterClass);
}

void LuaCtrl::RegisterClass() {
  lua_State* const lua = RunningState()->L();
  for (auto* add : {AddLuaNetwork, AddLuaNTools, AddLuaUtil, AddLuaDebug, AddLuaVector3}) add(lua);
}

void LuaCtrl::InitFileSystem(bool isUpdate) {
  // Opened before the first script is required, because this may still copy the stores; if it
  // throws, no script is started.
  InstalledData::Open();
  if (isUpdate) FileSystem::Init(FileSystemPath::updatePath, EFileSysType::UPDATE);
  FileSystem::FileSysType = isUpdate ? EFileSysType::UPDATE : EFileSysType::SCRIPT;
}

void LuaCtrl::InitLuaScript(bool isUpdate) {
  GameControl::GetInstance().SetLanguage(PlayerPrefsEx::language());
  RunningState()->Require(isUpdate ? "StartUpdater" : "GameStart");
}

void LuaCtrl::Restart() {
  ClearClickEffect.Push();
  // The stores are closed and opened again in one step, for which a download that is being written waits.
  if (LuaInstance::HasInstance()) LuaInstance::Instance().Dispose();
  // Also after an update the scripts go on with "GameStart", not with the updater.
  Init(false);
}

void LuaCtrl::Close() {
  ScriptCalls::WhenIdle([] { InstalledData::Close(); });
  if (LuaInstance::HasInstance()) LuaInstance::Instance().Dispose();
}

const std::string& LuaCtrl::GetDataRootPath() {
  static std::string root;
  // The one static string is written anew by each call, so a reference kept from earlier changes
  // with it. A data path of C:\Game gives C:/Game/.
  root = engine::Application::dataPath() + "/";
  std::replace(root.begin(), root.end(), '\\', '/');
  return root;
}

}  // namespace script
