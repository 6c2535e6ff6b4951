#pragma once

#include "engine/scene/component.h"

namespace engine::UI {
class TweenAlpha;
}

namespace Game::Logic::BuildBridge {

/// Words on the interface that stay over something in the level.
class BridgeBubbleItem final : public engine::Component {
 public:
  engine::Vector3 Offset{0, -1.7f, 0};  // from the bubble to what it follows, in the level

  void Show(engine::Transform* target);
  void Hide();
  void OnTweenFinish() { target_ = nullptr; }

  void OnCreate() override;
  void OnLateUpdate() override;

  static void Fields(auto& self, auto&& field) { field("Offset", self.Offset); }

 private:
  void Restart();

  engine::Ptr<engine::UI::TweenAlpha> tween_;
  engine::Ptr<engine::Transform> target_;
};

}  // namespace Game::Logic::BuildBridge
