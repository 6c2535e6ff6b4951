/*
 * Hands the noise, a small texture of random weights and the settings to the material, then runs
 * its passes. Without noise the picture stays as it is.
 */
#include "render/post/post_rain_drop_lens.h"

#include <algorithm>

#include "engine/random.h"

bool PostRainDropLens::CheckResources() {
  if (!CheckShaderAndCreateMaterial("PostProcess/RainDropLens", material_)) return false;
  // Made once, so later changes to the cell counts have no effect.
  if (!wightTex_) MakeWeights();
  return true;
}

void PostRainDropLens::MakeWeights() {
  const int columns = std::clamp(RandomWCount, 1, 64), rows = std::clamp(RandomHCount, 1, 64), cells = columns * rows;
  wightTex_ = std::make_unique<engine::Texture>(columns, rows);
  wightTex_->smooth = wightTex_->mipmaps = false;
  std::vector<std::uint8_t>& pixels = wightTex_->ChangePixels();
  for (std::size_t i = 0; i < pixels.size(); i += 4) {
    // Gives a pixel's four bytes the same value. Multiplying first keeps the fraction: with 16
    // cells, 4 becomes 1020 / 16 = 63, while 4 / 16 would be 0.
    std::fill_n(pixels.data() + i, 4, static_cast<std::uint8_t>(255 * engine::Random::Range(0, cells) / cells));
  }
}

void PostRainDropLens::OnRenderImage(Picture& picture) {
  if (!NoiseTex || !CheckResources()) return;
  material_->Set("_NoiseTex", NoiseTex.get());
  material_->Set("_WightTex", wightTex_.get());
  material_->Set("_Speed", Speed);
  material_->Set("_Warping", Warping);
  material_->Set("_HidenValue", engine::Vector4{DropDensity, 1 / std::max(DropDensity, 0.01f), 0, 0});
  picture = AllPasses(picture, *material_);
}
