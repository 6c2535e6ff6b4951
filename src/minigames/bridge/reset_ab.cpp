/*
 * Switches between two children, or on creation loads a copy in the look that the controller
 * holds.
 */
#include "minigames/bridge/reset_ab.h"

#include "engine/scene/scene_object.h"
#include "minigames/bridge/build_bridge_controller.h"
#include "resources/updates/version_manager.h"

namespace Game::Logic::BuildBridge {

void ResetAB::OnCreate() {
  const auto* const version = Common::VersionManager::Find();
  // With a compatible version, 12 still returns here and 13 goes on, as does a missing version
  // manager.
  if (version && version->isCompatible() && version->GetSwitchVersion() <= 12) return;
  if (!BuildBridgeController::instance) return;
  Choose(BuildBridgeController::instance->GetAB() != 0);
  Load();
}

void ResetAB::ResetABSyte(int type) {
  if (style) style->SetActive(type == 0);
  if (style_b) style_b->SetActive(type == 1);
}

}  // namespace Game::Logic::BuildBridge
