#pragma once

#include <vector>

#include "engine/graphics/renderer.h"

/// Lets a gleam run over materials now and then.
class FlowTimer final : public engine::Component {
 public:
  float Speed = 0, AccSpeed = 0.2f;  // of the gleam: shares of its way in a second, and in a second squared
  float StopTime = 5;                // seconds between two

  /// Adds the materials of that object's renderers.
  void AddFlowGameObject(const engine::SceneObject& object);
  bool HaveFlowGameObject() const { return !materials_.empty(); }
  void ClearFlowGameObject() { materials_.clear(); }
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("Speed", self.Speed);
    field("AccSpeed", self.AccSpeed);
    field("StopTime", self.StopTime);
  }

 private:
  void Show(float distance);

  std::vector<engine::Ptr<engine::Material>> materials_;  // none: all that ask for it
  float passTime_ = 0;
  bool flowing_ = false;
};
