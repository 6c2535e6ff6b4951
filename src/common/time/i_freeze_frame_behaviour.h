#pragma once

namespace Game::Logic::Fight {

/// Something that keeps moving while a blow is stressed by a moment in which the fight stands still.
class IFreezeFrameBehaviour {
 public:
  virtual ~IFreezeFrameBehaviour() = default;
  /// Called when its time is to run at this share of real time from now on.
  virtual void OnFreezeFrame(float simulateTimeScale) = 0;
  virtual void OnUnfreezeFrame() = 0;
};

}  // namespace Game::Logic::Fight
