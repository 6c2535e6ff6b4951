#pragma once

#include <string>

#include "common/pools/component_pool.h"
#include "common/time/i_freeze_frame_behaviour.h"
#include "render/effects/effect_controller.h"

namespace Game::Common {

/// Holds one effect: loads it, plays it, and brings it back to the pools when its time is over. Users keep a Ptr, which
/// reads as missing from then on.
class ParticleInstance final : public PooledComponent, public Logic::Fight::IFreezeFrameBehaviour {
 public:
  using ParticleLoadedComplete = engine::Delegate<ParticleInstance&>;

  /// Called once, when the effect has ended, could not be loaded, or was destroyed with what it hung on.
  engine::Event<ParticleInstance&> OnParticleEnd;
  void ClearCallback() { OnParticleEnd.Clear(); }
  /// Called when the effect is there, which may be at once. There is only one such callback: a new one replaces it.
  /// False for none.
  bool AddLoadedCallBack(ParticleLoadedComplete callback);

  /// Plays from the start, or from where the effect was cut.
  void Play();
  void Stop();
  void Pause();
  void Resume();
  void RePlay() { Stop(), Play(); }
  /// Lets its time begin anew.
  void Reset() { passTime_ = cutTime_; }
  /// Ends the request; the effect goes to its pool, or is destroyed. ParticleManager::AddToCache also brings back this
  /// holder.
  void Clear(bool isCache);
  void Destroy() { object().Destroy(); }

  /// Returns after how many seconds it ends by itself; 0 or less: never.
  float duration() const { return duration_; }
  void SetDuration(float seconds) { duration_ = seconds; }
  /// 0: game time; above 0: real time at that speed.
  float simulateTimeScale() const { return simulateTimeScale_; }
  void SetSimulateTimeScale(float scale);
  /// Sets the layer of the effect's own object, not of those below.
  void SetLayer(int layer);
  void SetScale(float scale) { transform().localScale = engine::kOne * scale; }

  // Lines inside the effect. Each takes the place of the loaded callback.
  void LinkWave(engine::Vector3 position, engine::SceneObject* target);
  void LineWave(engine::Vector3 position, engine::Vector3 targetPosition);
  void SetLineWaveTarget(engine::SceneObject* target);
  void SetLineWaveTarget(engine::Vector3 targetPosition);
  /// Lets their beginning follow it.
  void SetLineWaveFollowTarget(engine::Transform* follow);

  void OnFreezeFrame(float simulateTimeScale) override;
  void OnUnfreezeFrame() override;

  engine::Transform& cacheTransform() const { return transform(); }
  engine::SceneObject* particleObj() const { return particleObj_.get(); }
  EffectController* effectController() const { return effectController_.get(); }
  /// Null without a controller.
  const std::vector<engine::Ptr<engine::ParticleSystem>>* ParticleSystems() const;
  const std::string& effectName() const { return effectName_; }
  bool IsPlaying() const { return playing_; }
  EParticleType particleType() const { return particleType_; }
  void SetParticleType(EParticleType type) { particleType_ = type; }

  void OnUpdate() override;
  void OnDestroy() override;

 private:
  friend class ParticleManager;

  void LoadRes(const std::string& effectName, int layer, float cutTime);
  void OnParticleLoaded(const std::string& key, engine::SceneObject* gObj, int index);
  void Adopt(engine::SceneObject& effect);
  int EffectLayer() const;
  void StartEffect();
  void LoadSuccessCallBack();
  /// Makes every Ptr to this holder read as missing from now on.
  void LeaveUsers() { Retire(); }

  static inline int lastIndex_ = 0;

  ParticleLoadedComplete onLoadedComplete_;
  std::string effectName_;
  int index_ = 0;  // of the present request; 0 while idle
  engine::Ptr<EffectController> effectController_;
  engine::Ptr<engine::SceneObject> particleObj_;
  float passTime_ = 0, duration_ = 0, cutTime_ = 0, simulateTimeScale_ = 0;
  bool playing_ = false;
  bool taken_ = false;  // out of the pool
  EParticleType particleType_ = EParticleType::Unknown;
  int layer_ = 0;
};

}  // namespace Game::Common
