/*
 * Registers itself with the model beside it and tells which effects may show in the present scene.
 */
#include "entity/view/bind_effect_hook.h"

#include "common/state/present_map.h"
#include "entity/fight_object_behaviour.h"

void BindEffectHook::OnCreate() {
  if (auto* const model = object().Get<FightObjectBehaviour>()) model->bindEffectHook = this;
}

bool BindEffectHook::CanBindEffect(const std::string& effectPath) const {
  const auto scene = Game::Common::presentMap.type;
  // An effect that no block names is allowed; one matching block that lists the scene forbids it.
  return std::ranges::none_of(blocks, [&](const BindEffectBlock& block) {
    return block.effectPath == effectPath &&
           std::ranges::find(block.blockedSceneType, scene) != block.blockedSceneType.end();
  });
}
