#pragma once

#include "common/log/singleton.h"

namespace engine {
class Camera;
}

namespace Game::Common {

/// Lets the scene's main camera zoom in, rest and return, as a row of ConfCameraTween says.
class CameraTweenManager final : public Singleton<CameraTweenManager> {
 public:
  static constexpr float COMPAREPARM = 0.00001f;  // a delay that is no longer counts as none

  /// Plays a zoom, unless one plays.
  void PlayCameraTween(int camId);
  void clearData();
  /// Whether a zoom changes what that camera sees.
  bool IsPlaying(const engine::Camera* camera) const;

 private:
  using Phase = void (CameraTweenManager::*)();

  void ZoomIn();
  void Rest();
  void ZoomOut();
  void Wait();
  void Finish();
  void After(float delay, Phase next);
  void Zoom(float seconds, float view, Phase next);

  engine::Ptr<engine::Camera> mMainCamera_;
  float mCenterDelay_ = 0, mEndDelay_ = 0, mNearTime_ = 0, mFarTime_ = 0;  // seconds
  float mLastView_ = 0, mCurView_ = 0;                                     // before the zoom, and at its near end
  bool mIsplaying_ = false;
  int zoom_ = 0;  // counts them; what belongs to an earlier one does nothing
};

}  // namespace Game::Common
