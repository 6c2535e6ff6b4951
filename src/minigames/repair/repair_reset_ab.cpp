/*
 * Picks one of two looks by the workbench's choice, then loads it. Both OnStart and Load go
 * through Init, so a Load that comes before this object's own OnStart, as RepairHole may cause,
 * still has a look to show.
 */
#include "minigames/repair/repair_reset_ab.h"

#include "common/log/game_debug_log.h"
#include "minigames/repair/screwdriver_controller.h"

namespace Game::Logic::Screwdriver {

void RepairResetAB::OnStart() {
  Init();
  if (isChosen() && isAutoLoad) Load();
}

void RepairResetAB::Init() {
  if (isChosen()) return;
  const auto& bench = ScrewdriverController::instance;
  // Without a bench the choice is the same as for 0.
  Choose(bench && bench->GetAB() != 0);
}

void RepairResetAB::Load() {
  Init();
  if (!isChosen()) return Common::GameDebugLog::LogWarning("perfab is null");
  TwoLooks::Load();
}

}  // namespace Game::Logic::Screwdriver
