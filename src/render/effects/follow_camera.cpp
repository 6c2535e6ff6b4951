/*
 * Looks the camera up once, at the start, and follows it.
 */
#include "render/effects/follow_camera.h"

#include "world/camera/tp_camera.h"

void FollowCamera_TP::OnStart() {
  if (engine::Camera* const camera = Game::Common::TPCamera::FindCamera()) _target = &camera->transform();
}
