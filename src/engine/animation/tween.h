#pragma once

#include <cstdint>
#include <functional>
#include <type_traits>
#include <vector>

#include "engine/math.h"
#include "engine/object.h"

namespace engine {

/// How a change begins and ends, by the numbers that sheets use; others mean linear.
struct Ease {
  enum Kind { Linear, Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce };
  static constexpr int In(Kind kind) { return 3 * kind - 1; }
  static constexpr int Out(Kind kind) { return 3 * kind; }
  static constexpr int InOut(Kind kind) { return 3 * kind + 1; }

  /// 0 at 0 and 1 at 1; may leave that range between them.
  static float Apply(int ease, float t);
};

/// How something gets from 0 to 1.
struct Tween {
  float seconds = 1;
  int ease = 1;
  float delay = 0;
  int rounds = 1;         // 0: for ever
  bool unscaled = false;  // goes on while the time scale is 0
  std::function<void()> whenDone = nullptr;
};

/// Names a tween; 0 is none. Never used twice.
using TweenHandle = std::uint64_t;

/// Changes that take their time:
///
///   Tweens::To(transform, transform.localScale, kOne * 2, {.seconds = 0.3f, .ease = Ease::Out(Ease::Back)});
///
/// Each ends with its owner. What a callback throws is logged and ends the tween.
class Tweens {
 public:
  /// Calls `set` every frame, at the end exactly with 1; then `whenDone`.
  static TweenHandle Run(Object& owner, Tween how, std::function<void(float)> set);
  /// Takes a number or vector of the owner from what it is when the tween begins.
  template <class T>
  static TweenHandle To(Object& owner, T& value, std::type_identity_t<T> end, Tween how) {
    return Run(owner, std::move(how), [&value, end, start = T(), begun = false](float t) mutable {
      if (!std::exchange(begun, true)) start = value;
      value = t == 1 ? end : start + (end - start) * t;
    });
  }
  /// Through the points, straight and at an even pace.
  static TweenHandle Along(Object& owner, Vector3& position, std::vector<Vector3> points, Tween how);
  static TweenHandle After(Object& owner, float seconds, std::function<void()> call) {
    return Run(owner, {.seconds = seconds, .whenDone = std::move(call)}, nullptr);
  }
  /// Nothing of it is called any more; harmless when it has ended.
  static void Kill(TweenHandle handle);
};

}  // namespace engine
