#pragma once

#include "render/post/image_effect.h"

/// A map pushes the whole picture about for a while: it grows, or its push ends little by little.
class Turbulence final : public ImageEffect {
 public:
  enum class EffectType { Scale, Reduction };

  engine::Ptr<engine::Texture> _bumpMap;
  float _bumpAmt = 8;  // pixels, 0 to 128
  EffectType _effectType = EffectType::Scale;
  float _totalTime = 2;  // seconds
  float _scaleFrom = 0.2f, _scaleTo = 5, _speed = 2;

  void play(float time);
  void stop();

  bool CheckResources() override;
  void OnEnable() override;

  static void Fields(auto& self, auto&& field) {
    field("_bumpMap", self._bumpMap);
    field("_bumpAmt", self._bumpAmt);
    field("_effectType", self._effectType);
    field("_totalTime", self._totalTime);
    field("_scaleFrom", self._scaleFrom);
    field("_scaleTo", self._scaleTo);
    field("_speed", self._speed);
  }

 private:
  void OnRenderImage(Picture& picture) override;

  std::unique_ptr<engine::Material> material_;
  float leftTime_ = 2;
};
