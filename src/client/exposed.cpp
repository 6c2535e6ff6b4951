#include "assets/packaged.h"
#include "client/game_framework.h"
#include "engine/scene/scene.h"
#include "script/host/binding.h"

namespace script {

void ExposeClient(lua_State* lua) {
  Class<engine::Scene>(lua, "Engine.Scene")
      .Method<WithDefaults<&assets::LoadScene, false>{}>("Load")
      .Methods<&engine::Scene::Unload>();
  Class<Game::Common::GameFramework, engine::Component>(lua, "Game.Framework.GameFramework")
      .Singleton()
      .Methods<&Game::Common::GameFramework::InitCoreSys, &Game::Common::GameFramework::StartUp>()
      .Property<&Game::Common::GameFramework::enableLocalService, &Game::Common::GameFramework::SetEnableLocalService>(
          "enableLocalService")
      .Fields<&Game::Common::GameFramework::IsInBattleEditor>();
}

}  // namespace script
