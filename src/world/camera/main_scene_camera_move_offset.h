#pragma once

#include "engine/scene/component.h"

namespace Game::Common {

/// Moves the sides of its widget inwards where a notch would hide them, also when the screen changes.
class MainSceneCameraMoveOffset final : public engine::Component {
 public:
  int adapterType = -1;  // bits of Adapt::SafeAreaAdapterType; -1: both sides

  void OnCreate() override;

  static void Fields(auto& self, auto&& field) { field("adapterType", self.adapterType); }

 private:
  void KeepAway();

  int inset_ = 0;  // by which they have moved
};

}  // namespace Game::Common
