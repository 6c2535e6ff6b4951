#pragma once

namespace engine {

/// How a change begins and ends, by the numbers that sheets and scripts use: 0 is the usual one, 1 is linear, then
/// three for each kind: in, out, and both; 32 to 35 go there, back and there again. Others mean linear.
struct Ease {
  enum Kind { Linear, Sine, Quad, Cubic, Quart, Quint, Expo, Circ, Elastic, Back, Bounce };
  static constexpr int In(Kind kind) { return 3 * kind - 1; }
  static constexpr int Out(Kind kind) { return 3 * kind; }
  static constexpr int InOut(Kind kind) { return 3 * kind + 1; }
  static constexpr int kUsual = 0;

  /// 0 at 0 and 1 at 1; may leave that range between them.
  static float Apply(int ease, float t);
};

}  // namespace engine
