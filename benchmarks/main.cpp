#include <benchmark/benchmark.h>

#include <cstdio>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "benchmarks/startup/open_directly.h"

#include "core/slab_memory.h"

/// Benchmarks are named "<comparison>/ours" and "<comparison>/<peer>". After the usual table comes one line for
/// each peer: `ratio <comparison> <our time divided by the peer's> <peer>`. Of several repetitions the fastest counts:
/// in the others, the machine was busy with something else.
namespace {

class Ratios : public benchmark::ConsoleReporter {
 public:
  Ratios() : ConsoleReporter(OO_None) {}

  void ReportRuns(const std::vector<Run>& runs) override {
    const bool isOneOfSeveral = runs.front().run_type == Run::RT_Iteration && runs.front().repetitions > 1;
    // The table has what they have in common.
    if (!isOneOfSeveral || runs.front().error_occurred) ConsoleReporter::ReportRuns(runs);
    for (const Run& run : runs) {
      if (run.run_type != Run::RT_Iteration || run.error_occurred) continue;
      const std::string& name = run.run_name.function_name;
      const std::size_t slash = name.rfind('/');
      if (slash == std::string::npos) continue;
      // Where only this thread works, what else the machine does must not count.
      const bool alone = run.run_name.time_type.empty();
      const double time = alone ? run.GetAdjustedCPUTime() : run.GetAdjustedRealTime();
      const auto fastest = times_[name.substr(0, slash)].emplace(name.substr(slash + 1), time).first;
      if (time < fastest->second) fastest->second = time;
    }
  }

  void Print() const {
    for (const auto& [comparison, times] : times_) {
      const auto ours = times.find("ours");
      if (ours == times.end()) continue;
      for (const auto& [peer, time] : times) {
        if (peer != "ours") std::printf("ratio %s %.3f %s\n", comparison.c_str(), ours->second / time, peer.c_str());
      }
    }
  }

 private:
  std::map<std::string, std::map<std::string, double>> times_;
};

}  // namespace

int main(int argc, char** argv) {
  if (argc == 2 && std::string_view(argv[1]) == kOpenDirectly) return OpenDirectly();
  core::KeepFreedMemory();  // as the client does
  benchmark::Initialize(&argc, argv);
  if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 2;
  Ratios ratios;
  benchmark::RunSpecifiedBenchmarks(&ratios);
  ratios.Print();
}
