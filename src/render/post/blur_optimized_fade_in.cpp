/*
 * Blurs into the texture that BlurOptimizedMod shares, in two ways. OnRenderImage does it at once
 * for each picture of the camera. FadeIn starts from a given picture and lets a timer task call
 * Step, which blurs the shared texture a little more each time and reports it through OnUpdate.
 */
#include "render/post/blur_optimized_fade_in.h"

#include <algorithm>

#include "common/time/timer_manager.h"
#include "engine/graphics/gpu.h"
#include "resources/assets/asset_manager.h"

using engine::Gpu;
using engine::Texture;
using Game::Common::TimerManager;

bool BlurOptimizedFadeIn::CheckResources() {
  if (!CheckSupport()) return false;
  if (!blurShader) blurShader = Game::Common::AssetManager::GetInstance().LoadShader("Shader/Custom/GaussianBlur");
  return CheckShaderAndCreateMaterial(blurShader.get(), blurMaterial_);
}

void BlurOptimizedFadeIn::OnRenderImage(Picture& picture) {
  if (!CheckResources()) return;
  const int width = picture->width() >> halvings(), height = picture->height() >> halvings();
  blurMaterial_->Set("_Parameter", blurSize);
  Picture blurred = Borrow(picture, width, height);
  Gpu::Copy(picture.get(), *blurred);
  // Counts from 1, as the copy above stands for the first round: a blurIterations of 3 blurs
  // twice, and 1 only reduces the picture.
  for (int i = 1; i < std::clamp(blurIterations, 1, 4); ++i) {
    blurred = Pass(blurred, *blurMaterial_, 0);
    blurred = Pass(blurred, *blurMaterial_, 1);
  }
  Gpu::Copy(blurred.get(), EnsureRTCache(*picture, width, height));
}

void BlurOptimizedFadeIn::FadeIn(const Texture& source) {
  // The old task has to go first, or it would go on blurring the new picture.
  StopFading();
  if (!CheckResources()) return;
  startTime_ = engine::Clock::time();
  Gpu::Copy(&source, EnsureRTCache(source, source.width() >> halvings(), source.height() >> halvings()));
  // Without a duration, a single step at full strength does it all, and no timer is needed.
  if (fadeInTime <= 0) return Step();
  timer_ = TimerManager::GetInstance().AddTimerTask(
      0.033f, fadeInTime, nullptr,
      engine::Delegate<const core::Value&>::While(this, [this](const core::Value&) { Step(); }), nullptr);
}
// The exchange empties `timer_`, so the same task isn't removed twice, such as by a new FadeIn and
// then OnDestroy.
void BlurOptimizedFadeIn::StopFading() {
  if (auto* const timers = TimerManager::Find()) timers->RemoveTimerTask(std::exchange(timer_, nullptr));
}

void BlurOptimizedFadeIn::Step() {
  if (!rtCache()) return;
  // The share of the time that has passed: 0.1 s into 0.5 s gives 0.2, and a blurSize of 3 then
  // counts as 0.6. A late step may exceed 1 and is capped below.
  const float share = fadeInTime > 0 ? (engine::Clock::time() - startTime_) / fadeInTime : 1;
  blurMaterial_->Set("_Parameter", blurSize * std::min(share, 1.0f));
  // A second texture is needed because a pass can't read the one it draws into. Two passes each
  // round bring the result back into the shared texture, where the next step continues.
  const Picture other = Texture::Borrow(rtCache()->width(), rtCache()->height(), rtCache()->format());
  for (int i = 0; i < std::clamp(blurIterations, 1, 4); ++i) {
    Gpu::Copy(rtCache(), *other, blurMaterial_.get(), 0);
    Gpu::Copy(other.get(), *rtCache(), blurMaterial_.get(), 1);
  }
  if (OnUpdate) OnUpdate(*rtCache());
}
