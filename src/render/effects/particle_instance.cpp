/*
 * Takes one holder from the request for an effect to its end. LoadRes numbers the request and asks
 * ParticleResMgr, whose answer may come at once or frames later. OnParticleLoaded compares number
 * and name, and Adopt hangs the effect below the holder and starts it. OnUpdate counts the time
 * and gives the holder to ParticleManager::AddToCache, which calls Stop and Clear. The line
 * setters may come before the effect does: they leave a callback that Adopt runs.
 */
#include "render/effects/particle_instance.h"

#include "common/objects/object_common.h"
#include "common/settings/layer_define.h"
#include "engine/clock.h"
#include "render/effects/follow_target.h"
#include "render/effects/line_wave.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"

namespace Game::Common {

using engine::Ptr;
using engine::SceneObject;
using engine::Vector3;

namespace {

template <class Call>
void ForEachLine(const SceneObject& object, Call&& call) {
  for (::LineWave* line : object.GetAllBelow<::LineWave>(true)) call(*line);
}

}  // namespace

// --- Loading --------------------------------------------------------------------------------------------------

void ParticleInstance::LoadRes(const std::string& effectName, int layer, float cutTime) {
  layer_ = layer;
  effectName_ = effectName;
  // Time starts at the cut, so with a cut of 0.5 and a duration of 2 the effect ends after 1.5
  // seconds.
  cutTime_ = passTime_ = cutTime;
  // Must be set before the request, which a pool can answer at once. All holders share the
  // counter, which starts at 1, and 0 stays free for idle ones.
  index_ = ++lastIndex_;
  // An answer for a holder that has ended meanwhile must not get lost: the effect is worth keeping.
  const auto onLoaded = [holder = Ptr(this)](const std::string& key, SceneObject* effect, int index) {
    if (holder) {
      holder->OnParticleLoaded(key, effect, index);
    } else if (effect) {
      ParticleResMgr::GetInstance().AddCache(key, effect, Pool::EPoolType::Effect);
    }
  };
  ParticleResMgr::GetInstance().LoadRes(effectName, onLoaded, index_);
}

void ParticleInstance::OnParticleLoaded(const std::string& key, SceneObject* gObj, int index) {
  const bool current = index == index_ && key == effectName_;
  if (current && !gObj) return ParticleManager::GetInstance().AddToCache(this);
  if (current) return Adopt(*gObj);
  // The holder has moved on to request 8, say, when the answer to 7 arrives: the effect goes to
  // the pool under its own key.
  if (gObj) ParticleResMgr::GetInstance().AddCache(key, gObj, Pool::EPoolType::Effect);
}

void ParticleInstance::Adopt(SceneObject& effect) {
  particleObj_ = &effect;
  effectController_ = effect.Get<EffectController>();
  engine::Transform& place = effect.transform();
  place.SetParent(&transform(), false);
  place.localPosition = {};
  place.localScale = engine::kOne;
  place.localRotation = {};
  effect.SetLayerOfAll(EffectLayer());
  // An inactive holder leaves the effect unstarted until Play. If Play came before loading ended,
  // the time counted since then stays; otherwise counting begins at the cut.
  if (object().active()) {
    if (!std::exchange(playing_, true)) passTime_ = cutTime_;
    StartEffect();
  }
  LoadSuccessCallBack();
}

int ParticleInstance::EffectLayer() const {
  const bool freezes =
      particleType_ == EParticleType::FreezeFrameAnimation || particleType_ == EParticleType::FreezeFrameSkill;
  if (freezes && simulateTimeScale_ > 0) return LayerDefine::FreezeFrameEffectLayer;
  return object().layer == LayerDefine::AvatarLayer ? LayerDefine::AvatarLayer : layer_;
}

bool ParticleInstance::AddLoadedCallBack(ParticleLoadedComplete callback) {
  if (!callback) return false;
  onLoadedComplete_ = std::move(callback);
  LoadSuccessCallBack();
  return true;
}

void ParticleInstance::LoadSuccessCallBack() {
  // Emptied before the call, so that a new callback set from inside it is not wiped afterwards.
  if (particleObj_) std::exchange(onLoadedComplete_, nullptr)(*this);
}

// --- Playing --------------------------------------------------------------------------------------------------

void ParticleInstance::StartEffect() {
  if (!particleObj_) return;
  particleObj_->SetActive(true);
  if (effectController_) effectController_->Play(false, true, simulateTimeScale_, cutTime_);
}

void ParticleInstance::Play() {
  playing_ = true;
  passTime_ = cutTime_;
  StartEffect();
}
void ParticleInstance::Stop() {
  playing_ = false;
  if (effectController_) effectController_->Stop();
  if (particleObj_) particleObj_->SetActive(false);
}
// Keeps passTime_, so that after Resume the rest of the duration still counts, while Play would
// begin again at the cut.
void ParticleInstance::Pause() {
  if (effectController_) effectController_->Pause();
  playing_ = false;
}
void ParticleInstance::Resume() {
  if (effectController_) effectController_->Resume();
  playing_ = true;
}

void ParticleInstance::OnUpdate() {
  // Time stands still without a duration: after 5 seconds of play, SetDuration(2) still gives 2
  // more if there was no cut.
  if (duration_ <= 0 || !playing_) return;
  // At a scale of 0.5 a duration of 1 lasts 2 real seconds, whatever the game time does.
  passTime_ += simulateTimeScale_ > 0 ? engine::Clock::unscaledDelta() * simulateTimeScale_ : engine::Clock::delta();
  if (duration_ <= passTime_) ParticleManager::GetInstance().AddToCache(this);
}

void ParticleInstance::Clear(bool isCache) {
  if (effectController_) {
    // Walks a copy, so that waking an object cannot upset the loop by changing the controller's
    // list.
    for (const Ptr<SceneObject>& hidden : std::vector(effectController_->preHideObjects)) {
      if (hidden) hidden->SetActive(true);
    }
  }
  if (const Ptr<SceneObject> effect = std::exchange(particleObj_, nullptr)) {
    ForEachLine(*effect, [](::LineWave& line) { line.Clear(); });
    if (isCache) {
      ParticleResMgr::GetInstance().AddCache(effectName_, effect.get(), Pool::EPoolType::Effect);
    } else {
      effect->Destroy();
    }
  }
  playing_ = false;
  simulateTimeScale_ = cutTime_ = passTime_ = duration_ = 0;
  transform().localScale = engine::kOne;
  effectController_ = nullptr;
  effectName_.clear();
  onLoadedComplete_ = nullptr;
  // A late answer carries at least 1 and so no longer matches.
  index_ = 0;
  // Find instead of GetInstance, as the manager may be gone by now. It looks the holder up by
  // particleType_, which therefore is not reset above.
  if (auto* const particles = ParticleManager::Find()) particles->RemoveFromParticleCounter(this);

  const auto listeners = OnParticleEnd.handlers();  // those that they add wait for the next end
  OnParticleEnd.Clear();
  for (const auto& listener : listeners) engine::Guard("telling the end of an effect", [&] { listener(*this); });

  if (auto* const follow = object().Get<FollowTarget>()) {
    follow->SetEnabled(false);
    follow->Clear();
  }
}

void ParticleInstance::OnDestroy() {
  // After a regular Clear nothing is left to end, so destroying a pooled holder tells nobody
  // again.
  if (index_ == 0 && !particleObj_ && OnParticleEnd.empty()) return;
  Stop();
  Clear(false);
}

void ParticleInstance::SetSimulateTimeScale(float scale) {
  simulateTimeScale_ = scale;
  if (effectController_) effectController_->SimulateTimeScale(scale);
}

void ParticleInstance::SetLayer(int layer) {
  if (particleObj_) particleObj_->layer = layer;
}

const std::vector<Ptr<engine::ParticleSystem>>* ParticleInstance::ParticleSystems() const {
  return effectController_ ? &effectController_->particleSystemArray : nullptr;
}

void ParticleInstance::OnFreezeFrame(float simulateTimeScale) {
  if (object().active()) object().SetLayerOfAll(LayerDefine::FreezeFrameEffectLayer);
  SetSimulateTimeScale(simulateTimeScale);
}
void ParticleInstance::OnUnfreezeFrame() {
  if (object().active()) object().SetLayerOfAll(layer_);
  SetSimulateTimeScale(0);
}

// --- Lines ----------------------------------------------------------------------------------------------------

void ParticleInstance::LinkWave(Vector3 position, SceneObject* target) {
  transform().SetPosition(position);
  SetLineWaveTarget(target);
}
void ParticleInstance::LineWave(Vector3 position, Vector3 targetPosition) {
  transform().SetPosition(position);
  SetLineWaveTarget(targetPosition);
}
void ParticleInstance::SetLineWaveTarget(SceneObject* target) {
  // Kept as a Ptr, since the target may be destroyed before the effect has loaded.
  AddLoadedCallBack([target = Ptr(target)](ParticleInstance& holder) {
    ForEachLine(holder.object(), [&](::LineWave& line) { line.SetTarget(target.get()); });
  });
}
void ParticleInstance::SetLineWaveTarget(Vector3 targetPosition) {
  AddLoadedCallBack([targetPosition](ParticleInstance& holder) {
    ForEachLine(holder.object(), [&](::LineWave& line) { line.SetTargetPosition(targetPosition); });
  });
}
// Before loading, this replaces a waiting SetLineWaveTarget; once the effect is there, both run at
// once and both reach the lines.
void ParticleInstance::SetLineWaveFollowTarget(engine::Transform* follow) {
  AddLoadedCallBack([follow = Ptr(follow)](ParticleInstance& holder) {
    ForEachLine(holder.object(), [&](::LineWave& line) { line.SetFollowTarget(&holder.transform(), follow.get()); });
  });
}

}  // namespace Game::Common
