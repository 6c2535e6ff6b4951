/*
 * Both classes build a path from name and kind, queue the callback under it, and let the waiters
 * share one load. MaterialLoader first tries to finish at once, while UITextureLoadManager goes
 * straight to the later load.
 */
#include "resources/assets/material_loader.h"

#include "common/state/quality_levels.h"
#include "resources/downloads/down_utils.h"

namespace Game::Logic::Loader {

using Common::LoaderPathManager;

void MaterialLoader::LoadTexture(const std::string& matName, LoaderComplete completeFun, EResourceType resType) {
  const std::string path = LoaderPathManager::GetAssetPath(matName, resType);
  // The callback is queued before the load, so that the immediate delivery below reaches it too.
  waiters_.Add(path, std::move(completeFun));
  if (!QualityLevels::IsHardWareLowQuality() && Common::DownUtils::CheckIsInPack(path)) {
    engine::Object* const asset = Common::AssetManager::GetInstance().Load(path);
    // A null asset falls through to LoadLater, so the requester stays queued.
    if (asset) return waiters_.Deliver(path, asset);
  }
  waiters_.LoadLater(path);
}

void MaterialLoader::Recycle(const std::string& matName, EResourceType type, const LoaderComplete& completeFun) {
  // The name and kind must build the same path as in LoadTexture, or the callback isn't found.
  waiters_.Remove(LoaderPathManager::GetAssetPath(matName, type), completeFun);
}

void UITextureLoadManager::LoadTexture(const std::string& texName, LoaderComplete completeFun, EResourceType resType) {
  const std::string path = LoaderPathManager::GetAssetPath(texName, resType);
  waiters_.Add(path, std::move(completeFun));
  waiters_.LoadLater(path);
}

void UITextureLoadManager::Recycle(const std::string& texName, EResourceType type, const LoaderComplete& completeFun) {
  waiters_.Remove(LoaderPathManager::GetAssetPath(texName, type), completeFun);
}

}  // namespace Game::Logic::Loader
