#pragma once

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

/// A weak phone: it takes four times as long as this machine, and has 33 ms for a frame. What a player feels is the
/// worst frame, not the average.
struct Phone {
  static constexpr double kSlower = 4, kBudget = 0.033;  // seconds

  /// What its main thread would need for the longest of these frames.
  template <class Frame>
  static double WorstOf(int frames, Frame&& frame) {
    double worst = 0;
    for (int i = 0; i < frames; ++i) {
      const double began = ThreadTime();
      frame();
      worst = std::max(worst, ThreadTime() - began);
    }
    return worst * kSlower;
  }
  /// The other side of such a comparison.
  static void Budget(benchmark::State& state) {
    for (auto _ : state) state.SetIterationTime(kBudget);
  }

 private:
  static double ThreadTime() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
  }
};
