/*
 * Blends the settings of the volumes that hold the camera's position, then finishes the picture
 * with the result. Late update fills bloom_ and depthOfField_, from which idle and needsDepth
 * follow, and calls Arrange only when one of those answers changes. Rendering reads the same two
 * fields and blurs first, so the bloom is taken from the blurred picture.
 */
#include "render/post/post_process_layer.h"

#include <algorithm>

#include "render/post/focus.h"
#include "render/post/post_process_volume.h"

using engine::Lerp;

void PostProcessLayer::OnLateUpdate() {
  const bool wasIdle = idle(), neededDepth = needsDepth();
  Gather();
  if (idle() != wasIdle || needsDepth() != neededDepth) Arrange();
}

void PostProcessLayer::Gather() {
  std::vector<const PostProcessVolume*> volumes;
  for (const PostProcessVolume* const volume : PostProcessVolume::all()) {
    // Weight 0 must be left out: the first enabled lens is copied whole, whatever its weight, and
    // would switch the blur on.
    const bool counts = volumeLayer >> volume->object().layer & 1 && volume->weight > 0 && volume->inForce();
    if (counts && volume->Holds(transform().position())) volumes.push_back(volume);
  }
  // Later volumes are blended over earlier ones, so the greatest priority has the last word. Being
  // stable, the sort leaves equals in the order in which they were enabled.
  std::ranges::stable_sort(volumes, {}, &PostProcessVolume::priority);
  bloom_ = {};
  depthOfField_ = {};
  for (const PostProcessVolume* const volume : volumes) {
    const PostProcessProfile::Bloom& shine = volume->inForce()->bloom;
    const PostProcessProfile::DepthOfField& lens = volume->inForce()->depthOfField;
    if (shine.enabled) {
      // The first threshold is taken whole, while intensity grows from 0. With two volumes of
      // weight 0.5, thresholds 0.6 and 0.8 give 0.7, and intensities 0.8 and 0.2 give 0.4, then
      // 0.3. Both lines test enabled, so it is set after them.
      bloom_.threshold = bloom_.enabled ? Lerp(bloom_.threshold, shine.threshold, volume->weight) : shine.threshold;
      bloom_.intensity = Lerp(bloom_.enabled ? bloom_.intensity : 0, shine.intensity, volume->weight);
      bloom_.enabled = true;
    }
    if (!lens.enabled) continue;
    if (!depthOfField_.enabled) depthOfField_ = lens;
    depthOfField_.focusDistance = Lerp(depthOfField_.focusDistance, lens.focusDistance, volume->weight);
    depthOfField_.aperture = Lerp(depthOfField_.aperture, lens.aperture, volume->weight);
    depthOfField_.focalLength = Lerp(depthOfField_.focalLength, lens.focalLength, volume->weight);
  }
}

void PostProcessLayer::OnRenderImage(Picture& picture) {
  const auto prepare = [&](engine::Ptr<engine::Shader> PostProcessResources::*given, const char* usual,
                           auto& material) {
    // A shader from the resources goes before the one found by name.
    engine::Shader* const own = resources ? ((*resources).*given).get() : nullptr;
    return CheckShaderAndCreateMaterial(own ? own : engine::Shader::Find(usual), material);
  };
  const bool blurs = depthOfField_.enabled;
  if (blurs && prepare(&PostProcessResources::depthOfField, "Image/Focus", focusMaterial_)) Blur(picture);
  if (bloom_.enabled && prepare(&PostProcessResources::bloom, "Image/BloomOptimized", bloomMaterial_)) Shine(picture);
}

/// A point that lies off the distance in focus becomes a disc. Small ones look sharp.
void PostProcessLayer::Blur(Picture& picture) {
  constexpr float kFilm = 0.024f, kSharp = 0.0005f, kBlurred = 0.008f;  // metres; shares of the picture's height
  const engine::Camera& eye = *camera();
  // Keeps the focus at least 0.1 m beyond the focal length, so the divisor below stays positive.
  const float lens = depthOfField_.focalLength / 1000, middle = std::max(depthOfField_.focusDistance, lens + 0.1f);
  // The disc of a point infinitely far away, as a share of the picture's height. For 50 mm, f/5.6
  // and 10 m it is 0.0025 / (5.6 * 9.95 * 0.048), about 0.00093. Discs then reach kSharp at about
  // 6.5 m and 21.5 m.
  const float disc = lens * lens / (std::max(depthOfField_.aperture, 0.1f) * (middle - lens) * 2 * kFilm);
  if (disc <= 0) return;
  const auto before = [&](float size) { return Focus::FocalDistance01(eye, middle / (1 + size / disc)); };
  const auto behind = [&](float size) {
    // No point behind the focus has a disc as large as the one at infinity. For such sizes the
    // floor of 0.001 puts the limit at 1000 times the focus distance instead of dividing by zero
    // or less.
    return Focus::FocalDistance01(eye, middle / std::max(1 - size / disc, 0.001f));
  };
  Focus::Blur(picture, *focusMaterial_, {before(kBlurred), before(kSharp)}, {behind(kSharp), behind(kBlurred)}, 1, 1);
}

void PostProcessLayer::Shine(Picture& picture) {
  engine::Material& material = *bloomMaterial_;
  const auto spread = [&](float distance) {
    material.Set("_Parameter", engine::Vector4{distance, 0, bloom_.threshold, bloom_.intensity});
  };
  spread(1);
  Picture shine = Pass(picture, material, 1, picture->width() / 4, picture->height() / 4);
  // Each round filters the result of the one before, at a quarter of the width and height, with a
  // wider step the second time.
  for (const float distance : {1.0f, 2.0f}) {
    spread(distance);
    shine = Pass(shine, material, 2);
    shine = Pass(shine, material, 3);
  }
  material.Set("_Bloom", shine.get());
  picture = Pass(picture, material, 0);
}
