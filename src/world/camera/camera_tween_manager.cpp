/*
 * Plays a camera zoom as a chain of phases: ZoomIn, Rest, ZoomOut, Wait and Finish. After and Zoom
 * each take the next phase and call it when their time is over. Each callback remembers the zoom_
 * it was made for, so a new zoom or clearData silences those still waiting.
 */
#include "world/camera/camera_tween_manager.h"

#include "engine/animation/tween.h"
#include "engine/graphics/camera.h"
#include "script/config/effect_sheets.h"
#include "script/config/lua_data_manager.h"
#include "ui/effects/special_tweens.h"

namespace Game::Common {

void CameraTweenManager::PlayCameraTween(int camId) {
  if (!mMainCamera_) {
    mIsplaying_ = false;  // the camera of the last zoom is gone, and the zoom with it
    mMainCamera_ = engine::Camera::main();
  }
  if (mIsplaying_ || !mMainCamera_) return;
  const auto row = script::FindRow<Config::ConfCameraTween>(camId);
  if (!row || row->fieldview() == 0) return;
  mIsplaying_ = true;
  ++zoom_;
  mLastView_ = mMainCamera_->fieldOfView;
  // The row holds a difference: 60 with a fieldview of -20 zooms in to 40.
  mCurView_ = mLastView_ + static_cast<float>(row->fieldview());
  mCenterDelay_ = row->cdelay();
  mEndDelay_ = row->edelay();
  mNearTime_ = row->neartime();
  mFarTime_ = row->fartime();
  After(row->fdelay(), &CameraTweenManager::ZoomIn);
}

void CameraTweenManager::clearData() {
  mMainCamera_ = nullptr;
  mIsplaying_ = false;
  // Changing the number makes pending callbacks do nothing, so they cannot reach Finish with the
  // camera already dropped.
  ++zoom_;
}

bool CameraTweenManager::IsPlaying(const engine::Camera* camera) const {
  return mIsplaying_ && camera && mMainCamera_.get() == camera;
}

void CameraTweenManager::ZoomIn() {
  Zoom(mNearTime_, mCurView_, &CameraTweenManager::Rest);
}
void CameraTweenManager::Rest() {
  After(mCenterDelay_, &CameraTweenManager::ZoomOut);
}
void CameraTweenManager::ZoomOut() {
  Zoom(mFarTime_, mLastView_, &CameraTweenManager::Wait);
}
void CameraTweenManager::Wait() {
  After(mEndDelay_, &CameraTweenManager::Finish);
}
void CameraTweenManager::Finish() {
  mMainCamera_->fieldOfView = mLastView_;
  mIsplaying_ = false;
}

void CameraTweenManager::After(float delay, Phase next) {
  // Too short a delay runs the next phase within this call.
  if (delay <= COMPAREPARM) return (this->*next)();
  // The delay is tied to the camera, not to this manager, hence the check that self still exists.
  engine::Tweens::After(*mMainCamera_, delay, [self = engine::Ptr(this), zoom = zoom_, next] {
    if (self && self->zoom_ == zoom) (*self.*next)();
  });
}

void CameraTweenManager::Zoom(float seconds, float view, Phase next) {
  TweenCameraView& tween = TweenCameraView::Begin(*mMainCamera_, seconds, view);
  // Earlier listeners go first, so that only this phase's callback leads on.
  tween.ClearOnFinished();
  if (seconds <= 0) return (this->*next)();  // it is there already, and says nothing
  tween.AddOnFinishedOnce(engine::Delegate<>::While(this, [this, zoom = zoom_, next] {
    // The following phases use the camera unchecked, so it is tested here.
    if (zoom_ == zoom && mMainCamera_) (this->*next)();
  }));
}

}  // namespace Game::Common
