#include "render/effects/follow_camera.h"

#include "world/camera/tp_camera.h"

void FollowCamera_TP::OnStart() {
  using Game::Common::TPCamera;
  if (!TPCamera::HasInstance()) return;
  if (const auto& camera = TPCamera::GetInstance().mainCamera) _target = &camera->transform();
}
