#pragma once

#include "engine/scene/component.h"

namespace Game::Logic::CrashCar {

/// Keeps its camera behind what drives, where it was to it at the start, and looks ahead of it.
class VehicleCamera final : public engine::Component {
 public:
  engine::Ptr<engine::Transform> target;
  int mode = 0;    // 0: closer behind, for riders
  float ease = 5;  // how fast it follows; the share of the way in a second, roughly

  /// Takes its distance from where it and its target are now.
  void Initialize();

  void OnLateUpdate() override;

  static void Fields(auto& self, auto&& field) { field("ease", self.ease); }

 private:
  engine::Vector3 offset_;  // from the target, in its heading
};

}  // namespace Game::Logic::CrashCar
