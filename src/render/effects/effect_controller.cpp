/*
 * Drives the particle systems, animations, animators, trails, custom effects and sound of one
 * effect together. The first enabling collects the particle systems if none were assigned and
 * keeps their starting values, from which SetScale works. Play sets the pace, restarts the parts
 * and begins the lifetime anew; OnUpdate destroys the object when that lifetime is over. Stop
 * disables the component and Play enables it again.
 */
#include "render/effects/effect_controller.h"

#include "common/settings/layer_define.h"
#include "idle/offline_battle_logic.h"
#include "render/sound/ui_play_sound.h"

using engine::Animation;
using engine::AnimationState;
using engine::Animator;
using engine::Clock;
using engine::ParticleSystem;

namespace {

/// Parts may have been destroyed on their own.
template <class T, class Call>
void ForEach(const std::vector<engine::Ptr<T>>& parts, Call&& call) {
  for (std::size_t i = 0; i < parts.size(); ++i) {
    if (T* const part = parts[i].get()) call(*part);
  }
}
template <class Call>
void ForEachActive(const std::vector<engine::Ptr<Animator>>& animators, Call&& call) {
  // Animators on inactive objects are passed over, so they keep whatever pace and state they had.
  ForEach(animators, [&](Animator& animator) {
    if (animator.object().active()) call(animator);
  });
}
template <class Call>
void ForEachState(const std::vector<engine::Ptr<Animation>>& animations, Call&& call) {
  ForEach(animations, [&](Animation& animation) {
    // The check comes before front(), which needs at least one state. Only the first state is
    // handed on.
    if (animation.defaultClip()) call(animation, *animation.states().front());
  });
}

/// Replays the state that is on, or the first one.
void Replay(Animator& animator, float cutTime) {
  animator.SetEnabled(true);
  // Evaluating with no time passed gives the animator a chance to enter a state; Play is the next
  // resort. If there is still none, nothing can be replayed.
  if (!animator.current()) animator.Evaluate(0);
  if (!animator.current()) animator.Play();
  const AnimationState* const state = animator.current();
  if (!state) return;
  // The start is given as a share of the state's length: a cut of 0.5 in a state of length 2
  // starts at 0.25. A length of 0 would divide by zero, so it starts at 0.
  const float share = cutTime > 0 && state->length() > 0 ? cutTime / state->length() : 0;
  animator.Play(animator.currentHash(), 0, share);
}

}  // namespace

void EffectController::OnEnable() {
  // Later enablings, such as the one in Play, must not run this again: they would record values
  // that SetScale has already changed.
  if (std::exchange(begun_, true)) return;
  if (particleSystemArray.empty()) {
    for (ParticleSystem* system : object().GetAllBelow<ParticleSystem>(true)) particleSystemArray.emplace_back(system);
  }
  for (const auto& system : particleSystemArray) {
    // A missing system still gets an entry, because SetScale pairs both lists by index.
    originals_.push_back(
        system ? Original{system->startSize, system->startSpeed, system->startRotation, system->gravity} : Original{});
  }
  endurenceStartTime_ = Clock::time();
}

void EffectController::OnUpdate() {
  // A lifetime of 0 or less means no end. The time counts from the first enabling or the latest
  // Play.
  if (endurence > 0 && Clock::time() - endurenceStartTime_ > endurence) object().Destroy();
}

void EffectController::Play(bool startImmediately, bool playAnimation, float simulateTimeScale, float cutTime) {
  SetEnabled(true);
  // Without playAnimation the animators keep their pace, but the animations in animationArray
  // still take the new one.
  SetPace(simulateTimeScale, playAnimation);
  ForEach(particleSystemArray, [&](ParticleSystem& system) { Restart(system, startImmediately, cutTime); });
  if (playAnimation) {
    ForEachState(animationArray, [&](Animation& animation, AnimationState& state) {
      state.speed = 1;  // it may have been paused when it ended
      if (cutTime > 0) state.time = cutTime;
      animation.Play();
    });
    ForEachActive(animatorArray, [&](Animator& animator) { Replay(animator, cutTime); });
  }
  // An effect on the fight layer stays silent while the offline battle is hidden; effects on other
  // layers are still heard.
  const bool isOfFight = object().layer == Game::Common::LayerDefine::FightEffect;
  if (playSound && !(isOfFight && Game::Logic::OfflineBattle::OfflineBattleLogic::IsHidden())) {
    playSound->cutTime = cutTime;
    playSound->Play();
  }
  endurenceStartTime_ = Clock::time();
}

