#pragma once

#include "common/log/mono_singleton.h"
#include "engine/graphics/camera.h"

namespace Game::Common {

/// The camera of a special scene, for whoever needs its picture. The scene says which one it is.
class CommonSceneCamera final : public MonoSingleton<CommonSceneCamera> {
 public:
  engine::Ptr<engine::Camera> SceneCamera;

  static void Fields(auto& self, auto&& field) { field("SceneCamera", self.SceneCamera); }
};

/// The same for the anniversary's scene.
class AnniversaryAvatarSceneCamera final : public MonoSingleton<AnniversaryAvatarSceneCamera> {
 public:
  engine::Ptr<engine::Camera> AnniversaryCamera;

  static void Fields(auto& self, auto&& field) { field("AnniversaryCamera", self.AnniversaryCamera); }
};

/// Returns the camera whose picture lies behind the interface, or null.
engine::Camera* FindSceneCamera();

}  // namespace Game::Common
