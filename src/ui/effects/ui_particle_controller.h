#pragma once

#include <string>

#include "engine/delegate.h"
#include "engine/scene/scene_object.h"

namespace Game::Common {
class ParticleInstance;
}
namespace engine::UI {
class UIParticleWidget;
}

/// Shows an effect of the interface at its object, between the widgets there. Effects are named without their folder.
class UIParticleController final : public engine::Component {
 public:
  enum class EPlayMode { Play = 1, AutoPlay, AutoLoopPlay, PlayAlways, PlayOnEnable };
  using Finished = engine::Delegate<bool>;  // whether it ended while it could be seen

  std::string m_EffectName;
  float m_Duration = 1, m_DelayTime = 0;  // seconds
  EPlayMode m_PlayMode = EPlayMode::Play;
  bool m_EnableLod = false;  // the effect for the device's quality
  bool bNotInUI = false;     // neither ordered nor clipped by the panel

  float durationTime() const { return m_Duration; }
  void SetDurationTime(float seconds) { m_Duration = seconds; }

  /// Plays after its delay. `onFinish` is called only when the effect ends by itself.
  void Play(bool ignoreTimeScale, Finished onFinish = {});
  void Play() { Play(false); }
  /// Plays another effect, at once.
  void Play(const std::string& name, bool ignoreTimeScale = false, Finished onFinish = {});
  /// Shows the effect of a whole path on its way between two places, local ones or in the world. False without a path.
  bool FlyTo(const std::string& path, float duration, engine::Vector3 from, engine::Vector3 to);
  bool FlyToWorldSpace(const std::string& path, float duration, engine::Vector3 from, engine::Vector3 to);
  void Stop();
  /// Stops, and forgets which effect it was.
  void Clear();
  /// Stops, and destroys the effect instead of keeping it for others.
  void Dispose();
  void PreLoadEffect();

  void OnCreate() override { layer_ = object().layer; }
  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;
  void OnDestroy() override { UnLoadEffect(false); }

  static void Fields(auto& self, auto&& field) {
    field("m_EffectName", self.m_EffectName);
    field("m_Duration", self.m_Duration);
    field("m_DelayTime", self.m_DelayTime);
    field("m_PlayMode", self.m_PlayMode);
    field("m_EnableLod", self.m_EnableLod);
    field("bNotInUI", self.bNotInUI);
  }

 private:
  bool loops() const { return m_PlayMode == EPlayMode::AutoLoopPlay || m_PlayMode == EPlayMode::PlayAlways; }
  double now() const;
  void DelayPlay(float delay);
  void PlayNow();
  void LoadEffect();
  std::string effectPath() const;
  /// Hangs it under this object and hears of its end. False when there is none.
  bool Adopt(Game::Common::ParticleInstance* effect);
  bool Fly(const std::string& path, float duration, engine::Vector3 from, engine::Vector3 to, bool inWorld);
  void OnLoaded(Game::Common::ParticleInstance& effect);
  void OnFinish(Game::Common::ParticleInstance& effect);
  void UnLoadEffect(bool isCache);

  engine::Ptr<engine::UI::UIParticleWidget> particleWidget_;
  engine::Ptr<Game::Common::ParticleInstance> effect_;
  bool ignoreTimeScale_ = false;
  Finished onFinish_;
  bool endsSeen_ = true;  // handed to onFinish_
  double startTime_ = 0;  // of a play that waits; 0: none
  int layer_ = 0;
};
