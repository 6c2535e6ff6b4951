#pragma once

#include <vector>

#include "engine/graphics/light.h"

/// Lets controls of the interface switch the lights of the scene, and how light is computed.
class LightControlForUI final : public engine::Component {
 public:
  /// Switches on those that CloseLight has switched off.
  void OpenLight();
  void CloseLight() { ActiveLight(false); }
  void ActiveLight(bool on);
  void High();
  void Medium();
  void Low();

 private:
  std::vector<engine::Ptr<engine::Light>> lights_;
};
