/*
 * Measures game time from its start to hide groups of objects and, in the end, to destroy itself.
 * Following happens in the late update, after the ordinary updates have moved the target. Sound
 * and trail do not depend on that clock.
 */
#include "render/effects/effect_ctrl.h"

#include "engine/clock.h"
#include "engine/random.h"

void EffectCtrl::OnStart() {
  timeStart_ = engine::Clock::time();
}

void EffectCtrl::OnUpdate() {
  const float passed = engine::Clock::time() - timeStart_;
  if (endurence > 0 && passed >= endurence) return object().Destroy();
  for (const HideGroup& group : hideGroups) {
    // A group that is due is hidden again in each update, so a member that is switched on later
    // goes out again.
    if (passed < group.timeToHide) continue;
    for (const auto& each : group.objs) {
      if (each) each->SetActive(false);
    }
  }
}

void EffectCtrl::OnLateUpdate() {
  if (!tFollow_) return;
  transform().SetPosition(tFollow_->ToWorld(localPosToFollow_));
  transform().SetRotation(tFollow_->rotation() * localRotToFollow_);
}

void EffectCtrl::SetFollow(engine::Transform* t, engine::Vector3 localPos, engine::Quaternion localRot) {
  tFollow_ = t;
  localPosToFollow_ = localPos;
  localRotToFollow_ = localRot;
}

void EffectCtrl::SetTrailLine(engine::Vector3 pos0, engine::Vector3 pos1) {
  if (trail) trail->AddPoints({pos0, pos1});
}

void EffectCtrl::PlayRandomAudio(float volume) {
  if (sources.empty()) return;
  lastAS_ = sources[static_cast<std::size_t>(engine::Random::Range(0, static_cast<int>(sources.size())))];
  if (!lastAS_) return;
  lastAS_->volume = volume;
  lastAS_->Play();
}
