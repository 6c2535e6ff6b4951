#pragma once

#include <memory>
#include <string>
#include <vector>

#include "assets/archive.h"
#include "engine/graphics/texture.h"
#include "resources/web/g_web_loaders.h"

namespace Game::Common {

/// Loads a picture from the web, the package or a file.
class GTextureLoader final : public GBinaryLoader {
 public:
  /// Whoever wants to keep it takes it inside the completion callback.
  std::unique_ptr<engine::Texture> texture;

 private:
  bool Take() override;
};

/// The same for an archive.
class GAssetBundleLoader final : public GBinaryLoader {
 public:
  /// Returns the archive, which is open from the first call on; whoever asks unloads it. Null for bytes that are no
  /// archive.
  assets::Archive* AssetBundle();

 private:
  engine::Ptr<assets::Archive> archive_;
};

/// Base class of loaders that wait for the engine.
class GOperationLoader : public GBaseLoader {
 public:
  float Progress() const override { return progress_; }
  bool IsFinished() const override;
  void OnTick() override;

 protected:
  /// Waits for all of them.
  void Begin(std::vector<std::shared_ptr<assets::Pending>> operations);
  const std::vector<std::shared_ptr<assets::Pending>>& operations() const { return operations_; }

 private:
  std::vector<std::shared_ptr<assets::Pending>> operations_;
};

/// Loads an asset of an open archive. Without IsAsync only GetAsset does, at once.
class GAssetLoader : public GOperationLoader {
 public:
  engine::Ptr<assets::Archive> assetBundle;
  std::string assetName;  // in full, such as "assets/resources/ui/panel/login_panel.lua"

  void Load() override;
  /// Null before it is there, and for one of another kind.
  template <class T>
  T* GetAsset() const {
    if (!IsAsync) return assetBundle ? assetBundle->Load<T>(assetName) : nullptr;
    return IsFinished() ? dynamic_cast<T*>(operations().front()->result.get()) : nullptr;
  }
};

/// Loads all assets of an open archive, in the same way.
class GAllAssetLoader final : public GOperationLoader {
 public:
  engine::Ptr<assets::Archive> assetBundle;

  void Load() override;
  /// Returns those of one kind, in alphabetical order; none before they are there.
  template <class T>
  std::vector<T*> GetAllAssets() const {
    std::vector<T*> all;
    const auto add = [&](engine::Object* asset) {
      if (T* const fits = dynamic_cast<T*>(asset)) all.push_back(fits);
    };
    if (IsAsync && IsFinished()) {
      for (const auto& each : operations()) add(each->result.get());
    } else if (!IsAsync && assetBundle) {
      for (const std::string& name : assetBundle->names()) add(assetBundle->Load(name));
    }
    return all;
  }
};

/// Opens an archive that is a file; with IsAsync in a later frame, else inside Load. Whoever asks for the archive
/// unloads it.
class GAssetBundleFromFileLoader final : public GOperationLoader {
 public:
  void Load() override;
  /// Null for a file that is no archive.
  assets::Archive* AssetBundle() const;
};

enum class LoadSceneMode : int { Single = 0, Additive = 1 };

/// Loads a scene of the package, in place of the present one or beside it.
class GSceneLoader final : public GOperationLoader {
 public:
  std::string SceneName;
  LoadSceneMode Mode = LoadSceneMode::Single;

  void Load() override;
};

}  // namespace Game::Common
