/*
 * Ties particle effects to the animation a view is playing. Init must name the view before changes
 * are reported, and OnRelease drops both the view and the particles, so the pooled object carries
 * nothing over to its next user.
 */
#pragma once

#include <string>
#include <vector>

#include "common/pools/class_obj_pool.h"

namespace Game::Common {
class ParticleInstance;
}
namespace Game::Config {
class ConfEffect;
}

namespace Game::Logic::Entity {

class ActorInstance;
struct CurrentAnimation;

/// Effects that come and go with a model's animations, as the model's row says.
class EffectControl final : public Common::PooledClassObject {
 public:
  // Without a view, OnAnimationChanged only ends the old particles.
  void Init(ActorInstance* actorInstance) { m_ActorInstnace = actorInstance; }
  void OnAnimationChanged(const CurrentAnimation& newAnimation, float simulateTimeScale);
  void ClearParticles();
  void SimulateTimeScale(float simulateTimeScale);
  void OnRelease() override;

 private:
  void Attach(const std::string& effectId, float startTime, float simulateTimeScale);
  int LayerOf(const Config::ConfEffect& effect) const;

  engine::Ptr<ActorInstance> m_ActorInstnace;
  std::vector<engine::Ptr<Common::ParticleInstance>> particles_;
};

}  // namespace Game::Logic::Entity
