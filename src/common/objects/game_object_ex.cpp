/*
 * Hands the copying of a template to the asset bundle manager, which takes the path first.
 */
#include "common/objects/game_object_ex.h"

#include "resources/assets/asset_bundle_manager.h"

namespace Game::Common {

engine::SceneObject* GameObjectEx::CreateInstance(SceneObject* go, const std::string& assetPath) {
  return AssetBundleManager::GetInstance().CreateGameObject(assetPath, go);
}

}  // namespace Game::Common
