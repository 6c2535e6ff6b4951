/*
 * Ties the developer tools into the program as a module: one hook exposes script functions, the
 * other creates the tool singletons and then runs a Lua file of commands.
 */
#include "core/module.h"

#include "devtools/automation_server.h"
#include "devtools/debugger.h"
#include "devtools/game_console.h"
#include "devtools/gm_command.h"
#include "engine/files/file.h"
#include "script/host/call.h"

namespace script {
void ExposeTools(lua_State* lua);
}  // namespace script

namespace {

using namespace Game::Utility;

/// The game's own commands are read anew at each start.
void Start() {
  Debugger::CreateInstance();
  GMCommand::CreateInstance();
  GameConsole::CreateInstance();
  AutomationServer::CreateInstance();
  const auto commands = engine::ReadFile(GAME_FOLDER "/../src/devtools/commands.lua");
  // Without the file's text or a running script state this step is skipped, and the tools start
  // all the same.
  if (commands && script::RunningState()) script::RunningState()->DoString(*commands);
}

}  // namespace

extern const core::Module devtools_module{.expose = {script::ExposeTools}, .start = Start};
