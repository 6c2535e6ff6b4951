/*
 * Plays the opening cut-scene and carries the game on into the idle battle. OnCreate clones the
 * cut-scene and listens for its end. OnStopped then waits for the next scene, OnSceneLoaded for
 * the right map and the menu, and EntoGuaJi sets the flag for the idle battle. The steps after the
 * stop are static, because this component goes with its scene before they run.
 */
#include "fight/cinema/start_cinema_controller.h"

#include "common/events/notices.h"
#include "common/log/game_debug_log.h"
#include "common/state/game_state_manager.h"
#include "common/state/present_map.h"
#include "common/utils.h"
#include "core/parse.h"
#include "engine/scene/scene.h"
#include "fight/cinema/cinema_data.h"
#include "net/net_manager.h"
#include "net/proto/common_messages.h"
#include "net/proto/message_ids.h"
#include "platform/sdk_manager.h"
#include "render/quality/game_quality.h"
#include "script/host/call.h"
#include "ui/game_ui_manager.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Cinema {

using namespace Common;

void StartCinemaController::OnCreate() {
  GameUIManager::GetInstance().ShowPanel("cinema_panel", true);
  SkipCinema.Hear<&StartCinemaController::OnSkipCinema>(this);
  FollowedHeroCame.Hear<&StartCinemaController::OnHideCinemaPanel>();
  if (!resources_) return GameDebugLog::LogError("The opening scene has no cut-scene.");
  auto& cinema = engine::Scene::Clone(*resources_);
  cinema.SetActive(true);
  cinemaData_ = cinema.GetBelow<CinemaData>(true);
  if (cinemaData_) cinemaData_->stopped.Add(engine::Bind<&StartCinemaController::OnStopped>(this));
}
void StartCinemaController::OnStart() {
  GameDebugLog::Log("Start Cinema");
}
void StartCinemaController::OnDestroy() {
  if (cinemaData_) cinemaData_->stopped.Remove(engine::Bind<&StartCinemaController::OnStopped>(this));
}

void StartCinemaController::OnSkipCinema(float time) {
  GameDebugLog::Log("Skip Cinema " + core::NumberText(time));
  if (!cinemaData_) return;
  // For a time of 12, a cut-scene at 5 skips ahead to 12, while one at 12 or later is stopped.
  cinemaData_->currentTime() < time ? cinemaData_->Skip(time) : cinemaData_->Stop();
}

void StartCinemaController::OnStopped(CinemaData&) {
  // A repeated report of the end stops here; otherwise the tracking event and the steps after it
  // would run twice.
  if (std::exchange(isStopped_, true)) return;
  GameDebugLog::Log("Stop Cinema");
  if (!script::RunningState()) return;
  SdkUtil::TrackAdjustEvent("end_plot");
  SceneLoadEnded.Hear<&StartCinemaController::OnSceneLoaded>();
  Utils::Utils::OnStartCinemaStopped();
}

void StartCinemaController::OnSceneLoaded() {
  GameDebugLog::Log("OnSceneLoaded Cinema");
  // Loads of other maps pass by and the listener stays; only the idle battle's map removes it.
  if (!Common::presentMap.IsHangUp()) return;
  SceneLoadEnded.Forget<&StartCinemaController::OnSceneLoaded>();
  auto& panels = GameUIManager::GetInstance();
  panels.ShowPanel("menu_panel", true);
  TPCamera::GetInstance().SetActive(true);
  // When the menu is already up, there is no later notice to wait for; otherwise PanelShown leads
  // on.
  if (panels.IsPanelVisible("menu_panel") && panels.IsHavePanel("menu_panel")) return EntoGuaJi();
  PanelShown.Hear<&StartCinemaController::OnPanelShowEvent>();
}
void StartCinemaController::OnPanelShowEvent(const std::string& name) {
  if (name == "main_guajinew_panel") EntoGuaJi();
}

void StartCinemaController::EntoGuaJi() {
  if (GameQuality::IsHardWareLowQuality()) {
    Net::NetManager::GetInstance().Send(PBProto::ID_SCENE_INOTO_GUAJI, PBProto::EmptyMsg());
    StartIdleFight.Push();
  }
  PanelShown.Forget<&StartCinemaController::OnPanelShowEvent>();
  GameStateManager::GetInstance().SetGameFlag(GameFlag::FLAG_INTO_GUAJI);
}

void StartCinemaController::OnHideCinemaPanel() {
  GameUIManager::GetInstance().ShowPanel("cinema_panel", false);
  // Needed once only, so the listener removes itself.
  FollowedHeroCame.Forget<&StartCinemaController::OnHideCinemaPanel>();
}

}  // namespace Game::Logic::Cinema
