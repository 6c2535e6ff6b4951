#pragma once

#include "engine/scene/component.h"

/// Notices when the screen has another size, fits the interface to it, and tells everybody by GEOnGameViewChanged.
class GameViewListener : public engine::Component {
 public:
  float lastwidth = 0, lastheight = 0;  // pixels

  void OnCreate() override;
  void OnUpdate() override;
};