void EffectController::Restart(ParticleSystem& system, bool startImmediately, float cutTime) {
  system.Stop(true, false);  // what still plays would go on from where it is
  // This overwrites the system's own delay, so it remains 0 for later plays until something sets
  // it again.
  if (startImmediately) system.startDelay = 0;
  system.Play();
  // Skips ahead only after Play, so that the cut counts from the fresh start.
  if (cutTime > 0) system.Advance(cutTime);
}

void EffectController::SimulateTimeScale(float simulateTimeScale) {
  SetPace(simulateTimeScale, true);
}

void EffectController::SetPace(float simulateTimeScale, bool animators) {
  // 0 gives game time at speed 1; 2 gives unscaled time at double speed. Custom effects and the
  // sound receive the raw number, since 0 has its own meaning for them.
  const bool unscaled = simulateTimeScale > 0;
  const float speed = unscaled ? simulateTimeScale : 1;
  ForEach(particleSystemArray, [&](ParticleSystem& system) {
    system.ignoreTimeScale = unscaled;
    system.speed = speed;
  });
  const auto set = [&](engine::ClipPlayer& player) {
    player.unscaled = unscaled;
    player.speed = speed;
  };
  ForEach(animationArray, set);
  if (animators) ForEachActive(animatorArray, set);
  ForEach(customEffectArray, [&](EffectBase& effect) { effect.simulateTimeScale = simulateTimeScale; });
  if (playSound) playSound->simulateTimeScale = simulateTimeScale;
}

void EffectController::Stop() {
  ForEach(particleSystemArray, [](ParticleSystem& system) { system.Stop(true); });
  ForEach(animationArray, [](Animation& animation) {
    animation.Stop();
    animation.Rewind();
  });
  // A disabled animator is enabled again in Replay, so a Play without animations leaves it off.
  ForEachActive(animatorArray, [](Animator& animator) { animator.SetEnabled(false); });
  ForEach(trailArray, [](engine::TrailRenderer& trail) { trail.Clear(); });
  SetEnabled(false);
}

void EffectController::Pause() {
  ForEach(particleSystemArray, [](ParticleSystem& system) { system.Pause(); });
  // Pausing sets the state's speed, not the player's, to 0. Play and Resume must therefore both
  // put the state back to 1. Custom effects and the sound are not paused.
  ForEachState(animationArray, [](Animation&, AnimationState& state) { state.speed = 0; });
  ForEachActive(animatorArray, [](Animator& animator) { animator.speed = 0; });
}

void EffectController::Resume() {
  ForEach(particleSystemArray, [](ParticleSystem& system) {
    for (ParticleSystem* const each : system.object().GetAllBelow<ParticleSystem>(true)) {
      if (each->isPaused()) each->Play(false);  // what was over does not begin anew
    }
  });
  ForEachState(animationArray, [](Animation& animation, AnimationState& state) { animation.speed = state.speed = 1; });
  ForEachActive(animatorArray, [](Animator& animator) { animator.speed = 1; });
}

void EffectController::SetScale(float scale) {
  // Scales from the recorded values, so calls do not add up: a size of 4 becomes 2 at scale 0.5
  // and 4 again at scale 1. Before the first enabling nothing is recorded and the call does
  // nothing.
  for (std::size_t i = 0; i < originals_.size() && i < particleSystemArray.size(); ++i) {
    ParticleSystem* const system = particleSystemArray[i].get();
    if (!system) continue;
    system->startSize = originals_[i].size * scale;
    system->startSpeed = originals_[i].speed * scale;
    system->startRotation = originals_[i].rotation * scale;
    system->gravity = originals_[i].gravity * scale;
  }
}

void EffectController::Clear() {
  ForEach(particleSystemArray, [](ParticleSystem& system) {
    // Systems that still play are left alone.
    if (!system.isPlaying()) system.Clear();
  });
}
