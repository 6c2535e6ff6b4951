#pragma once

#include "render/post/image_effect.h"

/// The picture flashes: some times brighter and back, or brighter as long as it is enabled.
class Flashscale final : public ImageEffect {
 public:
  float brightness = 1;        // 0 to 5, added at the height of a flash
  bool isCloseFinish = false;  // disables itself after the last one, and else begins anew
  bool isPingDong = true;      // back and forth
  int times = 1;
  float oneLifeTime = 0.2f;  // seconds of a flash
  engine::Ptr<engine::Shader> shaderRamp;

  void play();
  void reset();
  void OnFinish();

  bool CheckResources() override;
  void OnEnable() override;

  static void Fields(auto& self, auto&& field) {
    field("brightness", self.brightness);
    field("isCloseFinish", self.isCloseFinish);
    field("isPingDong", self.isPingDong);
    field("times", self.times);
    field("oneLifeTime", self.oneLifeTime);
    field("shaderRamp", self.shaderRamp);
  }

 private:
  void OnRenderImage(Picture& picture) override;
  void Advance(float seconds);

  std::unique_ptr<engine::Material> material_;
  float curBrightness_ = 1, passTime_ = 0;
  int curTime_ = 0;  // flashes that have ended
  bool add_ = true;  // becomes brighter
};
