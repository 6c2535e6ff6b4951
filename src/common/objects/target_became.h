#pragma once

#include "engine/clock.h"
#include "engine/graphics/renderer.h"

namespace Game::Common {

/// Knows whether some camera shows its object.
class TargetBecame final : public engine::Component {
 public:
  bool isVisible = false;

  void OnUpdate() override {
    if (!renderer_ && (renderer_ = object().Get<engine::Renderer>())) {  // models come when they have loaded
      renderer_->willDraw.Add(engine::Bind<&TargetBecame::OnWillDraw>(this));
    }
    if (drawn_ && drawn_ < engine::Clock::frame() - 1) {
      drawn_ = 0;
      isVisible = false;
    }
  }
  void OnDisable() override { isVisible = false; }

 private:
  void OnWillDraw(engine::Camera& /*camera*/) {
    drawn_ = engine::Clock::frame();
    isVisible = activeAndEnabled();
  }

  engine::Ptr<engine::Renderer> renderer_;
  int drawn_ = 0;  // the frame in which a camera last showed it
};

}  // namespace Game::Common
