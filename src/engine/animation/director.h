#pragma once

#include <string>
#include <vector>

#include "engine/animation/mixer.h"
#include "engine/animation/systems.h"
#include "engine/audio/audio_clip.h"

namespace engine {

/// Something else that a track can do. Games have their own kinds.
class TimelineAction : public Object {
 public:
  virtual void OnBegin(float seconds) = 0;  // how long it lasts
  virtual void OnEnd() {}                   // also when the timeline is stopped meanwhile
};

/// What happens in a cut-scene, and when. Each track shows one thing from `begin` to `end`:
///
///   return Timeline { length = 4, tracks = {
///     { name = "fall", object = "boss", clip = "figure/snake/death" },
///     { name = "dust", object = "dust", activates = true, begin = 1.2, ["end"] = 4 },
///     { name = "roar", sound = "Audio/roar", begin = 0.3 } } }
class Timeline final : public Object {
 public:
  struct Track {
    std::string name;
    std::string object;        // the path below the director's object; none for that object itself
    float begin = 0, end = 0;  // seconds; an `end` of 0 is that of the timeline
    Ptr<AnimationClip> clip;   // moves the object
    Ptr<AudioClip> sound;      // is heard there, from its beginning
    Ptr<TimelineAction> action;
    bool activates = false;  // the object is active only meanwhile
    bool muted = false;      // is left out; may change at any time

    static void Fields(auto& self, auto&& field) {
      field("name", self.name);
      field("object", self.object);
      field("begin", self.begin);
      field("end", self.end);
      field("clip", self.clip);
      field("sound", self.sound);
      field("action", self.action);
      field("activates", self.activates);
      field("muted", self.muted);
    }
  };

  float length = 0;  // seconds
  std::vector<Track> tracks;

  static void Fields(auto& self, auto&& field) {
    field("length", self.length);
    field("tracks", self.tracks);
  }
};

/// Plays a timeline with what lies below its object.
class Director final : public Moved<Director> {
 public:
  static constexpr Systems::Place kPlace = Systems::kAnimation;
  static void StepAll();  // after the clips, which have the same place
  static void StepTimelines();

  Ptr<Timeline> timeline;
  bool playAutomatically = true;
  bool unscaled = false;  // goes on while the time scale is 0
  float time = 0;         // seconds; beyond the end, it ends with its next step
  Event<Director&> played, paused;
  Event<Director&> stopped;  // at the end as well

  void OnStart() override {
    if (playAutomatically) Play();
  }

  void OnDestroy() override { SwitchAllOff(); }

  /// Plays from its time, which is 0 after a stop.
  void Play();
  void Pause();
  void Stop();
  bool isPlaying() const { return isPlaying_; }

  static void Fields(auto& self, auto&& field) {
    field("timeline", self.timeline);
    field("playAutomatically", self.playAutomatically);
    field("unscaled", self.unscaled);
  }

 private:
  /// A track in the scene.
  struct Shown {
    std::size_t track;
    Ptr<SceneObject> object;
    Mixer::Channels channels;
    bool isOn = false;
  };

  void Bind();
  void Step(float seconds);
  void Show(Shown& shown);
  void Switch(Shown& shown, bool isOn);
  void SwitchAllOff();

  bool isPlaying_ = false;
  Ptr<Timeline> bound_;  // whose tracks are shown
  std::vector<Shown> shown_;
  Mixer mixer_;
};

}  // namespace engine
