#include "world/scene/world_boss_scene_camera.h"

#include "engine/scene/scene_object.h"

namespace Game::Common {

void WorldBossSceneCamera::Rest(float from, float seconds) {
  if (!cameraAni) return;
  cameraAni->SetEnabled(true);
  cameraAni->Play("boss_ui", 0, from);
  cameraAni->Evaluate(seconds);
  cameraAni->SetEnabled(false);
}

void WorldBossSceneCamera::SetToFirstFrame() {
  Rest(0, 0);
}
void WorldBossSceneCamera::SetToLastFrame() {
  Rest(0.5f, 4);
}
void WorldBossSceneCamera::PlayCameraAnimation() {
  if (!cameraAni) return;
  cameraAni->SetEnabled(true);
  cameraAni->Play("boss_ui", 0, 0);
}
void WorldBossSceneCamera::CameraSetActive(bool state) {
  for (std::size_t i = 0; i < transform().childCount(); ++i) transform().child(i).object().SetActive(state);
}
void WorldBossSceneCamera::Ontart() {
  if (eventReceiver) eventReceiver->OnStart();
}

}  // namespace Game::Common
