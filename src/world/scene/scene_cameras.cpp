/*
 * Picks one camera by trying the sources in a fixed order, each only if its singleton exists; a
 * source without a usable camera passes the question on.
 */
#include "world/scene/scene_cameras.h"

#include "showcase/avatar_scene.h"
#include "showcase/avatar_scene_manager.h"
#include "world/camera/tp_camera.h"

namespace Game::Common {

/// The first that there is: special scenes come before the player's own view.
engine::Camera* FindSceneCamera() {
  if (AvatarSceneManager::HasInstance()) {
    const AvatarScene* const stage = AvatarSceneManager::GetInstance().currentAvatarScene();
    if (stage && stage->avatarCamera()) return stage->avatarCamera();
  }
  if (AnniversaryAvatarSceneCamera::HasInstance()) {
    // It also has to be active and enabled; a camera that is switched off must not hide those
    // below.
    const auto& camera = AnniversaryAvatarSceneCamera::GetInstance().AnniversaryCamera;
    if (camera && camera->activeAndEnabled()) return camera.get();
  }
  if (CommonSceneCamera::HasInstance()) {
    if (const auto& camera = CommonSceneCamera::GetInstance().SceneCamera) return camera.get();
  }
  if (TPCamera::HasInstance() && TPCamera::GetInstance().active()) return TPCamera::GetInstance().mainCamera.get();
  // The last resort, whose result may be null.
  return engine::Camera::main();
}

}  // namespace Game::Common
