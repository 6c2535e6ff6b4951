#include "client/game_framework.h"
#include "script/host/binding.h"
#include "script/host/exposures.h"

namespace script {

void ExposeClient(lua_State* lua) {
  Class<Game::Common::GameFramework, engine::Component>(lua, "Game.Framework.GameFramework")
      .Singleton()
      .Method<&Game::Common::GameFramework::InitCoreSys>("InitCoreSys")
      .Method<&Game::Common::GameFramework::StartUp>("StartUp")
      .Property<&Game::Common::GameFramework::enableLocalService, &Game::Common::GameFramework::SetEnableLocalService>(
          "enableLocalService")
      .Field<&Game::Common::GameFramework::IsInBattleEditor>("IsInBattleEditor");
}

}  // namespace script
