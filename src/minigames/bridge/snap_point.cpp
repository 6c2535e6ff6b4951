/*
 * Keeps the beams that meet at a point, and takes the point away or brings it back together with
 * them. RemoveBridge destroys the point with its last beam, while Remove only deactivates it and
 * keeps its own reference, so that Recover can undo it. Both also take the point out of the
 * controller.
 */
#include "minigames/bridge/snap_point.h"

#include <algorithm>

#include "engine/physics/body.h"
#include "minigames/bridge/bridge.h"
#include "minigames/bridge/build_bridge_controller.h"
#include "minigames/bridge/reset_physics.h"

namespace Game::Logic::BuildBridge {

void SnapPoint::AddBridge(Bridge* beam) {
  if (!beam || isAnchor || std::ranges::find(bridgeList, beam, &engine::Ptr<Bridge>::get) != bridgeList.end()) return;
  bridgeList.emplace_back(beam);
}

void SnapPoint::RemoveBridge(const Bridge* beam) {
  if (isAnchor) return;
  // Beams that are gone are dropped too, otherwise they would keep an empty point alive.
  std::erase_if(bridgeList, [=](const auto& other) { return !other || other.get() == beam; });
  if (!bridgeList.empty()) return;
  if (BuildBridgeController::instance) BuildBridgeController::instance->RemovePoint(pos);
  object().Destroy();
}

void SnapPoint::Remove() {
  const auto controller = BuildBridgeController::instance;
  if (isAnchor || !controller || !object().activeSelf()) return;
  int coins = 0;
  // A copy is walked, so the loop holds even if RemoveOne changes bridgeList.
  for (const auto& beam : std::vector(bridgeList)) {
    if (!beam) continue;
    coins += beam->GetCurCost();
    beam->RemoveOne(&object());
  }
  controller->RemovePoint(pos);
  object().SetActive(false);
  controller->SetCurrentMoney(coins);
}

void SnapPoint::Recover() {
  const auto controller = BuildBridgeController::instance;
  if (isAnchor || !controller || object().activeSelf()) return;
  if (!controller->IsHavePoint(pos)) {  // else scripts have built there meanwhile
    object().SetActive(true);
    controller->AddPoint(pos, this);
  }
  int coins = 0;
  for (const auto& beam : std::vector(bridgeList)) {
    // A beam that already stands again is neither rebuilt nor charged twice.
    if (!beam || controller->IsHaveSameBridge(beam.get())) continue;
    coins += beam->GetCurCost();
    beam->RecoverOne();
  }
  // The sign gives the direction: removing beams worth 30 and 20 passes 50, recovering both passes
  // -50.
  controller->SetCurrentMoney(-coins);
}

void SnapPoint::Run() {
  if (auto* const place = object().Get<ResetPhysics>()) place->InitPosition();
  if (auto* const body = object().Get<engine::Body>()) body->kinematic = false;
}
void SnapPoint::ResetToSetup() {
  if (auto* const place = object().Get<ResetPhysics>()) place->Reset();
}

}  // namespace Game::Logic::BuildBridge
