#include "minigames/bridge/reset_ab.h"

#include "engine/scene/scene.h"
#include "minigames/bridge/build_bridge_controller.h"
#include "resources/version_manager.h"

namespace Game::Logic::BuildBridge {

void ResetAB::OnCreate() {
  const auto* const version = Common::VersionManager::Find();
  if (version && version->isCompatible() && version->GetSwitchVersion() <= 12) return;
  if (!BuildBridgeController::instance) return;
  chosen_ = BuildBridgeController::instance->GetAB() != 0 ? style_b : style;
  Load();
}

void ResetAB::ResetABSyte(int type) {
  if (style) style->SetActive(type == 0);
  if (style_b) style_b->SetActive(type == 1);
}

void ResetAB::Load() {
  if (!copy_) {
    if (!chosen_) return;
    copy_ = &engine::Scene::Clone(*chosen_, &object());
  }
  engine::Transform& place = copy_->transform();
  place.localPosition = position;
  place.SetLocalEulerAngles(rotation);
  place.localScale = scale;
}

void ResetAB::Show() {
  chosen_ = style;
  Load();
}
void ResetAB::ShowB() {
  chosen_ = style_b;
  Load();
}

void ResetAB::Destroy() {
  if (copy_) std::exchange(copy_, nullptr)->Destroy();
}
void ResetAB::Hide() {
  if (copy_) std::exchange(copy_, nullptr)->DestroyNow();
}

}  // namespace Game::Logic::BuildBridge
