/*
 * Hands out copies of shadow templates, each loaded on the first request for its name.
 */
#include "entity/projector_shadow_manager.h"

#include "engine/scene/scene.h"
#include "resources/assets/resource_load_version.h"

namespace Game::Logic::Entity {

engine::SceneObject* ProjectorShadowManager::GetShadowEffectObj(const std::string& shadowName) {
  const auto [found, isNew] = templates_.try_emplace(shadowName);
  // A failed load leaves a null entry, which keeps later calls from trying again.
  if (isNew) found->second = Common::ResourceLoadVersion::Load<engine::SceneObject>("Template/" + shadowName);
  return found->second ? &engine::Scene::Clone(*found->second) : nullptr;
}

}  // namespace Game::Logic::Entity
