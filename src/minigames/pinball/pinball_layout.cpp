/*
 * Checks a drawn level and gathers all faults instead of stopping at the first, so that whoever
 * drew it sees them together.
 */
#include "minigames/pinball/pinball_layout.h"

#include <algorithm>

namespace Game::Config {

std::vector<script::RowFault> ConfPinballLayout::Check() const {
  std::vector<script::RowFault> faults;
  if (balls() < 1 || balls() > 99) faults.push_back({"balls", "there are from 1 to 99"});
  if (rows().empty()) faults.push_back({"rows", "there is none"});
  std::size_t columns = 0;
  bool isEmpty = true;
  for (std::size_t i = 0; i < rows().size(); ++i) {
    const std::string name = "row " + std::to_string(i + 1);
    std::string cells = rows()[i];
    // Spaces only help the eye: "a . b" and "a.b" both have three cells.
    std::erase(cells, ' ');
    if (i == 0) columns = cells.size();
    // The first row sets the width, so it can fail here only by being empty.
    if (cells.empty() || cells.size() != columns) faults.push_back({"rows", name + " is not as long as the first"});
    for (const char cell : cells) {
      if (cell == '.') continue;
      isEmpty = false;
      if (monsters().find(cell) == std::string::npos) {
        faults.push_back({"rows", name + " has somebody that monsters does not list: " + cell});
      }
    }
  }
  // A level without rows has its own fault above and doesn't get this one too.
  if (isEmpty && !rows().empty()) faults.push_back({"rows", "nobody stands there"});
  return faults;
}

}  // namespace Game::Config
