/*
 * Registers two load managers with Lua as singletons. AddSet binds the counters and calls that
 * both have, which gives them the same script names in both. ExposePreload then adds what each
 * manager has for itself.
 */
#include "resources/downloads/top_level_load_manager.h"
#include "script/host/binding.h"
#include "ui/preload_manager.h"

namespace script {

namespace {

using namespace Game::Common;

/// What both managers count.
template <class T>
Class<T>& AddSet(Class<T>&& type) {
  // The result refers to the caller's temporary, which lives only until the end of the full
  // statement. Further members must be chained there, and the reference must not be kept.
  return type.Singleton()
      .template Field<&T::mAssets>("mAssets")
      .template Properties<&T::totalCount, &T::totalSize, &T::loadedSize, &T::arrivedSize, &T::totalSceneSize,
                           &T::loadedSceneSize>()
      .template Methods<&T::Start, &T::Finish, &T::AddFileItem, &T::RemoveFileItem, &T::IsFinish, &T::IsSceneLoaded>();
}

}  // namespace

void ExposePreload(lua_State* lua) {
  using Preload = PreloadManager;
  using TopLevel = TopLevelLoadManager;
  AddSet(Class<Preload>(lua, "Game.Common.Load.PreloadManager"))
      .Methods<&Preload::AddAsset, &Preload::RemoveAsset, &Preload::AddAssets, &Preload::RemoveAssets,
               &Preload::AddScene, &Preload::AddSceneAssociatePanel, &Preload::RemoveScene,
               &Preload::CheckSceneLoadFinished, &Preload::GetLoadingAssetName, &Preload::CheckDownLoadingAssets>();
  AddSet(Class<TopLevel>(lua, "Game.Common.Load.TopLevelLoadManager"))
      .Methods<&TopLevel::Clear, &TopLevel::AddDownLoadAsset, &TopLevel::CancelDownLoadAsset>();
}

}  // namespace script
