#pragma once

#include "common/log/singleton.h"

namespace Adapt {

/// Fits the interface to the screen. Panels are designed for 1280 x 720; screens that are wider than 21:9 or narrower
/// than 4:3 get bars.
class AdaptController : public Game::Common::Singleton<AdaptController> {
 public:
  static constexpr float DESIGN_WIDTH = 1280, DESIGN_HEIGHT = 720;
  static constexpr float MAX_WIDTH = 1680, MAX_HEIGHT = 960;  // what is shown without bars

  /// Runs at the start, and after each change of the screen's size.
  void InitAdapt();
};

}  // namespace Adapt
