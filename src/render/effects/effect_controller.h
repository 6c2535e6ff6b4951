#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/graphics/particle_system.h"
#include "engine/graphics/ribbon.h"
#include "render/effects/effect_base.h"
#include "render/effects/particle_type.h"

class UIPlaySound;

/// Stands on the root of every effect and plays its parts as one: from the start or from some way in, on game time or,
/// while the game stands still, on real time.
class EffectController final : public engine::Component {
 public:
  std::vector<engine::Ptr<engine::ParticleSystem>> particleSystemArray;  // none: all that lie below
  std::vector<engine::Ptr<engine::Animation>> animationArray;
  std::vector<engine::Ptr<engine::Animator>> animatorArray;
  std::vector<engine::Ptr<EffectBase>> customEffectArray;
  std::vector<engine::Ptr<engine::TrailRenderer>> trailArray;
  engine::Ptr<UIPlaySound> playSound;
  std::vector<engine::Ptr<engine::SceneObject>> preHideObjects;  // users may hide them; they show again afterwards
  float endurence = 0;  // seconds of game time after which the effect destroys itself; 0: never

  /// Restarts everything. `simulateTimeScale` 0 means game time, above 0 real time at that speed. The first `cutTime`
  /// seconds are skipped.
  void Play(bool startImmediately, bool playAnimation = true, float simulateTimeScale = 0, float cutTime = 0);
  void Play() { Play(false); }
  /// Changes the time scale of what plays.
  void SimulateTimeScale(float simulateTimeScale);
  void Stop();
  void Pause();
  /// Goes on at normal speed, whatever the time scale was: give it anew.
  void Resume();
  /// Scales the particles, as a factor of how they were made.
  void SetScale(float scale);
  /// Drops the particles of all systems that do not play.
  void Clear();

  Game::Common::EParticleType particleType() const { return particleType_; }
  void SetParticleType(Game::Common::EParticleType type) { particleType_ = type; }

  void OnEnable() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("particleSystemArray", self.particleSystemArray);
    field("animationArray", self.animationArray);
    field("animatorArray", self.animatorArray);
    field("customEffectArray", self.customEffectArray);
    field("trailArray", self.trailArray);
    field("playSound", self.playSound);
    field("preHideObjects", self.preHideObjects);
    field("endurence", self.endurence);
  }

 private:
  /// How a particle system was made.
  struct Original {
    float size, speed, rotation, gravity;
  };

  void SetPace(float simulateTimeScale, bool animators);
  void Restart(engine::ParticleSystem& system, bool startImmediately, float cutTime);

  std::vector<Original> originals_;  // one for each particle system
  bool begun_ = false;
  float endurenceStartTime_ = 0;
  Game::Common::EParticleType particleType_ = Game::Common::EParticleType::Unknown;
};
