#include "render/effects/follow_camera.h"

#include "world/camera/tp_camera.h"

void FollowCamera_TP::OnStart() {
  const engine::Camera* const camera = Game::Common::TPCamera::GetInstance().mainCamera.get();
  if (camera) _target = &camera->transform();
}
