/*
 * Checks that the fair's sheet has levels and that their lamp points can be reached in order.
 */
#include "minigames/fair_sheets.h"

#include <algorithm>

namespace Game::Config {

std::vector<script::RowFault> ConfFairGame::Check() const {
  std::vector<script::RowFault> faults;
  if (levels().empty()) faults.push_back({"levels", "there is none"});
  for (const auto& level : levels()) {
    const std::vector<int> points = level ? level->points() : std::vector<int>();
    // Equal neighbours fail too: 10, 20, 20 is refused and 10, 20, 30 passes.
    const bool isRising = std::ranges::adjacent_find(points, std::ranges::greater_equal()) == points.end();
    if (points.size() == 3 && points[0] > 0 && isRising) continue;
    faults.push_back({"levels", "each level needs the points of its three lamps, from the least to the most"});
    // One fault stands for all bad levels.
    break;
  }
  return faults;
}

}  // namespace Game::Config
