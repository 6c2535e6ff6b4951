#include "fight/cinema/start_cinema_controller.h"

#include "common/events/client_event_manager.h"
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
using EventDelegate = ClientEventManager::EventDelegate;

void StartCinemaController::OnCreate() {
  GameUIManager::GetInstance().ShowPanel("cinema_panel", true);
  auto& events = ClientEventManager::GetInstance();
  events.RegisterEvent(GESkipCinema, engine::Bind<&StartCinemaController::OnSkipCinema>(this));
  events.RegisterEvent(GELoadFollowPlayerCreated, EventDelegate::To<&StartCinemaController::OnHideCinemaPanel>());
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
  auto& events = ClientEventManager::GetInstance();
  events.UnRegisterEvent(GESkipCinema, engine::Bind<&StartCinemaController::OnSkipCinema>(this));
}

void StartCinemaController::OnSkipCinema(const ClientEvent& event) {
  const float time = event.GetParameter<float>(0);
  GameDebugLog::Log("Skip Cinema " + core::NumberText(time));
  if (!cinemaData_) return;
  cinemaData_->currentTime() < time ? cinemaData_->Skip(time) : cinemaData_->Stop();
}

void StartCinemaController::OnStopped(CinemaData&) {
  if (std::exchange(isStopped_, true)) return;
  GameDebugLog::Log("Stop Cinema");
  if (!script::RunningState()) return;
  SdkUtil::TrackAdjustEvent("end_plot");
  ClientEventManager::GetInstance().RegisterEvent(GELoadSceneEnd,
                                                  EventDelegate::To<&StartCinemaController::OnSceneLoaded>());
  Utils::Utils::OnStartCinemaStopped();
}

void StartCinemaController::OnSceneLoaded(const ClientEvent&) {
  GameDebugLog::Log("OnSceneLoaded Cinema");
  if (!Common::presentMap.IsHangUp()) return;
  auto& events = ClientEventManager::GetInstance();
  events.UnRegisterEvent(GELoadSceneEnd, EventDelegate::To<&StartCinemaController::OnSceneLoaded>());
  auto& panels = GameUIManager::GetInstance();
  panels.ShowPanel("menu_panel", true);
  TPCamera::GetInstance().SetActive(true);
  if (panels.IsPanelVisible("menu_panel") && panels.IsHavePanel("menu_panel")) return EntoGuaJi();
  events.RegisterEvent(GEShowPanel, EventDelegate::To<&StartCinemaController::OnPanelShowEvent>());
}
void StartCinemaController::OnPanelShowEvent(const ClientEvent& event) {
  if (event.GetParameter<std::string>(0) == "main_guajinew_panel") EntoGuaJi();
}

void StartCinemaController::EntoGuaJi() {
  auto& events = ClientEventManager::GetInstance();
  if (GameQuality::IsHardWareLowQuality()) {
    Net::NetManager::GetInstance().Send(PBProto::ID_SCENE_INOTO_GUAJI, PBProto::EmptyMsg());
    events.PushEvent(GEFightStartOffline);
  }
  events.UnRegisterEvent(GEShowPanel, EventDelegate::To<&StartCinemaController::OnPanelShowEvent>());
  GameStateManager::GetInstance().SetGameFlag(GameFlag::FLAG_INTO_GUAJI);
}

void StartCinemaController::OnHideCinemaPanel(const ClientEvent&) {
  GameUIManager::GetInstance().ShowPanel("cinema_panel", false);
  ClientEventManager::GetInstance().UnRegisterEvent(GELoadFollowPlayerCreated,
                                                    EventDelegate::To<&StartCinemaController::OnHideCinemaPanel>());
}

}  // namespace Game::Logic::Cinema
