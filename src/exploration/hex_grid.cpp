/*
 * Numbers the cells within the bounds and keeps a table of each one's neighbours, rebuilt whenever
 * bounds or blocks change, because it already leaves out the blocked cells.
 */
#include "exploration/hex_grid.h"

namespace Game::Logic::Exploration {

void HexGrid::InitBounds(std::span<const Location> cells) {
  cells_.clear();
  numbers_.clear();
  numbers_.reserve(cells.size());
  for (const Location cell : cells) {
    // size() is read before the push, so a new cell gets its index in cells_. A duplicate gets
    // none: A, B, A become 0 and 1.
    if (numbers_.emplace(cell, size()).second) cells_.push_back(cell);
  }
  Connect();
}

void HexGrid::InitBlocks(std::span<const Location> cells) {
  blocks_ = {cells.begin(), cells.end()};
  Connect();
}

void HexGrid::Connect() {
  neighbors_.clear();
  neighbors_.reserve(cells_.size());
  for (const Location cell : cells_) neighbors_.push_back(FindNeighbors(cell));
}

HexGrid::Neighborhood HexGrid::FindNeighbors(Location id) const {
  Neighborhood found;
  std::ranges::transform(GetAllNeighbors(id), found.begin(),
                         [this](Location next) { return Passable(next) ? Find(next) : kNone; });
  return found;
}

std::vector<Location> HexGrid::Neighbors(Location id) const {
  std::vector<Location> open;
  for (const int next : FindNeighbors(id)) {
    if (next != kNone) open.push_back(cell(next));
  }
  return open;
}

}  // namespace Game::Logic::Exploration
