#pragma once

#include <cstdint>
#include <random>

namespace engine {

/// The one source of chance on the main thread. The same seed gives the same draws on every machine.
class Random {
 public:
  static void Seed(std::uint64_t seed) { state_ = seed; }

  /// Returns a number between both, which are included.
  static float Range(float low, float high) {
    constexpr float kStep = 1.0f / ((1 << 24) - 1);
    return low + (high - low) * (static_cast<float>(Next() >> 40) * kStep);
  }
  /// Returns a number from `low` to one below `high`; `low` when there is nothing between.
  static int Range(int low, int high) {
    if (high <= low) return low;
    const auto width = static_cast<std::uint64_t>(static_cast<std::int64_t>(high) - low);
    return static_cast<int>(low + static_cast<std::int64_t>((Next() >> 32) * width >> 32));
  }
  /// Returns a number from 0 to 1, both included.
  static float Value() { return Range(0.0f, 1.0f); }

 private:
  static std::uint64_t Next() {  // splitmix64
    std::uint64_t z = state_ += 0x9e3779b97f4a7c15u;
    z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9u;
    z = (z ^ z >> 27) * 0x94d049bb133111ebu;
    return z ^ z >> 31;
  }

  static inline std::uint64_t state_ = std::random_device{}();
};

}  // namespace engine
