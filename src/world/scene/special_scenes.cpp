#include "world/scene/special_scenes.h"

#include "client/game_start.h"
#include "engine/scene/scene.h"
#include "startup/service_manager.h"

namespace Game::Common {
namespace {

engine::Routine WatchEnds(engine::Ptr<engine::Animation> player, engine::Delegate<engine::Animation*> stopped) {
  for (bool wasPlaying = player->isPlaying(); player; co_await engine::NextFrame()) {
    const bool isPlaying = player->isPlaying();
    if (std::exchange(wasPlaying, isPlaying) && !isPlaying) stopped(player.get());
  }
}

}  // namespace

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
void HeroSummonScene::OnStopped(engine::Animation* pd, engine::Delegate<engine::Animation*> stopped) {
  if (pd) StartRoutine(WatchEnds(pd, std::move(stopped)));
}

}  // namespace Game::Common
