/*
 * Keeps a plate's hinges in step with its screws. OnCreate collects the hinges and Init notes
 * where each screw sits; CheckBody switches off the hinge of a screw that is taken out, and
 * RecoveJoint switches it on for a screw that comes near the noted place. The hinges are disabled
 * and not destroyed, which is what lets the plate hang again.
 */
#include "minigames/repair/repair_plate.h"

#include <algorithm>
#include <cmath>

#include "common/log/game_debug_log.h"
#include "engine/scene/scene_object.h"

namespace Game::Logic::Screwdriver {

using engine::Joint2D;

void RepairPlate::OnCreate() {
  Joints.clear();
  for (const auto& component : object().components()) {
    auto* const joint = dynamic_cast<Joint2D*>(component.get());
    if (joint && joint->settings.kind == Joint2D::Kind::Hinge) Joints.emplace_back(joint);
  }
  Init();
}

void RepairPlate::Init() {
  for (const auto& joint : Joints) {
    if (!joint || !joint->connected) {
      Common::GameDebugLog::LogWarning("connectedBody is null");
      continue;
    }
    const engine::SceneObject& screw = joint->connected->object();
    places_[joint.get()] = screw.transform().localPosition;
    // The place of such a screw is noted all the same, so RecoveJoint can enable the hinge later.
    if (screw.tag == "NPC") joint->SetEnabled(false);
  }
  initPos_ = transform().localPosition;
  // Screws at (0, 0) and (3, 4) give 5. With fewer than two hinges the offset stays as it was.
  if (Joints.size() >= 2) offset_ = Distance(places_[Joints[0].get()], places_[Joints[1].get()]);
}

void RepairPlate::CheckBody(const engine::SceneObject* screw) {
  for (std::size_t i = Joints.size(); i-- > 0;) {
    const auto& joint = Joints[i];
    if (!joint || !joint->enabled() || !joint->connected || &joint->connected->object() != screw) continue;
    // Takes the place that the screw has at this call, so the call must come before the screw is
    // moved away.
    places_[joint.get()] = screw->transform().localPosition;
    joint->SetEnabled(false);
    return;
  }
}

void RepairPlate::RecoveJoint(const engine::SceneObject* screw) {
  auto* const body = screw ? screw->Get<engine::Body2D>() : nullptr;
  if (!body) return;
  for (const auto& joint : Joints) {
    const engine::Vector3 way = places_[joint.get()] - screw->transform().localPosition;
    // With a limit of 0.02, a screw 0.015 to the side fits and one 0.03 off does not; depth is not
    // compared. Written as a negated <=, the test also turns down NaN. Each hinge within reach
    // takes this screw, in place of any body it had.
    if (!joint || !(std::abs(way.x) <= limit) || !(std::abs(way.y) <= limit)) continue;
    joint->connected = body;
    joint->SetEnabled(true);
  }
}

void RepairPlate::RemoveJoint(const Joint2D* joint) {
  const auto found = std::ranges::find(Joints, joint, &engine::Ptr<Joint2D>::get);
  if (!joint || found == Joints.end()) return;
  Joints.erase(found);
  places_.erase(joint);  // another one may get its address
}

float RepairPlate::GetPosOffset() const {
  return Distance(transform().localPosition, initPos_);
}

}  // namespace Game::Logic::Screwdriver
