/*
 * Points the camera at the table or at a battle scene, finds interface points over the table, and
 * plays effects. Both camera views go through ShowFrom, which applies the same scale to each, and
 * spawned effects are copies that leave their template untouched.
 */
#include "engine/graphics/camera.h"
#include "engine/scene/scene.h"
#include "engine/ui/touch_camera.h"
#include "minigames/pinball/pinball_fight_control.h"
#include "minigames/pinball/pinball_manager.h"
#include "render/effects/effect_controller.h"
#include "world/camera/camera_adjust.h"

// Where the camera looks, and effects.
namespace Game::Logic {

using engine::Vector3;

void PinballManager::SetTableState(bool shown) {
  if (foreGroundRoot) foreGroundRoot->object().SetActive(shown);
}

float PinballManager::cameraScale() const {
  return m_CameraAdjust ? m_CameraAdjust->scale() : 1;
}

void PinballManager::ShowFrom(Vector3 place, float size) {
  if (!cam) return;
  cam->transform().SetPosition(place);
  // A size of 5.45 at a scale of 1.2 shows 6.54.
  cam->orthographicSize = size * cameraScale();
}

void PinballManager::ChangeScene(int type, int sceneId) {
  // Numbers other than Battle show the table, and sceneId is then ignored.
  if (type != static_cast<int>(SceneType::Battle)) return ShowFrom(pinballCamPos, pinballCamSize);
  if (PinballFightControl::instance) PinballFightControl::instance->CreateScene(sceneId);
  ResetCamra();
}
void PinballManager::ResetCamra() {
  ShowFrom(battleCamPos, battleCamSize);
}

Vector3 PinballManager::ConvertPos(Vector3 position) const {
  const engine::Camera* const eye = engine::UI::TouchCamera::camera();
  if (!cam || !eye) return {};
  // The two cameras share only the screen, so the point goes from the table's world to the screen
  // and from there into the interface's world.
  const Vector3 point = eye->ScreenToWorld(cam->WorldToScreen(position));
  return {point.x, point.y, 0};
}

void PinballManager::ShowResetEffect() {
  if (bgTrans) SpawnVFX(psResetTmpl, bgTrans->position(), effectRoot, engine::kOne);
}
void PinballManager::ShowDZBGEffect() {
  if (psDZBj) psDZBj->Play();
}

void PinballManager::SpawnVFX(const engine::Ptr<EffectController>& effect, Vector3 position,
                              const engine::Ptr<engine::Transform>& parent, Vector3 localScale) {
  if (!effect) return;
  engine::SceneObject& copy = engine::Scene::Clone(effect->object(), parent ? &parent->object() : nullptr);
  // Position and rotation are set in the world after the parent is known, so the parent's own
  // place does not shift the effect; the scale stays relative to it.
  copy.transform().SetPosition(position);
  copy.transform().SetRotation({});
  copy.transform().localScale = localScale;
  copy.SetActive(true);
  if (auto* const player = copy.Get<EffectController>()) player->Play();
}

}  // namespace Game::Logic
