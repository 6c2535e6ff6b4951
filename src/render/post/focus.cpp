/*
 * Blurs a smaller copy of the picture and lets the material mix it with the sharp one by depth.
 * OnRenderImage turns distances into shares of the camera's range, and the static Blur does the
 * drawing.
 */
#include "render/post/focus.h"

#include <algorithm>

#include "engine/graphics/gpu.h"
#include "render/quality/graphic_quality.h"

void Focus::OnEnable() {
  if (GraphicQuality::InitQuality(*this)) ImageEffect::OnEnable();
}

void Focus::Blur(Picture& picture, engine::Material& material, engine::Vector2 near, engine::Vector2 far, int halvings,
                 float scale) {
  // Each halving is a shift: 1920 wide with 2 halvings gives 480. Borrow keeps at least one pixel.
  Picture blurred = Borrow(picture, picture->width() >> halvings, picture->height() >> halvings);
  engine::Gpu::Copy(picture.get(), *blurred);
  material.Set("_nearBlur", near.x);
  material.Set("_nearFocus", near.y);
  material.Set("_farFocus", far.x);
  material.Set("_farBlur", far.y);
  material.Set("_offsets", engine::Vector4{0, scale, 0, 0});
  // Blurs along the height first, then that result along the width.
  blurred = Pass(blurred, material, 0);
  material.Set("_offsets", engine::Vector4{scale, 0, 0, 0});
  blurred = Pass(blurred, material, 0);
  material.Set("_BlurTex", blurred.get());
  picture = Pass(picture, material, 1);
}

void Focus::OnRenderImage(Picture& picture) {
  if (!_Material) return;
  Blur(picture, *_Material, {FocalDistance01(NearBlur), FocalDistance01(NearFocus)},
       {FocalDistance01(FarFocus), FocalDistance01(FarBlur)}, std::clamp(BlurValue, 0, 5), samplerScale);
}
