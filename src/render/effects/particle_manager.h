#pragma once

#include <string>
#include <vector>

#include "common/events/common_counter.h"
#include "common/log/mono_singleton.h"
#include "render/effects/particle_instance.h"

namespace Game::Common {

/// Plays effects by their names:
///
///   auto* hit = ParticleManager::GetInstance().GetParticleInstance(ParticleResMgr::GetEffectLodName("hit"),
///                                                                  EParticleType::Player, LayerDefine::EffectLayer);
///   hit->transform().SetPosition(place);
///   hit->SetDuration(0.8f);
///
/// What ends, for whatever reason, calls back once and returns to the pools. Main thread only.
class ParticleManager final : public MonoSingleton<ParticleManager> {
 public:
  ParticleManager();
  ~ParticleManager() override;

  /// Plays an effect, and mostly returns before it is loaded. Null for an empty name.
  ParticleInstance* GetParticleInstance(const std::string& name, EParticleType particleType, int layer = 0,
                                        bool active = true, float cutTime = 0);
  /// Returns a holder without an effect, at its place in the scene.
  ParticleInstance* PreGetParticleInstance(EParticleType particleType, int layer = 0);
  /// Plays an effect in a holder; an empty name gives the holder back.
  void PlayParticle(ParticleInstance* pi, const std::string& name, EParticleType particleType, int layer = 0,
                    bool active = true, float cutTime = 0);
  /// Ends an effect. Nothing happens for one that has ended.
  void AddToCache(ParticleInstance* parInstance);
  /// Ends an effect for somebody who has kept it: it may have gone, and so may the manager.
  static void End(const engine::Ptr<ParticleInstance>& effect) {
    if (effect && HasInstance()) GetInstance().AddToCache(effect.get());
  }
  void RemoveFromParticleCounter(ParticleInstance* parInstance);

  engine::Transform& activeRootTran();
  /// Returns the root of the interface; null, with a logged error, when there is none.
  engine::Transform* activeUIRootTran();

  std::vector<engine::Ptr<ParticleInstance>> GetParticleList(EParticleType type);
  void ClearType(EParticleType type);
  /// Ends all effects. Those that fill the screen of the interface are destroyed.
  void ClearAll();
  /// Destroys all effects and the holders in the pool.
  void Clear();

 private:
  CommonCounter<EParticleType, engine::Ptr<ParticleInstance>> activeParticles_;
  ComponentPool<ParticleInstance> particleInstancePool_;
  engine::Ptr<engine::Transform> activeRootTran_, activeUIRootTran_;
};

}  // namespace Game::Common
