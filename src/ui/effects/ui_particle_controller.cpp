/*
 * Plays an effect instance below its object, at once or after a delay, and lets it go when it ends
 * or is stopped. A delayed play waits in startTime_ until OnUpdate finds it due. PlayNow replays
 * the held instance or has LoadEffect fetch one, OnLoaded then fits it into the panel, and
 * OnFinish releases it and reports the end. The Fly methods share Adopt and these handlers but add
 * a position tween.
 */
#include "ui/effects/ui_particle_controller.h"

#include "common/settings/global_define.h"
#include "core/format_text.h"
#include "engine/clock.h"
#include "engine/ui/tweens.h"
#include "render/effects/particle_manager.h"
#include "render/effects/particle_res_mgr.h"
#include "ui/effects/ui_effect.h"

using namespace Game::Common;
using engine::Vector3;

void UIParticleController::Play(bool ignoreTimeScale, Finished onFinish) {
  // Set before DelayPlay, since now() chooses its clock by this flag and the start time must be
  // taken and compared on the same clock.
  ignoreTimeScale_ = ignoreTimeScale;
  onFinish_ = std::move(onFinish);
  DelayPlay(m_DelayTime);
}
void UIParticleController::Play(const std::string& name, bool ignoreTimeScale, Finished onFinish) {
  if (name.empty()) return;
  onFinish_ = std::move(onFinish);
  ignoreTimeScale_ = ignoreTimeScale;
  // Only another name gives up the held instance; the same name plays it again.
  if (effect_ && name != m_EffectName) UnLoadEffect(true);
  m_EffectName = name;
  PlayNow();
}

double UIParticleController::now() const {
  return ignoreTimeScale_ ? engine::Clock::preciseRealTime() : engine::Clock::preciseTime();
}
void UIParticleController::DelayPlay(float delay) {
  if (delay <= 0) return PlayNow();
  // At clock 12, a delay of 0.5 stores 12.5, and the first update at or after that time plays.
  startTime_ = now() + delay;
}
void UIParticleController::OnUpdate() {
  if (startTime_ <= 0 || now() < startTime_) return;
  // Cleared first, so that one delay leads to one play.
  startTime_ = 0;
  PlayNow();
}

std::string UIParticleController::effectPath() const {
  const std::string name = m_EnableLod ? ParticleResMgr::GetEffectLodName(m_EffectName) : m_EffectName;
  return core::FormatText(GlobalDefine::UI_PARTICLE_PATH, {name});
}
void UIParticleController::PreLoadEffect() {
  if (!m_EffectName.empty()) {
    ParticleResMgr::GetInstance().PreloadParticleRes(effectPath(), Game::Pool::EPoolType::Effect);
  }
}

void UIParticleController::PlayNow() {
  if (m_EffectName.empty()) return;
  if (!effect_) return LoadEffect();
  effect_->SetSimulateTimeScale(ignoreTimeScale_ ? 1 : 0);
  effect_->Play();
}
void UIParticleController::LoadEffect() {
  if (!Adopt(ParticleManager::GetInstance().GetParticleInstance(effectPath(), EParticleType::UI, object().layer))) {
    return;
  }
  effect_->SetSimulateTimeScale(ignoreTimeScale_ ? 1 : 0);
  effect_->SetDuration(loops() ? -1 : m_Duration);
  effect_->Play();
  effect_->AddLoadedCallBack(engine::Bind<&UIParticleController::OnLoaded>(this));
}

bool UIParticleController::Adopt(ParticleInstance* effect) {
  // Stored even when null, so effect_ never keeps pointing at an older instance after a failed
  // request. An older one that is still flying is not released here; it goes on to its own end.
  effect_ = effect;
  if (!effect) return false;
  Game::UI::HangBelow(*effect, transform(), {}, layer_);
  effect->OnParticleEnd.Add(engine::Bind<&UIParticleController::OnFinish>(this));
  return true;
}
void UIParticleController::OnLoaded(ParticleInstance& effect) {
  effect.SetLayer(layer_);
  if (!bNotInUI) particleWidget_ = &Game::UI::ShowBetweenWidgets(object());
}

void UIParticleController::OnFinish(ParticleInstance& effect) {
  if (!effect_ || effect_.get() == &effect) UnLoadEffect(false);  // else another one has begun to fly meanwhile
  // Taken out before the call, so the callback runs once and may itself start a play with a new
  // callback.
  if (const Finished finished = std::exchange(onFinish_, {})) finished(endsSeen_);
}
void UIParticleController::UnLoadEffect(bool isCache) {
  if (particleWidget_) particleWidget_->Clear();
  particleWidget_ = nullptr;
  if (effect_) {
    // Callbacks go before the instance enters the cache, so a later user of it doesn't call back
    // into this component.
    effect_->ClearCallback();
    if (isCache) ParticleManager::GetInstance().AddToCache(effect_.get());
  }
  effect_ = nullptr;
}

bool UIParticleController::FlyTo(const std::string& path, float duration, Vector3 from, Vector3 to) {
  return Fly(path, duration, from, to, false);
}
bool UIParticleController::FlyToWorldSpace(const std::string& path, float duration, Vector3 from, Vector3 to) {
  return Fly(path, duration, from, to, true);
}
bool UIParticleController::Fly(const std::string& path, float duration, Vector3 from, Vector3 to, bool inWorld) {
  if (path.empty()) return false;
  if (loops()) UnLoadEffect(true);  // it would never end
  // True means only that a path was given, even if no instance came back.
  if (!Adopt(ParticleManager::GetInstance().GetParticleInstance(path, EParticleType::UI, layer_))) return true;
  effect_->AddLoadedCallBack(engine::Bind<&UIParticleController::OnLoaded>(this));
  if (!effect_) return true;
  effect_->SetDuration(!loops() ? duration : inWorld ? 9999999 : -1);
  effect_->object().SetLayerOfAll(layer_);
  // The instance may still carry a tween from an earlier flight, so its space, ends and duration
  // are all set anew before it starts.
  auto& tween = effect_->object().GetOrAdd<engine::UI::TweenPosition>();
  tween.worldSpace = inWorld;
  tween.from = from;
  tween.to = to;
  tween.duration = duration;
  tween.Rewind(true);
  tween.PlayForward();
  return true;
}

void UIParticleController::Stop() {
  // Also cancels a play that still waits for its delay, which OnUpdate would otherwise start
  // later.
  startTime_ = 0;
  UnLoadEffect(true);
}
void UIParticleController::Clear() {
  Stop();
  m_EffectName.clear();
}
void UIParticleController::Dispose() {
  startTime_ = 0;
  // UnLoadEffect empties effect_, so this copy is needed to destroy the instance afterwards, when
  // its callbacks are already cleared.
  const engine::Ptr<ParticleInstance> effect = effect_;
  UnLoadEffect(false);
  if (effect) effect->Destroy();
}

void UIParticleController::OnEnable() {
  endsSeen_ = true;
  // The modes Play and PlayAlways wait for a call; the other three start by themselves whenever
  // the object is enabled.
  if (m_PlayMode != EPlayMode::Play && m_PlayMode != EPlayMode::PlayAlways) DelayPlay(m_DelayTime);
}
void UIParticleController::OnDisable() {
  // Comes before Stop, so an end reported from here on counts as unseen.
  endsSeen_ = false;
  Stop();
}
