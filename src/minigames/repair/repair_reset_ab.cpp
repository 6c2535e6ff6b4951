#include "minigames/repair/repair_reset_ab.h"

#include "common/log/game_debug_log.h"
#include "engine/scene/scene.h"
#include "minigames/repair/screwdriver_controller.h"

namespace Game::Logic::Screwdriver {

void RepairResetAB::OnStart() {
  Init();
  if (chosen_ && isAutoLoad) Load();
}

void RepairResetAB::Init() {
  if (chosen_) return;
  const auto& bench = ScrewdriverController::instance;
  chosen_ = bench && bench->GetAB() != 0 ? style_b : style;
}

void RepairResetAB::Load() {
  Init();
  if (!copy_) {
    if (!chosen_) return Common::GameDebugLog::LogWarning("perfab is null");
    copy_ = &engine::Scene::Clone(*chosen_, &object());
  }
  engine::Transform& place = copy_->transform();
  place.localPosition = position;
  place.SetLocalEulerAngles(rotation);
  place.localScale = scale;
}

void RepairResetAB::Show() {
  chosen_ = style;
  Load();
}
void RepairResetAB::ShowB() {
  chosen_ = style_b;
  Load();
}

void RepairResetAB::Destroy() {
  if (copy_) std::exchange(copy_, nullptr)->Destroy();
}
void RepairResetAB::Hide() {
  if (copy_) std::exchange(copy_, nullptr)->DestroyNow();
}

}  // namespace Game::Logic::Screwdriver
