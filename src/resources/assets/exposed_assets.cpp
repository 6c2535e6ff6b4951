/*
 * Registers the asset manager with scripts as a singleton class, together with its priority
 * enumeration. Lambdas adapt the calls whose C++ form doesn't suit a script, while the rest bind
 * to the methods directly. WithDefaults names the values for trailing arguments a script may leave
 * out.
 */
#include "engine/graphics/shader.h"
#include "resources/assets/asset_manager.h"
#include "script/host/binding.h"

namespace script {

using namespace Game::Common;

void ExposeAssetManager(lua_State* lua) {
  // Narrows Load to the form that takes a path alone and hands back a plain engine object.
  constexpr auto load = [](AssetManager& assets, const std::string& path) { return assets.Load(path); };
  constexpr auto initForWebGl = [](AssetManager&, const VoidDelegate&) {};  // only its archives start there
  // Does the same as the bound RemoveCallback, under a second name that scripts can use.
  constexpr auto removeRequest = [](AssetManager& assets, const std::string& path, const LoadComplete& onComplete) {
    assets.RemoveCallback(path, onComplete);
  };
  Enumeration<EPriorityLevel>(lua, "EPriorityLevel");
  // UnloadBundle is bound as two forms under one name: without arguments, or with a name and a
  // flag that defaults to false.
  Class<AssetManager>(lua, "Game.Common.Load.AssetManager")
      .Singleton()
      .Fields<&AssetManager::MAX_ASSET_REQUET_PER_FRAME>()
      .Property<[] { return false; }>("IsLogLoadEnabled")
      .Method<initForWebGl>("InitForWebGL")
      .Methods<&AssetManager::Destroy, &AssetManager::SetMaxProcessAsynCount, &AssetManager::UpdateFrame,
               &AssetManager::Clear, &AssetManager::Dispose, &AssetManager::IsLoading, &AssetManager::LoadShader>()
      .Method<load>("Load")
      .Method<WithDefaults<&AssetManager::LoadAsync, Empty{}, EPriorityLevel::Medium, true>{}>("LoadAsync")
      .Method<WithDefaults<&AssetManager::LoadBatchAssetAsync, Empty{}, true, EPriorityLevel::Medium>{}>(
          "LoadBatchAssetAsync")
      .Methods<&AssetManager::RemoveCallback, &AssetManager::RemoveBatchCallback>()
      .Method<removeRequest>("RemoveAssetRequestCallback")
      .Method<Overload<void()>(&AssetManager::UnloadBundle),
              WithDefaults<Overload<void(const std::string&, bool)>(&AssetManager::UnloadBundle), false>{}>(
          "UnloadBundle")
      .Method<WithDefaults<&AssetManager::UnloadUnusedAssets, true>{}>("UnloadUnusedAssets");
}

}  // namespace script
