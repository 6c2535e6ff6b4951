#pragma once

#include <string>

#include "engine/scene/scene_object.h"
#include "engine/ui/touch_handler.h"

namespace engine {
class AudioClip;
}

/// Plays a sound when something happens to its object: one that is named, by its row of ConfSoundInfo, or the clip that
/// the template has. The sound manager does the playing.
class UIPlaySound final : public engine::Component, public engine::UI::TouchHandler {
 public:
  enum class Trigger { OnClick, OnMouseOver, OnMouseOut, OnPress, OnRelease, Custom, OnEnable, OnDisable };

  int m_AudioType = 0;
  bool ignoreTimeScale = true;
  float delay = 0;  // seconds
  engine::Ptr<engine::AudioClip> audioClip;
  Trigger trigger = Trigger::OnClick;
  std::string soundName;
  float volume = 1, pitch = 1;  // for editors
  // Set by the effect that it belongs to.
  float simulateTimeScale = 0;  // above 0: its delay passes at that share of real time
  float cutTime = 0;            // seconds of the effect that are left out

  /// Plays a clip by its name, or the present one. `OnDisableStop`: it ends when the object is disabled.
  void Play(const std::string& name, bool OnDisableStop);
  void Play() { Play({}, true); }
  void Stop();
  bool canPlay() const;

  void OnClick() override;
  void OnHover(bool isOver) override;
  void OnPress(bool isPressed) override;
  void OnSelect(bool isSelected) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

  static void Fields(auto& self, auto&& field) {
    field("m_AudioType", self.m_AudioType);
    field("ignoreTimeScale", self.ignoreTimeScale);
    field("delay", self.delay);
    field("audioClip", self.audioClip);
    field("trigger", self.trigger);
    field("soundName", self.soundName);
    field("volume", self.volume);
    field("pitch", self.pitch);
  }

 private:
  void PlayDelayed();
  void PlayNow();
  void StopClip();
  /// Takes one of a pair of triggers, one for each state; a state that is told again does nothing.
  void Change(bool state, Trigger begins, Trigger ends);

  bool isPlaying_ = false, isOver_ = false, stopsWhenDisabled_ = true;
  float waits_ = 0;  // seconds until it plays
};
