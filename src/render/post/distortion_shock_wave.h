#pragma once

#include "render/post/image_effect.h"

/// A ring runs outwards over the picture and pushes it aside. It begins whenever it is enabled, and disables itself.
/// Somewhere else than beside a camera, such as in an effect, it lets the main camera's begin where its object stands.
class DistortionShockWave final : public ImageEffect {
 public:
  float _posX = 0.5f, _posY = 0.5f;                // where it begins, in shares of the picture, -1.5 to 1.5
  float _speed = 0.3f;                             // heights of the picture a second, 0 to 10
  float _time = 3;                                 // seconds
  engine::Vector4 _WaveParams{45, 0.1f, 0.3f, 1};  // ripples, strength, how far they reach; the last is the shape

  void playWave();

  bool CheckResources() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("_posX", self._posX);
    field("_posY", self._posY);
    field("_speed", self._speed);
    field("_time", self._time);
    field("_WaveParams", self._WaveParams);
  }

 private:
  void BeginOn(engine::Camera& eye) const;
  void OnRenderImage(Picture& picture) override;

  std::unique_ptr<engine::Material> material_;
  float passTime_ = 0;
  bool isElsewhere_ = false;  // and has not told the main camera yet
  bool isOfEffect_ = false;   // begun by one: it does not begin anew when the camera comes back from elsewhere
};
