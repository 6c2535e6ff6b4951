#include "world/scene/special_scenes.h"

#include "client/game_start.h"
#include "engine/scene/scene.h"
#include "startup/service_manager.h"

namespace Game::Common {

void MediaPlayManager::OnStart() {
  ServiceManager::CreateInstance();
}
void MediaPlayManager::PlayerEnd() {
  engine::Scene::Unload();
  OpenStartScene();
}

void HeroSummonScene::OnCreate() {
  object().KeepAcrossLoads();
}
void HeroSummonScene::OnStopped(engine::Director* pd, engine::Delegate<engine::Director&> stopped) {
  if (pd) pd->stopped.Add(std::move(stopped));
}

}  // namespace Game::Common
