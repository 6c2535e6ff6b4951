/*
 * Tells the asset side of the program what the bridge game consists of: its component classes, the
 * methods listed as operations, and the level sheet, whose rows are checked. The module table
 * names it as its describe step.
 */
#include "assets/class.h"
#include "engine/animation/animator.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/renderer.h"
#include "engine/scene/operations.h"
#include "minigames/bridge/bridge.h"
#include "minigames/bridge/bridge_bubble_item.h"
#include "minigames/bridge/bridge_level.h"
#include "minigames/bridge/build_bridge_controller.h"
#include "minigames/bridge/level_controller.h"
#include "minigames/bridge/reset_ab.h"
#include "minigames/bridge/reset_physics.h"
#include "minigames/bridge/snap_point.h"
#include "minigames/bridge/train_controller.h"
#include "render/effects/effect_controller.h"
#include "world/navigation/contact_relays.h"

namespace assets {

void DescribeBridgeGame() {
  using namespace Game::Logic::BuildBridge;
  // TrainDrive is listed here but not bound for scripts. The two lists are kept by hand and apart,
  // so a new component may need an entry in both.
  Classes::Add<BuildBridgeController, Bridge, BreakJoint, SnapPoint, ResetPhysics, ResetAB, TrainController, TrainDrive,
               LevelController, BridgeBubbleItem>();
  using C = BuildBridgeController;
  using T = TrainController;
  engine::Operations::Add<&C::TestRoad, &C::ResetToSetup, &C::Revoke, &C::DestroyBridge, &T::Run, &T::ResetToSetup,
                          &T::PlayCarEffect, &T::StopCarEffect, &BridgeBubbleItem::Hide,
                          &BridgeBubbleItem::OnTweenFinish>();
  script::CheckRows<Game::Config::ConfBridgeLevel>();
}

}  // namespace assets
