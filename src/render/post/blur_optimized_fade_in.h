#pragma once

#include <functional>

#include "render/post/blur_optimized_mod.h"

namespace Game::Common {
class TimerTaskInfo;
}

/// Blurs a picture little by little. It works on the shared texture only: what the camera shows stays sharp.
class BlurOptimizedFadeIn final : public BlurOptimizedMod {
 public:
  float fadeInTime = 0.5f;                         // 0 to 5 s
  std::function<void(engine::Texture&)> OnUpdate;  // after each step

  /// Begins with a sharp copy of `source`.
  void FadeIn(const engine::Texture& source);

  bool CheckResources() override;
  void OnDestroy() override { StopFading(); }

  static void Fields(auto& self, auto&& field) {
    BlurOptimizedMod::Fields(self, field);
    field("fadeInTime", self.fadeInTime);
  }

 private:
  void OnRenderImage(Picture& picture) override;
  void Step();
  void StopFading();

  float startTime_ = 0;
  engine::Ptr<Game::Common::TimerTaskInfo> timer_;
};
