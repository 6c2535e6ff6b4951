#pragma once

#include <chrono>
#include <cstdint>

#include "engine/math.h"

namespace engine {

/// The frame clock. The host advances it once a frame; tests do so by hand. All times are seconds.
class Clock {
 public:
  static float time() { return static_cast<float>(time_); }  // scaled, since start
  static double preciseTime() { return time_; }              // still exact to the millisecond after days
  /// Unscaled, since start. With a source it also moves within a frame.
  static float realTime() { return static_cast<float>(preciseRealTime()); }
  static double preciseRealTime() { return source_ ? source_() : realTime_; }
  static float delta() { return delta_; }  // scaled length of this frame
  static float unscaledDelta() { return unscaledDelta_; }
  static int frame() { return frame_; }

  /// The device's calendar clock, in UTC. The player may set it to anything.
  static std::chrono::system_clock::time_point utcNow() { return std::chrono::system_clock::now() + utcShift; }
  static inline std::chrono::system_clock::duration utcShift{};  // how far the device's clock was set off

  static inline float timeScale = 1;          // 0 to 100; counts from the next frame
  static inline int targetFrameRate = 60;     // frames a second, for the host's loop
  static constexpr float kFixedStep = 0.02f;  // scaled seconds between two fixed-rate steps

  static void Advance(float seconds) {
    ++frame_;
    unscaledDelta_ = seconds;
    delta_ = seconds * Within(timeScale, 0, 100);
    time_ += delta_;
    realTime_ += unscaledDelta_;
  }
  /// A running host lets real time flow between frames as well; null goes back to stepped time.
  static void Follow(double (*source)()) {
    realTime_ = preciseRealTime();
    source_ = source;
  }

 private:
  static inline double time_ = 0, realTime_ = 0;
  static inline float delta_ = 0, unscaledDelta_ = 0;
  static inline int frame_ = 0;
  static inline double (*source_)() = nullptr;
};

}  // namespace engine
