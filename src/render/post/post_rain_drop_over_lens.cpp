/*
 * Keeps a handful of drops that age with the clock, and replaces each when its time is up. For
 * every picture the drops are drawn into a borrowed texture that starts out empty, and a last pass
 * lays that texture over the picture.
 */
#include "render/post/post_rain_drop_over_lens.h"

#include <algorithm>

#include "engine/graphics/gpu.h"
#include "engine/random.h"

using engine::Random;

bool PostRainDropOverLens::CheckResources() {
  if (!CheckShaderAndCreateMaterial("PostProcess/RainDropOverLens", material_)) return false;
  // Only adds drops: lowering DropNum later removes none.
  for (int i = static_cast<int>(drops_.size()); i < std::clamp(DropNum, 1, 6); ++i) drops_.push_back(MakeDrop());
  return true;
}

PostRainDropOverLens::DropInfo PostRainDropOverLens::MakeDrop() const {
  DropInfo drop;
  drop.lifeTime = LifeTime;
  drop.size = Random::Range(MinDropSize, MaxDropSize);
  drop.index = Random::Range(0, RandomWCount * RandomHCount);
  // Taking off the size lets a drop hang over the edge: 2 / 20 with size 0.3 starts at -0.2.
  drop.x = static_cast<float>(Random::Range(0, 20)) / 20 - drop.size;
  drop.y = static_cast<float>(Random::Range(0, 20)) / 20 - drop.size;
  return drop;
}

void PostRainDropOverLens::OnRenderImage(Picture& picture) {
  if (!NoiseTex || !CheckResources()) return;
  startTime_ += engine::Clock::delta();
  material_->Set("_NoiseTex", NoiseTex.get());
  material_->Set("_Warping", Warping);
  for (DropInfo& drop : drops_) {
    if (drop.pastTime < drop.lifeTime) {
      drop.pastTime += engine::Clock::delta();
    } else {
      drop = MakeDrop();
    }
  }
  const Picture rain = Borrow(picture);
  engine::Drawing empty(*rain);
  empty.clearColor = true;
  empty.background = {0, 0, 0, 0};
  engine::Gpu::Play(empty);
  for (const DropInfo& drop : drops_) {
    // Drops made before the first picture age in step with startTime_, so they stay unseen until
    // their successors start again at 0. This delays the first drops by one lifetime.
    if (drop.pastTime < startTime_) Draw(drop, picture, *rain);
  }
  material_->Set("_RainTex", rain.get());
  picture = Pass(picture, *material_, 1);
}

void PostRainDropOverLens::Draw(const DropInfo& drop, const Picture& picture, engine::Texture& rain) {
  const int columns = std::max(RandomWCount, 1), rows = std::max(RandomHCount, 1);
  const float wide = 1 / static_cast<float>(columns), high = 1 / static_cast<float>(rows);
  // Cells count along a row, and rows downwards from 1. With 4 by 4 cells, index 5 is column 1,
  // row 1, so its corner is at 0.25, 0.5.
  const engine::Rect cell{static_cast<float>(drop.index % columns) * wide,
                          1 - static_cast<float>(drop.index / columns + 1) * high, wide, high};
  // A lifetime of 0 counts as fully aged, which avoids dividing by zero.
  material_->Set("_Visiable", drop.lifeTime > 0 ? std::min(drop.pastTime / drop.lifeTime, 1.0f) : 1);
  BlitRectAndUV({drop.x, drop.y, drop.size, drop.size}, cell, *picture, rain, *material_, 0);
}
