/*
 * Plays the login film and swaps it for a still cover while it is paused. OnShow leads to
 * StartVideo, which prepares the clip; playing starts, and readiness is told, when the player
 * reports that it is prepared. The pause notice stops the film, moves the login panel away and
 * covers the screen with a blurred picture rendered from the film's camera; the resume notice
 * reverses this. OnClose releases the clip, the handler and the channel's logo panel.
 */
#include "startup/login_video_panel.h"

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "engine/device/screen.h"
#include "engine/graphics/video_player.h"
#include "engine/ui/label.h"
#include "engine/ui/root.h"
#include "engine/ui/texture_widget.h"
#include "platform/channel.h"
#include "render/post/blur_optimized_mod.h"
#include "render/quality/game_quality.h"
#include "resources/assets/resource_load_version.h"
#include "startup/built_in_panel.h"
#include "ui/game_ui_manager.h"

namespace Game::Common {
namespace {

// Does nothing while there is no UI manager or no login panel, so pausing works before the login
// is open.
void MoveLoginPanel(engine::Vector3 position) {
  if (!GameUIManager::HasInstance()) return;
  if (UIPanelBase* const login = GameUIManager::GetInstance().GetPanel("login_panel")) {
    login->transform().localPosition = position;
  }
}

/// The part of a picture that fills the screen undistorted: x, y, width and height as shares.
engine::Vector4 PartForScreen(const engine::Texture& picture, const engine::Vector4& now) {
  const auto width = static_cast<float>(picture.width()), height = static_cast<float>(picture.height());
  // The width that the picture would need, at its full height, to have the screen's proportions.
  const float wanted = static_cast<float>(engine::Screen::width) / static_cast<float>(engine::Screen::height) * height;
  // The picture is too narrow to cut its sides: its full width is used, and y and height stay as
  // they are now.
  if (wanted >= width) return {0, now.y, 1, now.w};
  // Cuts both sides equally. For a screen of 1600 by 800 and a picture of 2500 by 1000, wanted is
  // 2000, so x is 0.1 and the width 0.8.
  return {0.5f - wanted / (2 * width), 0, wanted / width, 1};
}

}  // namespace

void CLoginVideoPanel::OnShow() {
  if (wxminiBgTex) wxminiBgTex->SetActive(false);
  if (videoCamera) {
    // Switched off first so that switching it on is a real change even if the camera was active
    // already.
    videoCamera->object().SetActive(false);
    videoCamera->object().SetActive(true);
  }
  SetProgressVisible(false);
  if (uiTex) {
    uiTex->transform().localPosition = {};
    uiTex->object().SetActive(false);
  }
  StartVideo();
  if (!Channel::Is("vn")) return;
  GameDebugLog::Log("CLoginPanel======== IsVnChannel");
  // The logo panel is kept between showings and made only when there is none.
  if (!vnPanel_) vnPanel_ = GetPanelInstance("vietnam_commonlogo_panel");
  if (vnPanel_) vnPanel_->SetActive(true);
}

void CLoginVideoPanel::StartVideo() {
  // Each way out of here without a film still tells readiness; otherwise the one waiting for
  // OnAnimationFinish would wait for ever.
  if (!videoPlayer) return TellReady();
  videoPlayer->Stop();
  videoPlayer->clip = ResourceLoadVersion::Load<engine::VideoClip>("UI/Video/login_bg");
  if (!videoPlayer->clip || !videoPlayer->clip->film) return TellReady();  // the game starts without a film as well
  const auto handler = engine::Bind<&CLoginVideoPanel::OnVideoPlayerPrepareCompleted>(this);
  // Removed before it is added, so that showing the panel again without a close does not leave the
  // handler in twice.
  videoPlayer->prepareCompleted.Remove(handler);
  videoPlayer->prepareCompleted.Add(handler);
  videoPlayer->Prepare();
}
void CLoginVideoPanel::OnVideoPlayerPrepareCompleted(engine::VideoPlayer& player) {
  GameDebugLog::Log("CLoginVideoPanel->OnVideoPlayerPrepareCompleted.");
  player.Play();
  TellReady();
}

void CLoginVideoPanel::SetProgressVisible(bool visible) {
  if (progressBg) progressBg->SetActive(visible);
  if (progressItem) progressItem->SetActive(visible);
  if (progressText) progressText->object().SetActive(visible);
}

void CLoginVideoPanel::OnRegisterEvent() {
  PauseLoginVideo.Hear<&CLoginVideoPanel::OnLoginVideoPause>(this);
  ResumeLoginVideo.Hear<&CLoginVideoPanel::OnLoginVideoResume>(this);
}

void CLoginVideoPanel::OnLoginVideoPause() {
  if (videoPlayer) videoPlayer->Pause();
  // The login panel is moved far aside and stays active. OnLoginVideoResume puts it back at the
  // origin, not at a remembered position.
  MoveLoginPanel({999, 999, 0});
  if (uiTex) uiTex->object().SetActive(true);
  // Weak hardware is spared the extra render and the blur; the cover is then shown with the
  // texture it already has.
  if (!GameQuality::IsHardWareLowQuality()) ShowCover(SreenshotAsMask());
}
void CLoginVideoPanel::ShowCover(engine::Texture* picture) {
  if (!uiTex) return;
  // Without a picture the visible part stays unchanged and only the texture is cleared.
  if (picture) uiTex->SetUvRect(PartForScreen(*picture, uiTex->uvRect()));
  uiTex->SetMainTexture(picture);
}
void CLoginVideoPanel::OnLoginVideoResume() {
  if (videoPlayer) videoPlayer->Play();
  if (uiTex) {
    uiTex->SetMainTexture(nullptr);
    uiTex->object().SetActive(false);
  }
  MoveLoginPanel({});
}

engine::Camera* CLoginVideoPanel::GetBlurCamera() {
  engine::UI::Root* const root = engine::UI::Root::current();
  return root ? root->object().GetBelow<engine::Camera>(true) : nullptr;
}
engine::Texture* CLoginVideoPanel::SreenshotAsMask() {
  const engine::Camera* const interface = GetBlurCamera();
  engine::Camera* const film = videoPlayer ? videoPlayer->targetCamera.get() : nullptr;
  if (!interface || !interface->object().active()) {
    GameDebugLog::LogError("CLoginVideoPanel GetUICamera is null.");
    return nullptr;
  }
  // The interface camera's blur serves as the pattern: its shader and settings are copied to the
  // film's camera, so both blurs look alike.
  const auto* const pattern = interface->object().Get<BlurOptimizedMod>();
  if (!pattern || !film) {
    GameDebugLog::LogError("CLoginVideoPanel BlurOptimizedMod component is missing.");
    return nullptr;
  }
  BlurOptimizedMod& blur = film->object().GetOrAdd<BlurOptimizedMod>();
  blur.blurShader = pattern->blurShader;
  blur.downsample = pattern->downsample;
  blur.blurSize = pattern->blurSize;
  blur.blurIterations = pattern->blurIterations;
  blur.blurType = pattern->blurType;
  // These two stay off on the film's camera after the picture has been taken.
  film->highDynamicRange = film->antiAliasing = false;
  // The blur is on only for this one render, so that the running film stays sharp. The result can
  // be fetched only after Render.
  blur.SetEnabled(true);
  film->Render();
  blur.SetEnabled(false);
  return BlurOptimizedMod::rtCache();
}

void CLoginVideoPanel::OnClose() {
  if (videoPlayer) {
    videoPlayer->Stop();
    videoPlayer->clip = nullptr;
    // Without this, a preparation that ends late would still call the closed panel and start the
    // film.
    videoPlayer->prepareCompleted.Remove(engine::Bind<&CLoginVideoPanel::OnVideoPlayerPrepareCompleted>(this));
  }
  GameDebugLog::Log("CLoginVideoPanel->OnClose.");
  if (vnPanel_) vnPanel_->Destroy();
  // Cleared so that the next OnShow makes a new panel instead of using the destroyed one.
  vnPanel_ = nullptr;
}

void CVietnamLoginPanel::OnShow() {
  GameDebugLog::Log("CVietnamLoginPanel OnShow");
}
void CVietnamLoginPanel::OnClose() {
  GameDebugLog::Log("CVietnamLoginPanel OnClose");
}

}  // namespace Game::Common
