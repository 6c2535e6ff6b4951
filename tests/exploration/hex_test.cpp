/*
 * Checks the arithmetic of hexagonal cells, the path search over a grid of them, and the mesh that
 * shows them. Coordinates are compared with places worked out by hand, then with random places
 * inside random cells. The search is held against SearchSlowly, which must break ties in the same
 * way, because whole paths are compared and not just their lengths. Small fixed boards then pin
 * down when there is no path and when there is an empty one.
 */
#include <random>
#include <unordered_set>

#include "exploration/a_star_search.h"
#include "exploration/board/hex_mesh.h"
#include "tests/support/world.h"

namespace Game::Logic::Exploration {
namespace {

using engine::Vector3;
using Path = std::vector<Location>;

TEST(Cells, LieWhereTheirCoordinatesSay) {
  // A cell lies at x + z / 2 to the right and z * 0.8660254 forward. For {2, -5, 3} that gives 2 +
  // 1.5 = 3.5 and 3 * 0.8660254 = 2.598076.
  const struct {
    Location cell;
    Vector3 place;
  } cases[] = {{{1, -1, 0}, {1, 0, 0}}, {{0, -1, 1}, {0.5f, 0, 0.8660254f}}, {{2, -5, 3}, {3.5f, 0, 2.598076f}}};
  for (const auto& [cell, place] : cases) {
    EXPECT_LT(engine::Distance(Location::HexToPixel(cell), place), 1e-6f);
    EXPECT_EQ(Location::FromPosition(place), cell);
  }
  // On a border it is the even one.
  EXPECT_EQ(Location::FromPosition({0.5f, 0, 0}), Location(0, 0));
  EXPECT_EQ(Location::FromPosition({1.5f, 0, 0}), Location(2, 0));
  EXPECT_EQ(Location::FromPosition({2.5f, 0, 0}), Location(2, 0));
  // Here x = column - row / 2, with the division going towards zero: 3 - 1 = 2 for row 3, and 3 +
  // 1 = 4 for row -3. Rounding down would give 5 there.
  EXPECT_EQ(Location::FromOffsetCoordinates(3, 3), Location(2, -5, 3));
  EXPECT_EQ(Location::FromOffsetCoordinates(3, -3), Location(4, -1, -3));
  EXPECT_EQ(Location::GetDistance({0, 0}, {2, 1}), 3);
  EXPECT_FALSE(HexGrid::IsNeighbor({0, 0}, {2, 0}));
  EXPECT_TRUE(HexGrid::IsNeighbor({0, 0}, {0, 1}));
  // No result is expected; the calls just have to return for values that do not fit an int.
  for (const float far : {1e30f, -1e30f, std::numeric_limits<float>::quiet_NaN()})
    Location::FromPosition({far, 0, far});
}

TEST(Cells, AreFoundFromEveryPlaceInThem) {
  std::mt19937 random(5);
  std::uniform_int_distribution<int> number(-50, 50);
  std::uniform_real_distribution<float> off(-0.49f, 0.49f);  // within the circle that a cell holds
  for (int i = 0; i < 2000; ++i) {
    const Location cell(number(random), number(random));
    const float x = off(random), z = off(random);
    // The corners of the square from which x and z are drawn can lie outside the cell. Half the
    // distance between centres is 0.5, so 0.49 keeps rounding errors off the border.
    if (std::hypot(x, z) >= 0.49f) continue;
    EXPECT_EQ(Location::FromPosition(Location::HexToPixel(cell) + Vector3{x, 0, z}), cell);
  }
}

/// The search as one would write it down: a list that is looked through for the first smallest priority.
Path SearchSlowly(const std::unordered_set<Location>& open, Location start, Location goal) {
  std::vector<std::pair<Location, int>> frontier{{start, 0}};
  std::unordered_map<Location, Location> cameFrom{{start, start}};
  std::unordered_map<Location, int> cost{{start, 0}};
  while (!frontier.empty()) {
    // min_element gives the first of equal elements and erase keeps the order of the rest, so of
    // equal priorities the entry added earliest is taken.
    const auto best = std::ranges::min_element(frontier, {}, &std::pair<Location, int>::second);
    const Location current = best->first;
    frontier.erase(best);
    if (current == goal) break;
    for (const Location next : HexGrid::GetAllNeighbors(current)) {
      if (!open.contains(next)) continue;
      const int newCost = cost[current] + 1;
      // A way of equal cost does not replace the earlier one. A cheaper one adds the cell again;
      // its old entry stays in the list and finds nothing to improve later.
      if (cost.contains(next) && cost[next] <= newCost) continue;
      cost[next] = newCost;
      cameFrom[next] = current;
      frontier.emplace_back(next, newCost + Location::GetDistance(next, goal));
    }
  }
  Path path;
  // Walking back leaves out the start. An empty path therefore means either that the goal was not
  // reached or that one is there already.
  for (Location at = goal; at != start; at = cameFrom[at]) {
    if (!cameFrom.contains(at)) return {};
    path.push_back(at);
  }
  std::ranges::reverse(path);
  return path;
}

TEST(Paths, AreThoseOfTheFirstOfEqualWays) {
  const support::LogCapture log;
  std::mt19937 random(7);
  for (int round = 0; round < 60; ++round) {
    constexpr int kSide = 24;
    Path cells, blocks;
    std::unordered_set<Location> open;
    for (int i = 0; i < kSide * kSide; ++i) {
      const Location cell = Location::FromOffsetCoordinates(i % kSide, i / kSide);
      cells.push_back(cell);
      // Between none and four tenths of the cells are blocked, depending on the round: in round 3
      // the remainders 0, 1 and 2 of ten block.
      random() % 10 < static_cast<unsigned>(round) % 5 ? blocks.push_back(cell) : void(open.insert(cell));
    }
    HexGrid grid;
    grid.InitBlocks(blocks);
    grid.InitBounds(cells);
    for (int i = 0; i < 20; ++i) {
      const Location from = cells[random() % cells.size()], to = cells[random() % cells.size()];
      const auto path = AStarSearch(grid, from, to).GetPath();
      // An open target that is walled off still gives a value, namely an empty path; a blocked one
      // gives none.
      EXPECT_EQ(path.has_value(), open.contains(to));
      if (!path) continue;
      EXPECT_EQ(*path, SearchSlowly(open, from, to)) << "from " << from.ToString() << " to " << to.ToString();
    }
  }
}

TEST(Paths, TellApartWhatCannotBeReached) {
  support::LogCapture log;
  const auto find = [&](Path bounds, Path blocks, Location from, Location to) {
    log.lines.clear();
    HexGrid grid;
    grid.InitBounds(bounds);
    grid.InitBlocks(blocks);
    return AStarSearch(grid, from, to).GetPath();
  };
  const Path row{{0, 0}, {1, 0}, {2, 0}, {0, 1}, {1, 1}};
  EXPECT_EQ(find(row, {}, {0, 0}, {1, 1}), (Path{{1, 0}, {1, 1}}));  // the direction that comes first
  EXPECT_EQ(find(row, {{1, 0}}, {0, 0}, {1, 1}), (Path{{0, 1}, {1, 1}}));
  EXPECT_EQ(find(row, {}, {0, 0}, {0, 0}), Path());
  EXPECT_EQ(log.lines.size(), 0u);
  EXPECT_EQ(find(row, {{2, 0}}, {0, 0}, {2, 0}), std::nullopt);
  EXPECT_EQ(log.Count("AStarSearch the target not reachable"), 1);
  // A target outside the bounds is logged like a blocked one, yet gives an empty path.
  EXPECT_EQ(find(row, {}, {0, 0}, {7, 7}), Path());
  EXPECT_EQ(log.Count("AStarSearch the target not reachable"), 1);
  // The start's two neighbours within the bounds are blocked, so the open target is out of reach.
  EXPECT_EQ(find(row, {{1, 0}, {0, 1}}, {0, 0}, {2, 0}), Path());
  EXPECT_EQ(find(row, {{0, 0}}, {0, 0}, {2, 0}), (Path{{1, 0}, {2, 0}})) << "where one stands may be blocked";
  EXPECT_EQ(find(row, {}, {-1, 0}, {1, 0}), (Path{{0, 0}, {1, 0}})) << "or lie outside";
}

using Board = support::World;

TEST_F(Board, ShowsEachCellInItsOwnColour) {
  auto& mesh = engine::Scene::Create("mesh").Add<HexMesh>();
  mesh.TriangulateAll({});
  EXPECT_TRUE(mesh.mesh->geometry().vertices.empty());
  CellList cells;
  for (int i = 0; i < 2; ++i) {
    auto& cell = engine::Scene::Create("cell").Add<HexCell>();
    EXPECT_TRUE(cell.IsDefault());
    cell.event_triggered = 1;
    EXPECT_TRUE(cell.IsDefault());
    cell.special_unlock_list = {1};
    EXPECT_FALSE(cell.IsDefault());
    cell.transform().localPosition = {static_cast<float>(i), 0, 0};
    cell.color = HexMetrics::colors[static_cast<std::size_t>(i)];
    cells.emplace_back(&cell);
  }
  mesh.TriangulateAll(cells);
  const engine::Geometry& geometry = mesh.mesh->geometry();
  ASSERT_EQ(geometry.vertices.size(), 2 * HexMesh::kCorners);
  EXPECT_EQ(geometry.parts[0].size(), 2 * HexMesh::kCorners);
  EXPECT_EQ(geometry.vertices[0].color, engine::ToBytes(HexMetrics::colors[0]));
  // Cells share no vertices and follow each other in list order, so the second begins at kCorners.
  EXPECT_EQ(geometry.vertices[HexMesh::kCorners].color, engine::ToBytes(HexMetrics::colors[1]));
  EXPECT_GT(geometry.vertices[0].normal.y, 0.9f) << "it is seen from above";
}

}  // namespace
}  // namespace Game::Logic::Exploration
