#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/mixer.h"
#include "engine/animation/systems.h"

namespace engine {

/// A clip that a player has, under a name of its own. Everything may be written at any time.
class AnimationState final : public Object {
 public:
  std::string name;
  Ptr<AnimationClip> clip;
  Wrap wrap = Wrap::Once;
  double time = 0;  // seconds of the clip; keeps growing while it loops, for days
  float speed = 1;
  int layer = 0;

  float length() const { return clip ? clip->length : 0; }
  float normalizedTime() const { return length() > 0 ? static_cast<float>(time / length()) : 0; }
  void SetNormalizedTime(float share) { time = share * length(); }
  bool loop() const { return wrap == Wrap::Loop || wrap == Wrap::PingPong; }

 private:
  friend class Animator;
  friend class ClipPlayer;

  /// One of several clips that it shows at once.
  struct Part {
    Ptr<AnimationClip> clip;
    Vector2 place;
    float weight;
    Mixer::Channels channels;
  };

  bool Advance(float seconds, SceneObject& object);  // true at the end
  float shownTime() const;
  void Bind(Mixer& mixer, const SceneObject& object);
  void AddTo(Mixer& mixer) const;
  void Stop() {
    if (std::exchange(playing_, false)) time = 0;
  }

  bool playing_ = false, over_ = false;
  Ptr<AnimationClip> bound_;     // whose curves the channels have
  float weight_ = 0, fade_ = 0;  // how much of it shows, and what is added to that each second
  Mixer::Channels channels_;
  std::vector<Part> parts_;
};

/// The numbers are those that scripts pass.
enum class PlayMode { StopSameLayer = 0, StopAll = 4 };

/// Plays named clips on its object and what lies below. A clip that ends or is stopped goes back to time 0 and leaves
/// everything where it is. Names that it does not have are ignored.
class ClipPlayer : public Moved<ClipPlayer> {
 public:
  static constexpr Systems::Place kPlace = Systems::kAnimation;
  static void StepAll();

  std::vector<Ptr<AnimationClip>> clips;  // there from the start; the first is the default
  bool playAutomatically = true;
  float speed = 1;
  bool unscaled = false;        // goes on while the time scale is 0
  float simulateTimeScale = 0;  // above 0 it goes on in real time at that speed

  void OnCreate() override;
  void OnStart() override;

  /// False when there is one of that name; none means the clip's own.
  bool Add(AnimationClip& clip, std::string name = {});
  bool Remove(std::string_view name);
  bool Remove(const AnimationClip& clip);
  /// Null when there is none.
  AnimationState* Find(std::string_view name) const;
  const std::vector<std::unique_ptr<AnimationState>>& states() const { return states_; }
  AnimationClip* defaultClip() const { return states_.empty() ? nullptr : states_.front()->clip.get(); }
  /// Adds it when it is not there.
  void SetDefaultClip(AnimationClip& clip);

  /// Plays from the state's present time, instead of the others of its layer, or of all others. No name means the
  /// default.
  void Play(std::string_view name = {}, PlayMode mode = PlayMode::StopSameLayer);
  /// Lets a state come while the others of its layer go.
  void CrossFade(std::string_view name, float seconds = 0.3f);
  /// Plays when what is under way has ended, and what was queued before.
  void Queue(std::string name) { queue_.push_back(std::move(name)); }
  void Stop();
  void Stop(std::string_view name);
  /// Goes back to the beginning, and on if it plays. No name means all.
  void Rewind(std::string_view name = {});
  bool isPlaying() const;
  bool IsPlaying(std::string_view name) const;
  /// Returns the last that was played in that layer, or null.
  AnimationState* current(int layer = 0) const;
  bool inTransition(int layer = 0) const { return current(layer) && current(layer)->fade_ > 0; }

  /// Goes on by so much, and shows it; 0 shows the present times. Also when disabled.
  void Evaluate(float seconds);

  static void Fields(auto& self, auto&& field) {
    field("clips", self.clips);
    field("playAutomatically", self.playAutomatically);
    field("speed", self.speed);
    field("unscaled", self.unscaled);
  }

 protected:
  explicit ClipPlayer(Wrap atEnd) : atEnd_(atEnd) {}

  /// Chooses what to play, before each step.
  virtual void Decide() {}
  virtual float WeightOf(int /*layer*/) const { return 1; }
  void RemoveAll() { states_.clear(); }
  AnimationState& AddState(std::string name, AnimationClip* clip, int layer);
  void CrossFade(AnimationState& next, float seconds);

 private:
  void ShowLayer(int layer, float seconds);

  std::vector<std::unique_ptr<AnimationState>> states_;
  std::vector<std::string> queue_;
  std::vector<Ptr<AnimationState>> current_;  // for each layer
  Wrap atEnd_;                                // for clips that are played once
  Mixer mixer_;
};

class Animation final : public ClipPlayer {
 public:
  Animation() : ClipPlayer(Wrap::Once) {}
};

}  // namespace engine
