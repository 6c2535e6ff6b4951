#include "render/post/blur_optimized_mod.h"

#include <algorithm>

#include "engine/graphics/gpu.h"
#include "engine/scene/scene_object.h"

using engine::Gpu;
using engine::Texture;

bool BlurOptimizedMod::CheckResources() {
  if (!blurShader) return false;
  if (!blurMaterial_ || blurMaterial_->shader != blurShader) {
    blurMaterial_ = std::make_unique<engine::Material>(blurShader.get());
  }
  return true;
}

void BlurOptimizedMod::OnEnable() {
  if (auto* const camera = object().Get<engine::Camera>()) {
    camera->afterRender.Add(engine::Bind<&BlurOptimizedMod::OnRenderImage>(this));
  }
}
void BlurOptimizedMod::OnDisable() {
  if (auto* const camera = object().Get<engine::Camera>()) {
    camera->afterRender.Remove(engine::Bind<&BlurOptimizedMod::OnRenderImage>(this));
  }
}

void BlurOptimizedMod::OnRenderImage(std::shared_ptr<Texture>& picture) {
  if (!CheckResources()) return;
  const int halvings = std::clamp(downsample, 0, 2);
  const int width = std::max(picture->width() >> halvings, 1), height = std::max(picture->height() >> halvings, 1);
  const auto borrow = [&] { return Texture::Borrow(width, height, picture->format()); };
  const float size = blurSize / static_cast<float>(1 << halvings);
  const auto spread = [&](float distance) {
    blurMaterial_->Set("_Parameter", engine::Vector4{distance, -distance, 0, 0});
  };

  std::shared_ptr<Texture> blurred = borrow();
  spread(size);
  Gpu::Copy(picture.get(), *blurred, blurMaterial_.get(), 0);
  const std::size_t upright = blurType == BlurType::StandardGauss ? 1 : 3;
  for (int i = 0; i < std::clamp(blurIterations, 1, 4); ++i) {
    spread(size + static_cast<float>(i));
    for (const std::size_t pass : {upright, upright + 1}) {
      const std::shared_ptr<Texture> next = borrow();
      Gpu::Copy(blurred.get(), *next, blurMaterial_.get(), pass);
      blurred = next;
    }
  }
  if (!rtCache_ || rtCache_->format() != picture->format()) {
    rtCache_ = std::make_unique<Texture>(width, height, picture->format());
  }
  rtCache_->Resize(width, height);
  Gpu::Copy(blurred.get(), *rtCache_);
  Gpu::Copy(rtCache_.get(), *picture);
}
