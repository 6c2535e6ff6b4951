#pragma once

#include "render/post/image_effect.h"

/// The picture rushes towards a point for a moment. It begins whenever it is enabled, and disables itself.
class RadialBlur final : public ImageEffect {
 public:
  engine::Vector2 _center{0.5f, 0.5f};  // in shares of the picture
  engine::Ptr<engine::Texture> _maskTex;
  float _strength = 0.3f;  // 0 to 1
  bool _enableVignette = false;
  float _sharpness = 40, _darkness = 35;  // of the dark corners: -100 to 100, 0 to 100
  float _playTime = 0.8f;                 // seconds

  void play();
  void stop();
  bool isPlay() const { return isPlay_; }

  bool CheckResources() override { return CheckShaderAndCreateMaterial("Hidden/RadialBlur", material_); }
  void OnEnable() override;

  static void Fields(auto& self, auto&& field) {
    field("_center", self._center);
    field("_maskTex", self._maskTex);
    field("_strength", self._strength);
    field("_enableVignette", self._enableVignette);
    field("_sharpness", self._sharpness);
    field("_darkness", self._darkness);
    field("_playTime", self._playTime);
  }

 private:
  void OnRenderImage(Picture& picture) override;
  void Advance(float seconds);

  std::unique_ptr<engine::Material> material_;
  float passTime_ = 0, radio_ = 0;  // how much of the strength shows
  bool isPlay_ = false;
};
