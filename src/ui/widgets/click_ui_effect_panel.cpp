/*
 * Starts a particle effect when the first touch begins, then moves it under the finger; the notice
 * ClearClickEffect disposes of the effect.
 */
#include "ui/widgets/click_ui_effect_panel.h"

#include "common/events/notices.h"
#include "engine/device/input.h"
#include "engine/graphics/camera.h"
#include "engine/ui/touch_camera.h"
#include "ui/effects/ui_particle_controller.h"

using namespace Game::Common;

void ClickUIEffectPanel::OnAwake() {
  UIPanelBase::OnAwake();
  ClearClickEffect.Hear<&ClickUIEffectPanel::Clear>(this);
}
void ClickUIEffectPanel::Clear() {
  if (particleController) particleController->Dispose();
}

void ClickUIEffectPanel::OnUpdate() {
  constexpr float kDepth = 4;  // in front of the camera
  const auto& touches = engine::Input::touches;
  // Further fingers start nothing, nor does a first touch that is past its beginning.
  if (touches.empty() || touches[0].phase != engine::Input::Touch::Phase::Began) return;
  if (particleController) particleController->Play(ignoreTimeScale);
  const auto* const eye = engine::UI::TouchCamera::main();
  const auto* const camera = eye ? eye->object().Get<engine::Camera>() : nullptr;
  // The effect has been started by now, so without a camera it plays where it was last put.
  if (!camera || !effectTransform) return;
  effectTransform->SetPosition(camera->ScreenToWorld({touches[0].position.x, touches[0].position.y, kDepth}));
}
