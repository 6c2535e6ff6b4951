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
  float time = 0, speed = 1;  // seconds of the clip; the time keeps growing while it loops

  float length() const { return clip ? clip->length : 0; }
  float normalizedTime() const { return length() > 0 ? time / length() : 0; }

 private:
  friend class ClipPlayer;

  bool Advance(float seconds, SceneObject& object);  // true at the end
  float shownTime() const;
  void Stop() {
    if (std::exchange(playing_, false)) time = 0;
  }

  bool playing_ = false, over_ = false, bound_ = false;
  float weight_ = 0, fade_ = 0;  // how much of it shows, and what is added to that each second
  Mixer::Channels channels_;
};

/// Plays named clips on its object and what lies below. A clip that ends or is stopped goes back to time 0 and leaves
/// everything where it is. Names that it does not have are ignored.
class ClipPlayer : public Moved<ClipPlayer> {
 public:
  static constexpr Systems::Place kPlace = Systems::kAnimation;
  static void StepAll();

  std::vector<Ptr<AnimationClip>> clips;  // there from the start; the first is the default
  bool playAutomatically = true;
  float speed = 1;
  bool unscaled = false;  // goes on while the time scale is 0

  void OnCreate() override;
  void OnStart() override;

  /// False when there is one of that name; none means the clip's own.
  bool Add(AnimationClip& clip, std::string name = {});
  bool Remove(std::string_view name);
  /// Null when there is none.
  AnimationState* Find(std::string_view name) const;
  const std::vector<std::unique_ptr<AnimationState>>& states() const { return states_; }

  /// From the state's present time, instead of all others.
  void Play(std::string_view name = {}) { CrossFade(name, 0); }
  /// The others go while it comes.
  void CrossFade(std::string_view name, float seconds = 0.3f);
  /// Plays when what is under way has ended, and what was queued before.
  void Queue(std::string name) { queue_.push_back(std::move(name)); }
  void Stop();
  bool isPlaying() const;
  bool IsPlaying(std::string_view name) const;
  AnimationState* current() const { return current_.get(); }  // the last that was played
  bool inTransition() const { return current_ && current_->fade_ > 0; }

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

 private:
  std::vector<std::unique_ptr<AnimationState>> states_;
  std::vector<std::string> queue_;
  Ptr<AnimationState> current_;
  Wrap atEnd_;  // for clips that are played once
  Mixer mixer_;
};

class Animation final : public ClipPlayer {
 public:
  Animation() : ClipPlayer(Wrap::Once) {}
};

/// Its clips are the states of a machine: one of them is always on, also after its end.
class Animator final : public ClipPlayer {
 public:
  Animator() : ClipPlayer(Wrap::ClampForever) {}
};

}  // namespace engine
