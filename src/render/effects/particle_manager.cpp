/*
 * Lends holders out of a pool and takes them back. PreGetParticleInstance takes one and hangs it
 * in the scene, PlayParticle files it in activeParticles_ by type and starts the loading, and
 * AddToCache ends it: the holder's own Clear removes it from that counter before the pool gets it.
 * The taken_ flag keeps a holder from being returned twice.
 */
#include "render/effects/particle_manager.h"

#include "common/log/game_debug_log.h"
#include "common/settings/layer_define.h"

namespace Game::Common {

using engine::Ptr;
using engine::Transform;

ParticleManager::ParticleManager() = default;
ParticleManager::~ParticleManager() = default;

ParticleInstance* ParticleManager::GetParticleInstance(const std::string& name, EParticleType particleType, int layer,
                                                       bool active, float cutTime) {
  ParticleInstance* const holder = name.empty() ? nullptr : PreGetParticleInstance(particleType, layer);
  if (holder) PlayParticle(holder, name, particleType, layer, active, cutTime);
  return holder;
}

ParticleInstance* ParticleManager::PreGetParticleInstance(EParticleType particleType, int layer) {
  ParticleInstance* const holder = particleInstancePool_.TakeComponent();
  if (!holder) return nullptr;
  if (holder->IsPlaying()) GameDebugLog::LogWarning(holder->object().name + " isPlaying.");
  holder->taken_ = true;
  Transform& place = holder->transform();
  // A holder on UILayer that fills no screen matches neither case and keeps the parent it has.
  if (particleType == EParticleType::UIFullScreen) {
    place.SetParent(activeUIRootTran(), false);
  } else if (particleType == EParticleType::FullScreen || layer != LayerDefine::UILayer) {
    place.SetParent(&activeRootTran(), false);
  }
  place.localPosition = {};
  return holder;
}

void ParticleManager::PlayParticle(ParticleInstance* pi, const std::string& name, EParticleType particleType, int layer,
                                   bool active, float cutTime) {
  if (!pi) return;
  if (name.empty()) return AddToCache(pi);
  if (layer != 0) pi->object().layer = layer;
  // Active state, type and counter entry come before LoadRes, which may adopt a pooled effect at
  // once: Adopt starts it just for an active holder, and a failure removes the holder under its
  // type.
  pi->object().SetActive(active);
  pi->SetParticleType(particleType);
  activeParticles_.AddValue(particleType, pi, false, true);
  pi->LoadRes(name, layer, cutTime);
}

void ParticleManager::AddToCache(ParticleInstance* parInstance) {
  if (!parInstance) return;
  const Ptr<ParticleInstance> holder = parInstance;
  // Stop, Clear and SetActive can run code of others, hence the Ptr is checked after each.
  holder->Stop();
  if (holder) holder->Clear(true);
  // A listener may have given it back, or destroyed it.
  if (!holder || !std::exchange(holder->taken_, false)) return;
  holder->object().SetActive(false);
  if (!holder) return;
  holder->LeaveUsers();
  // LeaveUsers has emptied the local Ptr too, so the raw pointer goes to the pool.
  particleInstancePool_.AddToCache(parInstance);
}

void ParticleManager::RemoveFromParticleCounter(ParticleInstance* parInstance) {
  if (parInstance) activeParticles_.RemoveValue(parInstance->particleType(), parInstance);
}

Transform& ParticleManager::activeRootTran() {
  if (!activeRootTran_) {
    engine::SceneObject& root = engine::Scene::Create("Fx_Active");
    root.KeepAcrossLoads();
    activeRootTran_ = &root.transform();
  }
  return *activeRootTran_;
}

Transform* ParticleManager::activeUIRootTran() {
  if (!activeUIRootTran_) {
    // A missing root is not remembered, so the next call searches again.
    engine::SceneObject* const root = engine::Scene::Find("UI Root");
    if (root) activeUIRootTran_ = &root->transform();
    if (!root) GameDebugLog::LogError("UIRoot is null");
  }
  return activeUIRootTran_.get();
}

std::vector<Ptr<ParticleInstance>> ParticleManager::GetParticleList(EParticleType type) {
  const auto* const list = activeParticles_.GetList(type, false);
  return list ? *list : std::vector<Ptr<ParticleInstance>>();
}

void ParticleManager::ClearType(EParticleType type) {
  // The list is a copy, as AddToCache takes holders out of the counter while this loop runs.
  for (const Ptr<ParticleInstance>& holder : GetParticleList(type)) AddToCache(holder.get());
}

void ParticleManager::ClearAll() {
  // Runs from 0 to 10; UIFullScreen is 11 and so is left to Clear.
  for (int type = 0; type <= static_cast<int>(EParticleType::Other); ++type) {
    ClearType(static_cast<EParticleType>(type));
  }
  Clear();
}

void ParticleManager::Clear() {
  activeParticles_.Clear();
  particleInstancePool_.Clear();
}

}  // namespace Game::Common
