/*
 * Carries out what a cut-scene does to the running game: it takes the giant snake out of the
 * entities, feeds lines to cinema_panel, sets the clock's speed and vibrates the device. The clips
 * act when the timeline calls OnBegin and OnEnd, whereas LongDeadAction waits for a call of
 * PlayAction.
 */
#include "fight/cinema/cinema_actions.h"

#include "common/events/client_event_manager.h"
#include "common/log/game_debug_log.h"
#include "engine/clock.h"
#include "entity/entity_base.h"
#include "entity/entity_manager.h"
#include "platform/vibrator.h"
#include "script/host/call.h"
#include "ui/game_ui_manager.h"

using namespace Game::Common;

namespace Game::Logic::Cinema {

void LongDeadAction::PlayAction() {
  auto& entities = Entity::EntityManager::GetInstance();
  const auto* const snake = entities.GetEntityByCreatureType(ECreatureType::GiantSnake);
  if (!snake) return;
  const int id = snake->entityId();
  GameDebugLog::Log("[LongDeadAction] " + std::to_string(id));
  entities.RemoveEntity(id);
}

}  // namespace Game::Logic::Cinema

void TalkClipAsset::OnBegin(float) {
  if (!script::RunningState()) return;
  auto& panels = GameUIManager::GetInstance();
  // A hidden panel gets the line as its opening argument. One already on view gets new arguments
  // and an event as well, so consecutive clips change the text without opening it again.
  if (!panels.IsPanelVisible("cinema_panel")) return panels.ShowPanel("cinema_panel", true, {}, {}, {talkId_});
  panels.SetPanelArgs("cinema_panel", {talkId_});
  ClientEventManager::GetInstance().PushEvent(GEUpdateCinemaText, {talkId_});
}
void TalkClipAsset::OnEnd() {
  // The id 0 goes out in place of a talk id when the clip is over.
  ClientEventManager::GetInstance().PushEvent(GEUpdateCinemaText, {0});
}

void TimeScaleClipAsset::OnBegin(float) {
  engine::Clock::timeScale = timeScale_;
}
void TimeScaleClipAsset::OnEnd() {
  engine::Clock::timeScale = 1;
}

void VibratorClipAsset::OnBegin(float seconds) {
  Game::Utility::Vibrator::Vibrate(seconds, intensity_, sharpness_);
}
