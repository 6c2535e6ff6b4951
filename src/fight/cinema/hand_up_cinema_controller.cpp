/*
 * Owns the current scene of the idle battle and passes calls on to it. TriggerCinema creates it,
 * then SetParams, Execute and the updates drive it until Finish lets it go.
 */
#include "fight/cinema/hand_up_cinema_controller.h"

#include "common/log/game_debug_log.h"
#include "core/enum_names.h"
#include "fight/cinema/common_dialog_cinema.h"
#include "fight/cinema/join_team_cinema.h"

using Game::Common::GameDebugLog;
using namespace Game::Logic::Cinema;

HandUpCinemaController::HandUpCinemaController() = default;
HandUpCinemaController::~HandUpCinemaController() = default;

void HandUpCinemaController::TriggerCinema(ECinemaType type, const core::List& args) {
  // Must come first: Finish clears cinema_ and IsTriggerCinema, which would otherwise undo the new
  // scene.
  if (cinema_) Finish();
  std::string log = "TriggerCinema " + core::EnumName(type) + " ";
  for (const core::Value& arg : args) log += "i:" + arg.ToString();
  GameDebugLog::Log(log);
  if (type == ECinemaType::JoinTeam) cinema_ = std::make_shared<JoinTeamCinema>();
  if (type == ECinemaType::CommonDialog) cinema_ = std::make_shared<CommonDialogCinema>();
  // A type outside the two leaves no scene.
  if (!cinema_) return;
  IsTriggerCinema = true;
  cinema_->Init(args);
}

// A step may end the scene, which then lives on until the step is over.
void HandUpCinemaController::SetParams(const core::List& args) {
  if (const auto cinema = cinema_) cinema->SetParams(args);
}
void HandUpCinemaController::Execute(VoidDelegate callback) {
  const auto cinema = cinema_;
  cinema ? cinema->Execute(std::move(callback)) : callback();  // the battle waits for it
}
void HandUpCinemaController::FinishDialog() {
  if (const auto cinema = cinema_) cinema->FinishDialog();
}
void HandUpCinemaController::OnUpdate() {
  if (const auto cinema = cinema_) cinema->OnUpdate();
}

void HandUpCinemaController::Finish() {
  // Emptied before the scene's own Finish runs, so a nested call finds no scene and can't finish
  // it twice; the local pointer keeps it alive meanwhile.
  const auto cinema = std::exchange(cinema_, nullptr);
  IsTriggerCinema = false;
  if (cinema) cinema->Finish();
  GameDebugLog::Log("Finish Cinema");
}
