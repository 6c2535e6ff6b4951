#pragma once

#include <string>

#include "common/log/singleton.h"
#include "engine/graphics/shader.h"
#include "resources/assets/asset_waiters.h"
#include "resources/assets/loader_path_manager.h"

namespace Game::Logic::Loader {

using Common::EResourceType;

/// Loads materials for widgets; who asks for the same one shares the load. Main thread only.
class MaterialLoader : public Common::Singleton<MaterialLoader> {
 public:
  using LoaderComplete = AssetWaiters<engine::Material>::LoaderComplete;

  /// Calls back before it returns when the material is on the device, unless that is a weak one.
  void LoadTexture(const std::string& matName, LoaderComplete completeFun,
                   EResourceType resType = EResourceType::Default);
  /// Forgets a requester who gives up.
  void Recycle(const std::string& matName, EResourceType type, const LoaderComplete& completeFun);
  void Clear() { waiters_.Clear(); }

 private:
  AssetWaiters<engine::Material> waiters_;
};

/// The same for the textures of widgets, which always come later.
class UITextureLoadManager : public Common::Singleton<UITextureLoadManager> {
 public:
  using LoaderComplete = AssetWaiters<engine::Texture>::LoaderComplete;

  void LoadTexture(const std::string& texName, LoaderComplete completeFun,
                   EResourceType resType = EResourceType::Default);
  void Recycle(const std::string& texName, EResourceType type, const LoaderComplete& completeFun);
  void Clear() { waiters_.Clear(); }

 private:
  AssetWaiters<engine::Texture> waiters_;
};

}  // namespace Game::Logic::Loader
