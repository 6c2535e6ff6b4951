#pragma once

#include <cstdint>
#include <functional>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/animation/ease.h"
#include "engine/object.h"
#include "engine/scene/scene_object.h"

namespace engine {

/// What the next round does: the same again, the way back, or more of the same from where this one ended.
enum class Repeat { Restart, Yoyo, Incremental };

/// How something gets from 0 to 1.
struct Tween {
  float seconds = 1;
  int ease = 1;
  float delay = 0;
  int rounds = 1;  // 0 or less: for ever
  Repeat repeat = Repeat::Restart;
  bool unscaled = false;  // goes on while the time scale is 0
  std::function<void()> whenDone = nullptr;
};

/// Names a tween; 0 is none. Never used twice.
using TweenHandle = std::uint64_t;

/// Puts something where it is after a part of the change: 0 is its beginning, 1 its end.
using TweenStep = std::function<void(float)>;

/// A value that a tween changes: a member, or what an object tells and is told.
template <class T>
struct Tweened {
  std::function<T()> get;
  std::function<void(T)> set;

  Tweened(T& value) : get([&value] { return value; }), set([&value](T to) { value = to; }) {}
  Tweened(std::function<T()> get, std::function<void(T)> set) : get(std::move(get)), set(std::move(set)) {}
};

/// Several changes one after the other, as a single one:
///
///   Sequence hop;
///   hop.Wait(0.2f).Add(0.5f, Ease::Out(Ease::Quad), Tweens::Toward<Vector3>(transform.localPosition, end)).Call(land);
///   Tweens::Play(transform, hop, {.rounds = 0});
class Sequence {
 public:
  Sequence& Add(float seconds, int ease, TweenStep step);
  /// Adds a step that runs together with the one before.
  Sequence& Join(float seconds, int ease, TweenStep step);
  Sequence& Wait(float seconds);
  Sequence& Call(std::function<void()> call);

  float seconds() const { return seconds_; }

 private:
  friend class Tweens;
  struct Player;
  struct Part {
    float begin, seconds;
    int ease;
    TweenStep step;
    std::function<void()> call;
  };

  std::vector<Part> parts_;
  float last_ = 0, seconds_ = 0;  // where the last part begins, and the end
};

/// Changes that take their time:
///
///   Tweens::To(transform, transform.localScale, kOne * 2, {.seconds = 0.3f, .ease = Ease::Out(Ease::Back)});
///
/// Each ends with its owner. What a callback throws is logged and ends the tween.
class Tweens {
 public:
  /// Calls `step` every frame, at the end exactly with 1; then `whenDone`. Never inside this call.
  static TweenHandle Run(Object& owner, Tween how, TweenStep step);
  /// Takes a number or vector from what it is when the tween begins.
  template <class T>
  static TweenHandle To(Object& owner, T& value, std::type_identity_t<T> end, Tween how) {
    return Run(owner, std::move(how), Toward<T>(value, end));
  }
  static TweenHandle MoveTo(Transform& transform, Vector3 worldPosition, Tween how) {
    return Run(transform, std::move(how), Toward<Vector3>(WorldPosition(transform), worldPosition));
  }
  /// `how.seconds` is not used.
  static TweenHandle Play(Object& owner, Sequence sequence, Tween how);
  static TweenHandle After(Object& owner, float seconds, std::function<void()> call, bool unscaled = false) {
    return Run(owner, {.seconds = seconds, .unscaled = unscaled, .whenDone = std::move(call)}, nullptr);
  }

  // Steps for Run and Sequence. All take the value as it is when they begin.
  template <class T>
  static TweenStep Toward(Tweened<T> value, T end) {
    return [value = std::move(value), end, start = T(), begun = false](float t) mutable {
      if (!std::exchange(begun, true)) start = value.get();
      value.set(t == 1 ? end : start + (end - start) * t);
    };
  }
  /// Leads from where it is along straight lines through the points, at an even pace.
  static TweenStep Along(Tweened<Vector3> position, std::vector<Vector3> points);
  /// Leads along a smooth curve instead, taken as so many straight pieces between two points.
  static TweenStep AlongCurve(Tweened<Vector3> position, std::vector<Vector3> points, int pieces = 5);
  /// Leads there in `count` equal leaps upwards.
  static TweenStep Jump(Tweened<Vector3> position, Vector3 end, float height, int count = 1);
  /// Shakes it away and back in random directions. Several on one value add up.
  static TweenStep Shake(Tweened<Vector3> value, Vector3 strength, int vibrations = 10, bool fadeOut = true);
  /// Pushes it that way; it swings back.
  static TweenStep Punch(Tweened<Vector3> value, Vector3 push, int vibrations = 10, float elasticity = 1);
  static Tweened<Vector3> WorldPosition(Transform& transform) {
    return {[&transform] { return transform.position(); }, [&transform](Vector3 to) { transform.SetPosition(to); }};
  }
  /// Returns the length from the first point to the last; the time of a way at some speed is this by that speed.
  static float Length(const std::vector<Vector3>& points);

  // Harmless for a tween that has ended.
  /// Ends a tween: nothing of it is called any more; `complete` goes to the end first and calls `whenDone`.
  static void Kill(TweenHandle handle, bool complete = false);
  static void KillAll(const Object& owner, bool complete = false);
  static void SetEase(TweenHandle handle, int ease);
  static void SetWhenDone(TweenHandle handle, std::function<void()> call);
  static void SetPaused(TweenHandle handle, bool paused);
  /// Goes back to its beginning, where it waits for SetPaused.
  static void Rewind(TweenHandle handle);
  static bool IsRunning(TweenHandle handle);
};

}  // namespace engine
