#pragma once

#include <string>

#include "common/log/mono_singleton.h"
#include "common/pools/pool_manager.h"
#include "common/state/quality_levels.h"
#include "engine/delegate.h"

namespace Game::Common {

/// The effect that was asked for by this name, or null, and the number that came with the request.
using ParticleComplete = engine::Delegate<const std::string&, engine::SceneObject*, int>;

/// Keeps the effects that do not play, and loads those that are missing. Main thread only.
class ParticleResMgr final : public MonoSingleton<ParticleResMgr> {
 public:
  static constexpr const char* EFFECT_LOD = "_lod{0}";

  /// Finds the effect in the pools, and then calls at once, or loads it and calls in some later frame.
  void LoadRes(const std::string& effectName, ParticleComplete onComplete, int index);
  void LoadResAsync(const std::string& effectName, ParticleComplete onComplete, int index);
  /// Parks an effect; one without a name, or without room, is destroyed.
  void AddCache(const std::string& key, engine::SceneObject* go, Pool::EPoolType poolType);
  void PreloadParticleRes(const std::string& effectName, Pool::EPoolType poolType);

  /// Returns the asset that shows the effect with as much detail as the level allows: "fx/hit" becomes "fx/hit_lod1".
  static std::string GetEffectLodName(const std::string& effectName, QualityLevelType level,
                                      const std::string& effectPath);
  /// Looks in the folder that its row of ConfEffect names.
  static std::string GetEffectLodName(const std::string& effectName, QualityLevelType level);
  // At the level in force.
  static std::string GetEffectLodName(const std::string& effectName, const std::string& effectPath);
  static std::string GetEffectLodName(const std::string& effectName);
  /// Asset paths in lower case.
  static std::string GetArtEffectLodPath(const std::string& effectName);
  static std::string GetEffectLodPath(const std::string& effectName);

  void OnDestroy() override;

 protected:
  void Init() override;

 private:
  engine::Ptr<engine::Transform> cacheTransform_, preloadTransform_;
};

}  // namespace Game::Common
