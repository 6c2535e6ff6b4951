/*
 * Stops the game's clock for a moment in a fight, while the replay is paused and a camera of its
 * own shows the scene. FreezeFrame begins it, UpdateFrame counts the time, and UnfreezeFrame gives
 * back the speed and the replay before ClearFreezeFrame undoes the rest. Whoever calls
 * ClearFreezeFrame directly must see to the clock and the replay himself, as FightOver does.
 */
#include "fight/freeze_frame_manager.h"

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "common/state/present_map.h"
#include "engine/clock.h"
#include "engine/graphics/camera.h"
#include "engine/scene/scene.h"
#include "engine/ui/touch_camera.h"
#include "fight/action_report_manager.h"
#include "fight/battle_speed.h"
#include "fight/cinema/cinema_manager.h"
#include "render/post/pp_controller.h"
#include "render/quality/game_quality.h"
#include "resources/assets/asset_manager.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Fight {
namespace {

using engine::Camera;

/// Draws the interface over what other cameras have drawn.
void SetInterfaceClear(Camera::Clear clear) {
  const auto* const touches = engine::UI::TouchCamera::main();
  if (Camera* const camera = touches ? touches->object().Get<Camera>() : nullptr) camera->clear = clear;
}

}  // namespace

void FreezeFrameManager::FreezeFrame(float duration) {
  // Written as a negation so that a duration that is not a number is refused too, along with zero
  // and negative ones.
  if (!(duration > 0) || !Common::presentMap.isFight) return;
  if (Cinema::CinemaManager::GetInstance().isPlaying()) {
    return Common::GameDebugLog::LogError("FreezeFrame when playing cinema");
  }
  Release();  // those of a freeze that runs already
  duration_ = duration;
  passTime_ = 0;
  simulateTimeScale_ = BattleSpeed();
  engine::Clock::timeScale = 0;
  ActionReportManager::GetInstance().Pause(EReplayPause::FreezeFrame);
  ShowCamera();
  SetInterfaceClear(Camera::Clear::Nothing);
  SetPictureQuality(false);
  Common::ClientEventManager::GetInstance().PushEvent(Common::GEFreezeFrameStart);
}

void FreezeFrameManager::AddFreezeFrameBehaviour(engine::Ptr<IFreezeFrameBehaviour> behaviour) {
  // Only a running freeze takes behaviours. One that comes too early or too late is dropped and
  // hears nothing.
  if (!IsFrozen() || !behaviour) return;
  behaviours_.push_back(behaviour);
  engine::Guard("moving on in a freeze frame", [&] { behaviour->OnFreezeFrame(simulateTimeScale_); });
}

void FreezeFrameManager::UpdateFrame(float) {
  if (!IsFrozen()) return;
  // The scaled clock stands still during a freeze, so real time is counted, multiplied by the
  // speed of the fight. A duration of 1 at double speed is over after half a second.
  passTime_ += engine::Clock::unscaledDelta() * simulateTimeScale_;
  if (passTime_ >= duration_) UnfreezeFrame();
}

void FreezeFrameManager::UnfreezeFrame() {
  engine::Clock::timeScale = BattleSpeed();
  if (auto* const replay = ActionReportManager::Find()) replay->Resume(EReplayPause::FreezeFrame);
  ClearFreezeFrame();
}

void FreezeFrameManager::ClearFreezeFrame() {
  duration_ = passTime_ = simulateTimeScale_ = 0;
  SetInterfaceClear(Camera::Clear::Depth);
  // The camera is only switched off, because the next freeze uses it again.
  if (camera_) camera_->object().SetActive(false);
  Release();
  SetPictureQuality(true);
  Common::ClientEventManager::GetInstance().PushEvent(Common::GEFreezeFrameEnd);
}

void FreezeFrameManager::Release() {
  // The list is emptied before anyone is told, so a behaviour may change it from within
  // OnUnfreezeFrame without disturbing this loop, and none is told twice.
  for (const auto& behaviour : std::exchange(behaviours_, {})) {
    if (behaviour) engine::Guard("ending a freeze frame", [&] { behaviour->OnUnfreezeFrame(); });
  }
}

void FreezeFrameManager::ShowCamera() {
  if (!camera_) {
    const auto* const asset = Common::AssetManager::GetInstance().Load<engine::SceneObject>(CameraTemplatePath);
    // Without the template the freeze still runs, only without a camera of its own.
    if (!asset) return;
    engine::SceneObject& made = engine::Scene::Clone(*asset);
    made.KeepAcrossLoads();
    camera_ = made.Get<Camera>();
    if (!camera_) return made.Destroy();
  }
  // The pose and the lens are copied at each freeze, since the kept camera still has those of the
  // last one.
  if (const auto* const rig = Common::TPCamera::Find()) {
    const engine::Transform& pose = rig->transform();
    camera_->transform().SetPosition(pose.position());
    camera_->transform().SetRotation(pose.rotation());
  }
  if (const Camera* const main = Common::TPCamera::FindCamera()) {
    camera_->fieldOfView = main->fieldOfView;
    camera_->nearPlane = main->nearPlane;
    camera_->farPlane = main->farPlane;
  }
  camera_->object().SetActive(true);
}

void FreezeFrameManager::SetPictureQuality(bool full) {
  PPController* const finish = PPController::GetMain();
  if (finish && FreezeFrameConfig::BlockPostProcess && GameQuality::CanEnablePP()) finish->EnablePP_PPLOnly(full);
  if (!FreezeFrameConfig::BlockMSAA) return;
  if (Camera* const main = Common::TPCamera::FindCamera()) main->antiAliasing = full;
}

void FreezeFrameManager::UnInit() {
  if (!IsFrozen()) return;
  // Ends at normal speed and not at that of the fight, unlike UnfreezeFrame.
  engine::Clock::timeScale = 1;
  ClearFreezeFrame();
}

}  // namespace Game::Logic::Fight
