#pragma once

#include <functional>

namespace Game::Utility {

/// Makes the device tremble.
class Vibrator {
 public:
  static inline float MaxSeconds = 10;
  static inline bool AndroidEnabled = true, iOSEnabled = true;

  /// The vibrator of the device. Without one nothing trembles; tests listen here.
  struct Service {
    int apiLevel = 0;
    std::function<bool(long milliseconds, int amplitude)> oneShot;  // from level 26 on; false when it fails
    std::function<void(long milliseconds)> vibrate;
  };
  static Service AndroidVibrator;

  /// Trembles with a strength from 0 to 1.
  static void Vibrate(float seconds, float intensity, float sharpness);
  /// Trembles with a strength from 1 to 255, where the device knows strengths.
  static void AndroidVibrate(long milliseconds, int amplitude);
  static int AndroidApiLevel() { return AndroidVibrator.apiLevel; }
};

}  // namespace Game::Utility
