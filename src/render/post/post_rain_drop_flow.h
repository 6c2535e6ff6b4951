#pragma once

#include "render/post/image_effect.h"

/// Water runs down before the eye, and freezes.
class PostRainDropFlow final : public ImageEffect {
 public:
  engine::Ptr<engine::Texture> _TintTex, _BumpMap, _Drops;
  float _BumpAmt = 0;       // pixels
  float _WaterAmount = 0;   // 0 to 1
  float _Speed = 0;         // heights of the picture in 10 s
  float _FreezeFacror = 0;  // 0 water, 1 ice

  bool CheckResources() override { return CheckShaderAndCreateMaterial("PostProcess/RainDropFlow", material_); }

  static void Fields(auto& self, auto&& field) {
    field("_TintTex", self._TintTex);
    field("_BumpMap", self._BumpMap);
    field("_Drops", self._Drops);
    field("_BumpAmt", self._BumpAmt);
    field("_WaterAmount", self._WaterAmount);
    field("_Speed", self._Speed);
    field("_FreezeFacror", self._FreezeFacror);
  }

 private:
  void OnRenderImage(Picture& picture) override;

  std::unique_ptr<engine::Material> material_;
};
