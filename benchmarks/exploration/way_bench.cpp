/*
 * Times 64 searches for a way over a hexagonal grid, by the game's AStarSearch and by a compact
 * one written here. Map draws the blocked cells and the pairs of ends; both benchmarks build their
 * own from the same seed, so they solve the same problems. The grid and the Arrays are prepared
 * before timing, which leaves the searches themselves. The lengths are summed and handed to
 * DoNotOptimize, so that the compiler cannot drop the work.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <array>
#include <queue>
#include <random>
#include <vector>

#include "engine/log.h"
#include "exploration/a_star_search.h"

/// Ways across a map of 10,000 cells, of which a quarter is blocked: against the same search over plain arrays, written
/// for maps of this size.
namespace {

using Game::Logic::Exploration::AStarSearch;
using Game::Logic::Exploration::HexGrid;
using Game::Logic::Exploration::Location;

constexpr int kSide = 100, kWays = 64;

struct Map {
  Map() {
    // The standard fixes what this generator yields for a seed. Plain remainders keep it so, where
    // the library's distributions may differ between implementations.
    std::mt19937 random(11);
    for (int z = 0; z < kSide; ++z) {
      for (int x = 0; x < kSide; ++x) {
        cells.emplace_back(x, z);
        (random() % 4 == 0 ? blocks : open).emplace_back(x, z);
      }
    }
    const auto any = [&] { return open[random() % open.size()]; };
    for (int i = 0; i < kWays; ++i) ways.emplace_back(any(), any());
  }

  std::vector<Location> cells, blocks, open;
  std::vector<std::pair<Location, Location>> ways;
};

void Ours(benchmark::State& state) {
  const Map map;
  HexGrid grid;
  grid.InitBounds(map.cells);
  grid.InitBlocks(map.blocks);
  std::size_t steps = 0;
  for (auto _ : state) {
    for (const auto& [from, to] : map.ways) steps += AStarSearch(grid, from, to).GetPath()->size();
  }
  benchmark::DoNotOptimize(steps);
}
BENCHMARK(Ours)->Name("ways_over_10000_cells/ours");

/// With a border of blocked cells, so that no step leaves it.
class Arrays {
 public:
  explicit Arrays(const Map& map) : open_(kWidth * kWidth) {
    for (const Location cell : map.open) open_[static_cast<std::size_t>(Index(cell))] = true;
  }

  // Returns the cells after from, up to and including to. The result is empty if there is no way,
  // and also if both ends are the same cell.
  std::vector<int> Find(Location from, Location to) const {
    struct Candidate {
      int priority, order, cell;
      // The queue gives out its greatest element, so the order is reversed: the lowest priority
      // comes first, and among equals the one pushed earlier.
      bool operator<(const Candidate& other) const {
        return priority != other.priority ? priority > other.priority : order > other.order;
      }
    };
    const int start = Index(from), goal = Index(to);
    std::vector<int> costs(open_.size(), -1), cameFrom(open_.size());
    std::priority_queue<Candidate> frontier;
    int order = 0;
    costs[static_cast<std::size_t>(start)] = 0;
    frontier.push({0, order++, start});
    while (!frontier.empty()) {
      const int current = frontier.top().cell;
      frontier.pop();
      if (current == goal) break;
      const int cost = costs[static_cast<std::size_t>(current)] + 1;
      for (const int step : kSteps) {
        const auto next = static_cast<std::size_t>(current + step);
        // A cell may be pushed again when a cheaper way to it turns up. The older entry stays in
        // the queue, and finds nothing to improve when its turn comes.
        if (!open_[next] || (costs[next] >= 0 && costs[next] <= cost)) continue;
        costs[next] = cost;
        cameFrom[next] = current;
        // Turns the index back into a cell, less the border of one, and relative to the goal. The
        // distance on hexagons is the greatest of the three: x = 3 and z = -1 are 3 steps apart.
        // It does not exceed the real way, so the way found is a shortest one.
        const int x = static_cast<int>(next) % kWidth - to.x - 1, z = static_cast<int>(next) / kWidth - to.z - 1;
        frontier.push({cost + std::max({std::abs(x), std::abs(z), std::abs(x + z)}), order++, static_cast<int>(next)});
      }
    }
    std::vector<int> way;
    if (costs[static_cast<std::size_t>(goal)] < 0) return way;
    for (int at = goal; at != start; at = cameFrom[static_cast<std::size_t>(at)]) way.push_back(at);
    std::ranges::reverse(way);
    return way;
  }

 private:
  static constexpr int kWidth = kSide + 2;
  // The six neighbours as differences of the index: 1 - kWidth is one forward in x and one back in
  // z.
  static constexpr std::array<int, 6> kSteps{1, 1 - kWidth, -kWidth, -1, kWidth - 1, kWidth};
  // Cell (0, 0) is at 103 and cell (99, 99) at 10300, in rows of 102.
  static int Index(Location cell) { return (cell.z + 1) * kWidth + cell.x + 1; }

  std::vector<char> open_;
};

void ByHand(benchmark::State& state) {
  const Map map;
  const Arrays arrays(map);
  std::size_t steps = 0;
  for (auto _ : state) {
    for (const auto& [from, to] : map.ways) steps += arrays.Find(from, to).size();
  }
  benchmark::DoNotOptimize(steps);
}
BENCHMARK(ByHand)->Name("ways_over_10000_cells/by_hand");

}  // namespace
