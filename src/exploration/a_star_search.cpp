/*
 * Searches a hex grid with A*: cells leave the queue in the order of their cost so far plus the
 * distance to the goal. Each reached cell remembers the one it was reached from, and the way is
 * read back from the goal along these links.
 */
#include "exploration/a_star_search.h"

#include "common/log/game_debug_log.h"

namespace Game::Logic::Exploration {
namespace {

/// How a cell was reached.
struct Reached {
  int from = HexGrid::kNone;
  int cost = -1;  // none yet
};

/// Empty when no way leads there.
std::vector<Location> FindWay(const HexGrid& graph, Location start, Location goal) {
  const int end = graph.Find(goal);
  if (end == HexGrid::kNone) return {};
  // A start outside the bounds gets a number of its own.
  const int inside = graph.Find(start), begin = inside == HexGrid::kNone ? graph.size() : inside;
  const HexGrid::Neighborhood first = graph.FindNeighbors(start);
  // The extra last entry is for that number: with 100 cells, 0 to 99 are the grid and 100 is a
  // start outside.
  std::vector<Reached> reached(static_cast<std::size_t>(graph.size()) + 1);
  const auto at = [&](int number) -> Reached& { return reached[static_cast<std::size_t>(number)]; };
  PriorityQueue<int> frontier;
  at(begin).cost = 0;
  frontier.Enqueue(begin, 0);
  while (frontier.Count() > 0) {
    const int current = frontier.Dequeue();
    if (current == end) break;
    const int cost = at(current).cost + HexGrid::kCost;
    // An outside start is no cell of the graph, so its neighbours were looked up by location
    // beforehand.
    for (const int next : current == begin ? first : graph.NeighborsOf(current)) {
      if (next == HexGrid::kNone) continue;
      Reached& known = at(next);
      // At equal cost the way found first stays. A cell that gets cheaper is queued again, and its
      // older entry finds nothing left to improve when its turn comes.
      if (known.cost >= 0 && known.cost <= cost) continue;
      known = {current, cost};
      frontier.Enqueue(next, std::int64_t{cost} + AStarSearch::Heuristic(graph.cell(next), goal));
    }
  }
  std::vector<Location> way;
  if (at(end).cost < 0) return way;
  // The start is left out: from 4 over 7 to 9 this collects 9 and 7, which are then turned round.
  for (int step = end; step != begin; step = at(step).from) way.push_back(graph.cell(step));
  std::ranges::reverse(way);
  return way;
}

}  // namespace

AStarSearch::AStarSearch(const HexGrid& graph, Location start, Location goal) {
  if (graph.Passable(goal)) path_ = start == goal ? std::vector<Location>() : FindWay(graph, start, goal);
  const bool isFound = path_ && (start == goal || !path_->empty());
  if (!isFound) Common::GameDebugLog::Log("AStarSearch the target not reachable");
}

}  // namespace Game::Logic::Exploration
