/*
 * Copies the settings into the material for each picture and runs its passes. A texture that is
 * not set is skipped, so the material keeps what it had under that name.
 */
#include "render/post/post_rain_drop_flow.h"

void PostRainDropFlow::OnRenderImage(Picture& picture) {
  if (!CheckResources()) return;
  material_->Set("_BumpAmt", _BumpAmt);
  material_->Set("_WaterAmount", _WaterAmount);
  material_->Set("_Speed", _Speed);
  material_->Set("_FreezeFacror", _FreezeFacror);
  if (_TintTex) material_->Set("_TintTex", _TintTex.get());
  if (_BumpMap) material_->Set("_BumpMap", _BumpMap.get());
  if (_Drops) material_->Set("_Drops", _Drops.get());
  picture = AllPasses(picture, *material_);
}
