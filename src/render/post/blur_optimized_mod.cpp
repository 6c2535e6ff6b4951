/*
 * Reduces the camera's picture, blurs it there in alternating directions and stores the result in
 * the shared texture, from which it is also copied back to the camera's picture. EnsureRTCache
 * provides that texture for derived classes as well.
 */
#include "render/post/blur_optimized_mod.h"

#include <algorithm>

#include "engine/graphics/gpu.h"

using engine::Gpu;
using engine::Texture;

int BlurOptimizedMod::halvings() const {
  return std::clamp(downsample, 0, 2);
}

Texture& BlurOptimizedMod::EnsureRTCache(const Texture& source, int width, int height) {
  width = std::max(width, 1);
  height = std::max(height, 1);
  if (!rtCache_ || rtCache_->format() != source.format()) {
    // This destroys the previous texture, so references and pointers to it mustn't be kept across
    // calls. A mere change of size keeps the object.
    rtCache_ = std::make_unique<Texture>(width, height, source.format());
  }
  rtCache_->Resize(width, height);
  return *rtCache_;
}

bool BlurOptimizedMod::CheckResources() {
  return CheckSupport() && CheckShaderAndCreateMaterial(blurShader.get(), blurMaterial_);
}

void BlurOptimizedMod::OnRenderImage(Picture& picture) {
  if (!CheckResources()) return;
  const int width = picture->width() >> halvings(), height = picture->height() >> halvings();
  // Pixels of the reduced picture are larger, so the distance shrinks with them: a blurSize of 3
  // becomes 1.5 after one halving and 0.75 after two.
  const float size = blurSize / static_cast<float>(1 << halvings());
  const auto spread = [&](float distance) {
    blurMaterial_->Set("_Parameter", engine::Vector4{distance, -distance, 0, 0});
  };

  spread(size);
  Picture blurred = Pass(picture, *blurMaterial_, 0, width, height);
  // Each blur type has a pair of passes, one for each direction: 1 and 2, or 3 and 4.
  const std::size_t upright = blurType == BlurType::StandardGauss ? 1 : 3;
  for (int i = 0; i < std::clamp(blurIterations, 1, 4); ++i) {
    spread(size + static_cast<float>(i));
    blurred = Pass(blurred, *blurMaterial_, upright);
    blurred = Pass(blurred, *blurMaterial_, upright + 1);
  }
  Texture& kept = EnsureRTCache(*picture, width, height);
  Gpu::Copy(blurred.get(), kept);
  Gpu::Copy(&kept, *picture);
}
