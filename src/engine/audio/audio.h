#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/animation/systems.h"
#include "engine/audio/audio_clip.h"

namespace engine {

/// Sounds that are made louder and quieter together.
class AudioGroup final : public Object {
 public:
  std::string name;
  float decibels = 0;  // -80 and below is silent
  Ptr<AudioGroup> parent;

  float factor() const;

  static void Fields(auto& self, auto&& field) {
    field("name", self.name);
    field("decibels", self.decibels);
    field("parent", self.parent);
  }
};

class AudioMixer final : public Object {
 public:
  std::vector<Ptr<AudioGroup>> groups;

  static void Fields(auto& self, auto&& field) { field("groups", self.groups); }
};

/// Hears what is near. The first enabled one counts; without one, everything is heard as if it were close.
class AudioListener final : public Listed<AudioListener> {};

/// Plays a clip. Sounds go on while the time scale is 0, and keep time without a device, too.
class AudioSource final : public Moved<AudioSource> {
 public:
  static constexpr Systems::Place kPlace = Systems::kAudio;
  static void StepAll();

  Ptr<AudioClip> clip;
  Ptr<AudioGroup> group;  // none: straight to the device
  float volume = 1, pitch = 1;
  bool loop = false, mute = false, playOnStart = false;
  float spatial = 0;                        // 1: fades with the distance, 0: is as loud everywhere
  float minDistance = 1, maxDistance = 50;  // where it begins to fade, and where nothing is left
  Event<> finished;                         // it came to its end by itself

  void OnStart() override {
    if (playOnStart) Play();
  }
  void OnEnable() override;
  void OnDisable() override;

  /// Plays from its time, which is 0 after a stop.
  void Play();
  void Stop();
  void Pause() { paused_ |= std::exchange(playing_, false); }
  void Resume() { playing_ |= std::exchange(paused_, false) || time_ > 0; }
  bool isPlaying() const { return playing_; }
  float time() const { return static_cast<float>(time_); }
  void SetTime(float seconds) { time_ = std::max(seconds, 0.0f); }

  static void Fields(auto& self, auto&& field) {
    field("clip", self.clip);
    field("group", self.group);
    field("volume", self.volume);
    field("pitch", self.pitch);
    field("loop", self.loop);
    field("mute", self.mute);
    field("playOnStart", self.playOnStart);
    field("spatial", self.spatial);
    field("minDistance", self.minDistance);
    field("maxDistance", self.maxDistance);
  }

 private:
  float Loudness() const;
  /// Whether another one plays the same from the same moment on: both together would only be louder.
  bool isDrowned() const;
  /// Adds what sounds from now on to the left and right samples. A new loudness is reached at their end: at once, it
  /// would crackle.
  void AddTo(std::vector<float>& stereo);
  bool Advance(double seconds);  // true at its end

  bool playing_ = false, paused_ = false;
  double time_ = 0;                // seconds of the clip
  std::optional<float> loudness_;  // as it was last heard; none before it is
};

/// The device that everything is heard on.
class Audio {
 public:
  static constexpr int kFrequency = 44100;

  /// Whether the machine has sound at all.
  static bool available();
  /// Opens the machine's speaker; false when there is none, and then all stays silent.
  static bool Open();
  /// Hears what goes to the device each frame, left and right in turn; also without a device. A hook for measurements.
  static inline std::function<void(const std::vector<float>&)> tap;

 private:
  friend class AudioSource;
  static bool heard() { return device_ || tap; }
  static void Play(std::vector<float>& stereo);
  static inline unsigned device_ = 0;
  static inline std::vector<float> endings_;  // what fades of sounds that were stopped
};

}  // namespace engine
