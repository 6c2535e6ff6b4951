#pragma once

#include <cmath>
#include <vector>

namespace engine {

/// Where a curve passes, and how steeply: in units a second before and after. An infinite tangent holds the value until
/// the next key.
struct Key {
  float time = 0, value = 0, before = 0, after = 0;

  friend bool operator==(const Key&, const Key&) = default;

  static void Fields(auto& self, auto&& field) {
    field("time", self.time);
    field("value", self.value);
    field("before", self.before);
    field("after", self.after);
  }
};

/// A value over time: keys in order of their times, joined by cubic pieces. Level outside of them; 0 without any.
using Curve = std::vector<Key>;

inline float Evaluate(const Curve& curve, float time) {
  if (curve.empty()) return 0;
  if (!(time > curve.front().time)) return curve.front().value;
  if (time >= curve.back().time) return curve.back().value;
  const Key* b = curve.data() + 1;
  for (std::size_t count = curve.size() - 1; count > 1;) {  // the first key that is later
    const std::size_t half = count / 2;
    b += b[half - 1].time <= time ? half : 0;
    count -= half;
  }
  const Key& a = b[-1];
  const float length = b->time - a.time, t = (time - a.time) / length, rise = b->value - a.value;
  const float out = a.after * length - rise, in = rise - b->before * length;
  return std::isfinite(out + in) ? a.value + t * (rise + (1 - t) * (out * (1 - t) + in * t)) : a.value;
}

}  // namespace engine
