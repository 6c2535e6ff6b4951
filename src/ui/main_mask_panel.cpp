/*
 * Puts a backdrop behind one named panel, usually a blurred picture of the scene. SetMaskPanel
 * with a name takes the picture by rendering the scene camera once with a blur, or falls back to
 * an earlier or default one, and then calls the overload without arguments to crop it to the
 * screen. That overload runs again whenever the game view changes. The picture, the mask type and
 * the panel name are shared by all these steps, and OnClose resets the last two but keeps the
 * picture.
 */
#include "ui/main_mask_panel.h"

#include <algorithm>
#include <filesystem>
#include <utility>

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"
#include "core/data_folder.h"
#include "engine/device/screen.h"
#include "engine/files/file.h"
#include "engine/graphics/gpu.h"
#include "engine/ui/root.h"
#include "engine/ui/texture_widget.h"
#include "engine/ui/touch_camera.h"
#include "render/post/blur_optimized_mod.h"
#include "render/quality/game_quality.h"
#include "world/scene/scene_cameras.h"

namespace Game::Common {

void CMainMaskPanel::SetMaskPanel(const std::string& panelName, UIMainMaskType maskType) {
  // A second call for the same panel changes nothing, even with another type. OnClose clears the
  // name, so the next call counts again.
  if (panelName == maskPanelName_) return;
  maskPanelName_ = panelName;
  maskType_ = maskType;
  // Dropped first, because only an opaque picture sets it again at the end.
  engine::Camera::cover = nullptr;
  if (!back_) return;
  back_->SetMainTexture(nullptr);
  if (maskType != UIMainMaskType::Screenshot) return back_->SetEnabled(false);
  // Low-quality hardware skips the extra render and keeps the picture it has. Elsewhere a failed
  // shot leaves null here, and FindPicture then turns to the default.
  if (!GameQuality::IsHardWareLowQuality()) screenshot_ = SreenshotAsMask();
  engine::Texture* const picture = FindPicture();
  if (!picture) return;
  back_->SetEnabled(true);
  back_->SetMainTexture(picture);
  SetMaskPanel();
  back_->SetColor(colorForScreenMask);
  if (colorForScreenMask.a >= 1) engine::Camera::cover = back_.get();
}

engine::Texture* CMainMaskPanel::FindPicture() {
  // The default is stored as if it had been taken, so it stays in use until another picture
  // replaces it or ClearScreenShot drops it.
  if (!screenshot_ && default_) screenshot_ = default_->ownTexture();
  return screenshot_.get();
}

void CMainMaskPanel::SetMaskPanel() {
  const engine::Texture* const picture = maskType_ == UIMainMaskType::Screenshot ? FindPicture() : nullptr;
  if (!picture || !back_ || engine::Screen::height <= 0) return;
  const auto width = static_cast<float>(picture->width()), height = static_cast<float>(picture->height());
  const engine::Vector2 bars = engine::UI::Root::letterbox;
  const float screenWidth = static_cast<float>(engine::Screen::width) - bars.x;
  const auto screenHeight = static_cast<float>(engine::Screen::height);
  // The share of the picture's width that fits the screen at full height. A 2000 by 1000 picture
  // on a 1500 by 1000 screen gives 1.5 * 0.5 = 0.75, so x becomes 0.125 and an eighth is cut from
  // either side. A screen wider than the picture is held at 1.
  const float share = std::min(screenWidth / screenHeight * height / width, 1.0f);
  const bool wasBetweenBars = std::exchange(isBetweenBars_, bars.y > 0);
  engine::Vector4 part = back_->uvRect();
  part.x = 0.5f - share * 0.5f;
  part.z = share;
  // Bars of 100 in a height of 1000 give y = 0.05 and w = 0.9. The former state counts too: once
  // the bars are gone, one more pass has to put back 0 and 1.
  if (share < 1 || isBetweenBars_ || wasBetweenBars) {
    part.y = bars.y / screenHeight * 0.5f;
    part.w = 1 - bars.y / screenHeight;
  }
  back_->SetUvRect(part);
  back_->MarkAsChanged();
}

engine::Camera* CMainMaskPanel::GetBlurCamera() const {
  const auto* const touches = engine::UI::TouchCamera::ForLayer(LayerDefine::UILayer);
  return touches ? touches->object().Get<engine::Camera>() : nullptr;
}
engine::Camera* CMainMaskPanel::GetBGCamera() const {
  return FindSceneCamera();
}

engine::Texture* CMainMaskPanel::SreenshotAsMask() {
  engine::Camera* const ui = GetBlurCamera();
  engine::Camera* const scene = GetBGCamera();
  if (!scene || !scene->object().active()) return nullptr;
  const auto* const like = ui ? ui->object().Get<BlurOptimizedMod>() : nullptr;
  auto* blur = scene->object().Get<BlurOptimizedMod>();
  // The scene camera gets its own blur on first use, with the shader of the interface camera. The
  // shader has to be set before CheckResources.
  if (!blur && like) {
    blur = &scene->object().Add<BlurOptimizedMod>();
    blur->blurShader = like->blurShader;
    blur->CheckResources();
  }
  if (!blur) {
    GameDebugLog::LogError("BlurOptimized component is missing.");
    return nullptr;
  }
  // Copied for every shot, so changed settings on the interface camera count from the next one.
  if (like) {
    blur->downsample = like->downsample;
    blur->blurSize = like->blurSize;
    blur->blurIterations = like->blurIterations;
    blur->blurType = like->blurType;
  }
  // Walks a copy, so that a change to the list during Render cannot disturb the loop.
  for (const auto& camera : std::vector(engine::Camera::all())) {  // shadows stand still while the scene is covered
    if (camera && camera->onlyShadowCasters && camera->activeAndEnabled()) camera->Render();
  }
  // Both settings are off for this one render only and are put back below. The blur is likewise
  // enabled just around it, or the ordinary frames would be blurred too.
  const bool highDynamicRange = std::exchange(scene->highDynamicRange, false);
  const bool antiAliasing = std::exchange(scene->antiAliasing, false);
  blur->SetEnabled(true);
  scene->Render();
  blur->SetEnabled(false);
  scene->highDynamicRange = highDynamicRange;
  scene->antiAliasing = antiAliasing;
  return BlurOptimizedMod::rtCache();
}

void CMainMaskPanel::OnUpdateTexture(engine::Texture* texture) {
  if (!texture) return GameDebugLog::LogError("CMainMaskPanel->OnUpdateTexture texture is null.");
  // A picture that arrives after the mask was closed or changed to another type is ignored.
  if (maskType_ != UIMainMaskType::Screenshot) return;
  screenshot_ = texture;
  if (back_) back_->SetMainTexture(texture);
}

void CMainMaskPanel::OnRegisterEvent() {
  GameViewChanged.Hear(this, [this] { SetMaskPanel(); });
}
void CMainMaskPanel::OnClose() {
  engine::Camera::cover = nullptr;
  if (back_) back_->SetMainTexture(nullptr);
  maskType_ = UIMainMaskType::None;
  maskPanelName_.clear();
}

bool CMainMaskPanel::SaveRenderTextureToPNG(const engine::Texture& rt, const std::string& outPath,
                                            const std::string& pngName) {
  const std::string file = core::InDataFolder(outPath + "/" + pngName + ".png");
  // Read before anything is written, so a failed read leaves neither folder nor file behind.
  const auto pixels = engine::Gpu::Read(rt);
  if (!pixels) return false;
  std::filesystem::create_directories(std::filesystem::path(file).parent_path());
  engine::ReplaceFile(file, pixels->ToPng());
  GameDebugLog::LogError("SaveRenderTextureToPNG " + outPath);
  return true;
}

}  // namespace Game::Common
