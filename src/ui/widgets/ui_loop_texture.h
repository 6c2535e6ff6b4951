#pragma once

#include "engine/clock.h"
#include "engine/scene/scene_object.h"

/// One half of a strip that runs to the left without end: beyond the edge it goes behind the other half.
class UILoopTexture final : public engine::Component {
 public:
  engine::Ptr<engine::Transform> targetTrans;  // the other half
  float moveSpeed = 0.4f;                      // a second, in the world: the screen is 2 high
  float textureWid = 663;                      // of each half

  void Play(float /*speed*/) { speed_ = moveSpeed; }
  void Stop() { speed_ = 0; }

  void OnUpdate() override {
    constexpr float kEdge = -600;
    if (!targetTrans) return;
    engine::Vector3& at = transform().localPosition;
    if (at.x < kEdge) {
      at = targetTrans->localPosition + engine::Vector3{textureWid, 0, 0};
    } else if (speed_ != 0) {
      transform().SetPosition(transform().position() - transform().right() * (speed_ * engine::Clock::delta()));
    }
  }

  static void Fields(auto& self, auto&& field) {
    field("targetTrans", self.targetTrans);
    field("moveSpeed", self.moveSpeed);
    field("textureWid", self.textureWid);
  }

 private:
  float speed_ = 0;
};
