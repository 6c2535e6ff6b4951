/*
 * Registers the developer tools with the Lua interpreter, so that scripts can run commands, switch
 * the console and the debug shapes and reach the debugger's fields. ExposeTools only binds names
 * to members; what a call does stays in the tool classes.
 */
#include "devtools/debug_draw_manager.h"
#include "devtools/debugger.h"
#include "devtools/game_console.h"
#include "devtools/gm_command.h"
#include "entity/entity_base.h"
#include "script/host/binding.h"

namespace script {

void ExposeTools(lua_State* lua) {
  using namespace Game::Utility;
  Class<GMClientInterface>(lua, "GMClientInterface").Methods<&GMClientInterface::AddCmd, &GMClientInterface::CallCmd>();
  Class<GMCommand, engine::Component>(lua, "Game.Utility.GMCommand")
      .Singleton()
      .Fields<&GMCommand::gmUrl, &GMCommand::playerId>()
      .Properties<&GMCommand::CurCmdId, &GMCommand::NextCmdId>()
      .Methods<&GMCommand::ExecuteCmd>();
  // Bound through the setter and not as a plain field, because SetEnable also rebuilds the menu on
  // opening and saves the commands on closing.
  Class<GameConsole, engine::Component>(lua, "GameConsole")
      .Singleton()
      .Property<&GameConsole::Enable, &GameConsole::SetEnable>("Enable");
  using D = DebugDrawManager;
  Class<D, engine::Component>(lua, "DebugDrawManager")
      .Singleton()
      .Property<&D::enable, &D::SetEnable>("enable")
      .Property<&D::actionBoundsEnable, &D::SetActionBoundsEnable>("actionBoundsEnable")
      .Methods<&D::AddDebugDrawLine, &D::AddDebugDrawCube, &D::AddDebugDrawCircle, &D::AddDebugDrawSector,
               &D::AddDebugDrawRectangle, &D::Clear>();
  Class<Debugger, engine::Component>(lua, "Debugger")
      .Singleton()
      .Fields<&Debugger::AllowDebugging, &Debugger::mayRunScripts, &Debugger::testAdUnit>();
}

}  // namespace script
