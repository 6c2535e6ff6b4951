/*
 * Makes chains of parts trail behind the motion of their object. Enabling lists the joints,
 * parents before children; the update puts back their rest rotations, and the late update turns
 * the bones so that their tips lag. That order lets a lower joint read its hinge after the ones
 * above have turned.
 */
#include "engine/animation/spring_bone.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/slerp.h"

namespace engine {

void SpringBone::Exclude(Transform& part) {
  if (std::ranges::find(exclusions_, Ptr<Transform>(&part)) == exclusions_.end()) exclusions_.emplace_back(&part);
  std::erase_if(joints_, [&](const Joint& joint) { return joint.bone.get() == &part || joint.tip.get() == &part; });
}
void SpringBone::Include(Transform& part) {
  std::erase_if(exclusions_, [&](const Ptr<Transform>& each) { return !each || each.get() == &part; });
}

void SpringBone::OnEnable() {
  joints_.clear();
  Collect(transform());
}
void SpringBone::Collect(Transform& bone) {
  bool leads = false;
  for (std::size_t i = 0; i < bone.childCount(); ++i) {
    Transform& child = bone.child(i);
    if (std::ranges::find(exclusions_, Ptr<Transform>(&child)) != exclusions_.end()) continue;
    // The first child not excluded becomes the tip; its siblings are walked only for joints of
    // their own.
    if (!std::exchange(leads, true)) joints_.push_back({&bone, &child, bone.localRotation, child.position(), {}});
    Collect(child);
  }
}

/// Clips come after this, and may move the parts; what they leave alone goes back.
void SpringBone::OnUpdate() {
  for (const Joint& joint : joints_) {
    if (joint.bone) joint.bone->localRotation = joint.rest;
  }
}

void SpringBone::OnLateUpdate() {
  const float seconds = simulateTimeScale > 0 ? Clock::unscaledDelta() * simulateTimeScale : Clock::delta();
  for (Joint& joint : joints_) {
    if (joint.bone && joint.tip) Swing(joint, seconds);
  }
}

void SpringBone::Swing(Joint& joint, float seconds) const {
  const Vector3 hinge = joint.bone->position(), rest = joint.tip->position();
  const float length = Distance(hinge, rest);
  if (length < 1e-5f) return;
  if (seconds > 0) {
    // Fits a share for a sixtieth to the time passed: 0.1 over a thirtieth becomes 1 - 0.9 * 0.9 =
    // 0.19.
    const auto share = [&](float ofSixtieth) { return 1 - std::pow(1 - Clamp01(ofSixtieth), seconds * 60); };
    const Vector3 before = joint.place;
    joint.speed = joint.speed * (1 - share(damping)) + gravity * seconds;
    Vector3 place = Lerp(before + joint.speed * seconds, rest, share(stiffness));
    place = hinge + (place - hinge).Normalized() * length;
    // Measured from the way really made, so the pull back and the kept length count in it too.
    joint.speed = (place - before) / seconds;
    joint.place = place;
  }
  joint.bone->SetRotation(TurnOnto(rest - hinge, joint.place - hinge) * joint.bone->rotation());
}

}  // namespace engine
