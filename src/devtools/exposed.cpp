#include "devtools/game_console.h"
#include "devtools/gm_command.h"
#include "script/host/binding.h"

namespace script {

void ExposeTools(lua_State* lua) {
  using namespace Game::Utility;
  Class<GMClientInterface>(lua, "GMClientInterface").Methods<&GMClientInterface::AddCmd, &GMClientInterface::CallCmd>();
  Class<GMCommand, engine::Component>(lua, "GMCommand")
      .Singleton()
      .Fields<&GMCommand::gmUrl, &GMCommand::playerId>()
      .Properties<&GMCommand::CurCmdId, &GMCommand::NextCmdId>()
      .Methods<&GMCommand::ExecuteCmd>();
  Class<GameConsole, engine::Component>(lua, "GameConsole")
      .Singleton()
      .Property<&GameConsole::Enable, &GameConsole::SetEnable>("Enable");
}

}  // namespace script
