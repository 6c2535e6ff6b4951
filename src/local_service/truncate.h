#pragma once

#include <cmath>
#include <limits>

namespace Game::LocalService {

/// The whole part of a number, or the nearest that T holds; 0 for what is no number.
template <class T = int>
T Truncate(double value) {
  using Limits = std::numeric_limits<T>;
  if (std::isnan(value)) return 0;
  // The largest T may have no exact double: what reaches the next one is too large.
  if (value >= std::ldexp(1.0, Limits::digits)) return Limits::max();
  if (value <= -std::ldexp(1.0, Limits::digits)) return Limits::min();
  return static_cast<T>(value);
}

}  // namespace Game::LocalService
