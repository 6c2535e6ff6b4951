#pragma once

#include <array>
#include <span>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "exploration/location.h"

namespace Game::Logic::Exploration {

/// Where one can walk on a map of hexagons: over the cells within its bounds that nothing blocks.
class HexGrid {
 public:
  /// From a cell to its neighbours. Their order decides between paths of the same length.
  static constexpr std::array<Location, 6> DIRS{
      {{1, -1, 0}, {1, 0, -1}, {0, 1, -1}, {-1, 1, 0}, {-1, 0, 1}, {0, -1, 1}}};

  void InitBounds(std::span<const Location> cells);
  void InitBlocks(std::span<const Location> cells);

  bool InBounds(Location id) const { return Find(id) != kNone; }
  /// Returns whether one can go there, also for cells outside the bounds.
  bool Passable(Location id) const { return !blocks_.contains(id); }
  static constexpr int kCost = 1;  // of each step
  /// Returns the neighbours where one can go.
  std::vector<Location> Neighbors(Location id) const;
  static constexpr std::array<Location, 6> GetAllNeighbors(Location id) {
    std::array<Location, 6> all = DIRS;
    for (Location& each : all) each = id + each;
    return all;
  }
  static constexpr bool IsNeighbor(Location a, Location b) { return std::ranges::count(GetAllNeighbors(a), b) > 0; }

  // For searches, which reach the cells within the bounds by their numbers, from 0 on.
  static constexpr int kNone = -1;
  using Neighborhood = std::array<int, 6>;  // kNone where one cannot go

  int size() const { return static_cast<int>(cells_.size()); }
  int Find(Location id) const {
    const auto found = numbers_.find(id);
    return found == numbers_.end() ? kNone : found->second;
  }
  Location cell(int number) const { return cells_[static_cast<std::size_t>(number)]; }
  const Neighborhood& NeighborsOf(int number) const { return neighbors_[static_cast<std::size_t>(number)]; }
  Neighborhood FindNeighbors(Location id) const;

 private:
  void Connect();

  std::vector<Location> cells_;
  std::unordered_map<Location, int> numbers_;  // of the cells
  std::vector<Neighborhood> neighbors_;        // of each cell
  std::unordered_set<Location> blocks_;
};

}  // namespace Game::Logic::Exploration
