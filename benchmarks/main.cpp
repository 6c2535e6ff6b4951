#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "benchmarks/startup/open_directly.h"

#include "core/slab_memory.h"
#include "engine/log.h"

/// Benchmarks are named "<comparison>/ours" and "<comparison>/<peer>". All take turns, again and again. Then come a
/// line for each with its median, and one for each peer: `ratio <comparison> <our time divided by the peer's> <peer>`.
namespace {

constexpr std::chrono::seconds kTime{4};
constexpr std::size_t kLeastTurns = 3;

double Median(std::vector<double> values) {
  std::ranges::sort(values);
  return (values[(values.size() - 1) / 2] + values[values.size() / 2]) / 2;
}

class Ratios : public benchmark::BenchmarkReporter {
 public:
  bool ReportContext(const Context&) override { return true; }

  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      if (run.run_type != Run::RT_Iteration) continue;
      const std::string& name = run.run_name.function_name;
      if (run.error_occurred) {
        std::fprintf(stderr, "%s: %s\n", name.c_str(), run.error_message.c_str());
        hasFailed = true;
        continue;
      }
      // Where only this thread works, what else the machine does must not count.
      const bool alone = run.run_name.time_type.empty();
      const double time = alone ? run.GetAdjustedCPUTime() : run.GetAdjustedRealTime();
      comparisons_[name.substr(0, name.rfind('/'))][name.substr(name.rfind('/') + 1)].push_back(
          time / benchmark::GetTimeUnitMultiplier(run.time_unit));
    }
  }

  void Print() const {
    for (const auto& [comparison, sides] : comparisons_) {
      for (const auto& [name, times] : sides) {
        std::printf("%14.3f us  %s/%s\n", Median(times) * 1e6, comparison.c_str(), name.c_str());
      }
    }
    for (const auto& [comparison, sides] : comparisons_) {
      const auto ours = sides.find("ours");
      if (ours == sides.end()) continue;
      for (const auto& [name, peer] : sides) {
        if (name == "ours") continue;
        // The machine may be slow for a while. Who had the same turn met the same machine.
        std::vector<double> ratios;
        std::ranges::transform(ours->second, peer, std::back_inserter(ratios), std::divides());
        std::printf("ratio %s %.3f %s\n", comparison.c_str(), Median(std::move(ratios)), name.c_str());
      }
    }
  }

  bool hasFailed = false;

 private:
  std::map<std::string, std::map<std::string, std::vector<double>>> comparisons_;  // seconds, one for each turn
};

}  // namespace

int main(int argc, char** argv) {
  if (argc == 2 && std::string_view(argv[1]) == kOpenDirectly) return OpenDirectly();
  core::KeepFreedMemory();  // as the client does
  engine::Log::console = false;
  benchmark::Initialize(&argc, argv);
  if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 2;
  Ratios ratios;
  const auto end = std::chrono::steady_clock::now() + kTime;
  for (std::size_t turn = 0; turn < kLeastTurns || std::chrono::steady_clock::now() < end; ++turn) {
    if (benchmark::RunSpecifiedBenchmarks(&ratios) == 0 || ratios.hasFailed) return 1;
  }
  ratios.Print();
}
