/*
 * Makes bright parts glow: it extracts them into a reduced picture, shrinks that step by step,
 * enlarges it again through the same sizes and combines it with the original. `picture` itself is
 * replaced only at the end, so that the last pass can still read it.
 */
#include "render/post/bloom_dual_filter.h"

#include <algorithm>

bool BloomDualFilter::CheckResources() {
  return CheckSupport() && CheckShaderAndCreateMaterial(fastBloomShader.get(), fastBloomMaterial_);
}
void BloomDualFilter::OnDisable() {
  ImageEffect::OnDisable();
  fastBloomMaterial_ = nullptr;
}

void BloomDualFilter::OnRenderImage(Picture& picture) {
  enum Pass : std::size_t { Combine, KeepBright, Smaller, Larger };
  if (!CheckResources()) return;
  engine::Material& material = *fastBloomMaterial_;
  const bool high = resolution == Resolution::High;
  const int steps = std::clamp(blurIterations, 1, 5);
  // All passes share one material, so this must run before each pass that needs another distance.
  // At Low with a blurSize of 1, steps 0, 1 and 2 give 0.5, 1.5 and 2.5.
  const auto spread = [&](int step) {
    const float distance = blurSize * (high ? 1.0f : 0.5f) + static_cast<float>(step);
    material.Set("_Parameter", engine::Vector4{distance, 0, threshold, intensity});
  };

  int width = picture->width() / (high ? 2 : 4), height = picture->height() / (high ? 2 : 4);
  // Remembers each size, because halving rounds down and doubling wouldn't lead back: 1920x1080 at
  // Low with three steps gives 480x270, 240x135 and 120x67, and twice 67 is 134.
  std::vector<std::pair<int, int>> sizes{{width, height}};
  spread(0);
  Picture shine = ImageEffect::Pass(picture, material, KeepBright, width, height);
  for (int step = 1; step < steps; ++step) {
    sizes.emplace_back(width /= 2, height /= 2);
    spread(step);
    shine = ImageEffect::Pass(shine, material, Smaller, width, height);
  }
  for (int step = 0; step < steps - 1; ++step) {
    // Begins with the size before the smallest: with three steps, index 1 and then 0. With one
    // step, neither loop runs.
    const auto [wider, higher] = sizes[static_cast<std::size_t>(steps - step - 2)];
    spread(step);
    shine = ImageEffect::Pass(shine, material, Larger, wider, higher);
  }
  material.Set("_ColorBuffer", shine.get());
  material.Set("_Intensity", intensity);
  picture = ImageEffect::Pass(picture, material, Combine);
}
