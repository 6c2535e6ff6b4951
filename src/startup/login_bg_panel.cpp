/*
 * Plays the animated login scene in steps that the clips themselves trigger. OnShow starts the
 * opening clips with the second look of the avatar; the events then arrive through
 * LoginAnimationEvent, change the look, move on to the lasting clips and bring in the logo.
 * Readiness is told at the change of clips, not at the end.
 */
#include "startup/login_bg_panel.h"

#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"
#include "engine/animation/animation.h"
#include "engine/graphics/camera.h"
#include "render/effects/effect_controller.h"

namespace Game::Common {

void CLoginBgPanel::OnAwake() {
  if (animationEvent) animationEvent->eventReceiver = this;
}
void CLoginBgPanel::OnRemove() {
  // The event component holds a plain pointer, which would dangle once this panel is gone.
  if (animationEvent) animationEvent->eventReceiver = nullptr;
}

void CLoginBgPanel::OnShow() {
  for (const auto& part : bone2DAvatarObjects) {
    if (part) part->SetLayerOfAll(LayerDefine::Bone2DAvatar);
  }
  if (logoAnimation) logoAnimation->object().SetActive(false);
  isPlayed_ = false;
  ShowAvatar(false);
  PlayAnimation(0);
  if (mainCamera) mainCamera->SetEnabled(true);
}

// Index 0 is the opening and 1 the lasting part; camera and avatar share the index so that they
// change together.
void CLoginBgPanel::PlayAnimation(std::size_t index) {
  if (cameraAnimation) cameraAnimation->Play(cameraAnimations[index]);
  if (avatarAnimation) avatarAnimation->Play(avatarAnimations[index]);
}
void CLoginBgPanel::ShowAvatar(bool first) {
  if (sprite01) sprite01->SetActive(first);
  if (sprite02) sprite02->SetActive(!first);
}

void CLoginBgPanel::OnAnimationStart() {
  if (effectController) effectController->Play(true, true, 0, 0);
}
void CLoginBgPanel::OnSwitchAvatar() {
  ShowAvatar(true);
}
void CLoginBgPanel::OnSwitchAnimation() {
  PlayAnimation(1);
  TellReady();
}
void CLoginBgPanel::OnFinish() {
  // Only the first finish after OnShow starts the logo; the flag is set even when there is no
  // logo.
  if (std::exchange(isPlayed_, true) || !logoAnimation) return;
  logoAnimation->object().SetActive(true);
  logoAnimation->Play();
}

void CLoginBgPanel::OnClose() {
  GameDebugLog::Log("CLoginBgPanel->OnClose.");
  if (mainCamera) mainCamera->SetEnabled(false);
}

}  // namespace Game::Common
