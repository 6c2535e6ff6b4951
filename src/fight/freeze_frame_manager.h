#pragma once

#include <memory>
#include <vector>

#include "common/log/singleton.h"
#include "common/time/i_freeze_frame_behaviour.h"
#include "engine/object.h"

namespace engine {
class Camera;
}

namespace Game::Logic::Fight {

/// What a freeze does without, to be cheaper or to look better.
struct FreezeFrameConfig {
  static inline bool BlockPostProcess = false;
  static inline bool BlockMSAA = false;
};

/// Stresses a blow: the game stands still for a moment while a few chosen objects move on, seen by a camera of their
/// own. Main thread only.
class FreezeFrameManager final : public Common::Singleton<FreezeFrameManager>, public Common::ITickFrame {
 public:
  static constexpr const char* CameraTemplatePath = "Camera/freeze_frame_camera";

  /// Freezes for so many seconds of the fight, at the player's battle speed. Ends a freeze that runs already. Nothing
  /// happens outside fights.
  void FreezeFrame(float duration);
  /// Lets it move on until the present freeze ends, if there is one.
  void AddFreezeFrameBehaviour(engine::Ptr<IFreezeFrameBehaviour> behaviour);
  bool IsFrozen() const { return simulateTimeScale_ > 0; }
  void UpdateFrame(float deltaTime) override;
  /// Lets the fight go on.
  void UnfreezeFrame();
  /// Does the same, but leaves the game's time and the replay as they are.
  void ClearFreezeFrame();

 protected:
  void UnInit() override;

 private:
  void Release();
  void ShowCamera();
  /// Switches what FreezeFrameConfig blocks.
  static void SetPictureQuality(bool full);

  engine::Ptr<engine::Camera> camera_;  // made once
  float duration_ = 0, passTime_ = 0;   // simulated seconds
  float simulateTimeScale_ = 0;         // above 0 while a freeze runs
  std::vector<engine::Ptr<IFreezeFrameBehaviour>> behaviours_;
};

}  // namespace Game::Logic::Fight
