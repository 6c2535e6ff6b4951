#include "entity/view/bind_effect_hook.h"

#include "entity/fight_object_behaviour.h"
#include "world/scene/map_manager.h"

void BindEffectHook::OnCreate() {
  if (auto* const model = object().Get<FightObjectBehaviour>()) model->bindEffectHook = this;
}

bool BindEffectHook::CanBindEffect(const std::string& effectPath) const {
  using Game::Common::MapManager;
  if (!MapManager::HasInstance()) return true;
  const auto scene = MapManager::GetInstance().sceneType();
  return std::ranges::none_of(blocks, [&](const BindEffectBlock& block) {
    return block.effectPath == effectPath &&
           std::ranges::find(block.blockedSceneType, scene) != block.blockedSceneType.end();
  });
}
