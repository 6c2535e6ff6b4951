/*
 * Gathers the faults of one level row instead of stopping at the first; the three prize columns
 * share one set of taken baskets, so a faultless row fills baskets 1 to 7 exactly once.
 */
#include "minigames/pachinko/pachinko_level.h"

#include <set>

namespace Game::Config {

std::vector<script::RowFault> ConfPachinkoLevel::Check() const {
  std::vector<script::RowFault> faults;
  if (nuts() < 1 || nuts() > 99) faults.push_back({"nuts", "there are from 1 to 99"});
  std::set<int> taken;
  // With golden 4 and purple 4, 5, 6 the purple column gets the fault, since golden is checked
  // first.
  const auto check = [&](const std::string& column, const std::vector<int>& baskets, std::size_t count) {
    if (baskets.size() != count) faults.push_back({column, "there are " + std::to_string(count) + " of them"});
    for (const int basket : baskets) {
      const std::string name = "basket " + std::to_string(basket);
      if (basket < 1 || basket > 7) {
        faults.push_back({column, "there is no " + name});
      } else if (!taken.insert(basket).second) {
        faults.push_back({column, name + " has a prize already"});
      }
    }
  };
  check("golden", golden(), 1);
  check("purple", purple(), 3);
  check("blue", blue(), 3);
  return faults;
}

}  // namespace Game::Config
