#pragma once

#include <algorithm>

namespace Adapt {

/// The sides at which scripts keep their widgets away from a notch.
enum class SafeAreaAdapterType { Left = 2, Right = 4 };

/// How far widgets at the left and right edge move inwards, in units of the design.
class SafeAreaAdapterConfig {
 public:
  static inline int MaxSafeAreaX = 85;

  static int SafeAreaX() { return safeAreaX_; }
  static void SetSafeAreaX(int value) { safeAreaX_ = std::min(value, MaxSafeAreaX); }
  /// Takes it from the device. `offsetX` pixels on each side are covered by bars already; `screen2lumo` is the size of
  /// a pixel.
  static void Init(float screen2lumo, float offsetX);

 private:
  static inline int safeAreaX_ = 0;
};

}  // namespace Adapt
