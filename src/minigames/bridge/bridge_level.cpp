/*
 * Checks a level's row by parsing each beam as text and collecting what is wrong with it.
 */
#include "minigames/bridge/bridge_level.h"

#include <algorithm>
#include <array>
#include <sstream>

#include "minigames/bridge/cell.h"

namespace Game::Config {
namespace {

/// What is wrong with a beam; empty when nothing is.
std::string Fault(const std::string& beam) {
  constexpr std::array kinds{"plank", "strut", "iron", "rope"};
  constexpr int kFarthest = 50;
  std::istringstream words(beam);
  std::string kind, rest;
  Logic::BuildBridge::Cell from, to;
  // Reading a further word must fail: "plank -3 0 -1 0" passes, "plank -3 0 -1 0 x" does not.
  if (!(words >> kind >> from.x >> from.y >> to.x >> to.y) || words >> rest) return "is no kind with two cells";
  if (std::ranges::find(kinds, kind) == kinds.end()) return "is of no kind";
  if (from == to) return "ends where it begins";
  // The limit itself is allowed: 50 and -50 pass, 51 does not.
  const auto isFar = [](int place) { return place < -kFarthest || place > kFarthest; };
  if (isFar(from.x) || isFar(from.y) || isFar(to.x) || isFar(to.y)) return "leads too far away";
  return "";
}

}  // namespace

// Goes on after a fault, so one call reports every bad beam, each with the first fault found in
// it.
std::vector<script::RowFault> ConfBridgeLevel::Check() const {
  std::vector<script::RowFault> faults;
  if (coins() < 1) faults.push_back({"coins", "nobody can build without any"});
  for (const std::string& beam : bridge()) {
    if (const std::string fault = Fault(beam); !fault.empty()) faults.push_back({"bridge", beam + " " + fault});
  }
  return faults;
}

}  // namespace Game::Config
