#include <benchmark/benchmark.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/Recast.h>

#include <numeric>

#include "engine/graphics/renderer.h"
#include "engine/navigation/navigation.h"
#include "engine/scene/scene.h"

/// A long road of uneven pieces with rocks. It grows by a piece and loses its oldest one, and somebody finds the way
/// from one end to the other; or 200 walkers run criss-cross on it. Against the libraries for navigation as their
/// samples use them: one mesh of the whole ground, built anew for each piece.
///
/// Ours lies in small tiles, so that land grows, and whoever stands in the way counts, within the frame. The price is
/// more polygons on the way.
namespace {

using namespace engine;

constexpr int kPieces = 16, kWalkers = 200;
constexpr float kLength = 8, kHalf = 10;  // of a piece, along x; of its width
constexpr Walker kWalker;

/// Ground of one unit squares, and boxes that nobody can climb.
void Fill(Geometry& piece, int number) {
  const auto height = [&](int x, int z) { return 0.1f * static_cast<float>((x * 7 + z * 13) % 3); };
  const auto add = [&](Vector3 a, Vector3 b, Vector3 c, Vector3 d) {  // seen from above
    const auto first = static_cast<std::uint32_t>(piece.vertices.size());
    for (const Vector3 at : {a, b, c, d}) piece.vertices.push_back({at, kUp, {}});
    for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) piece.parts[0].push_back(first + corner);
  };
  const int start = number * static_cast<int>(kLength), half = static_cast<int>(kHalf);
  for (int x = start; x < start + static_cast<int>(kLength); ++x) {
    for (int z = -half; z < half; ++z) {
      const auto at = [&](int i, int k) { return Vector3{static_cast<float>(i), height(i, k), static_cast<float>(k)}; };
      add(at(x, z), at(x, z + 1), at(x + 1, z + 1), at(x + 1, z));
    }
  }
  for (int rock = 0; rock < 4; ++rock) {
    const float x = static_cast<float>(start + 1 + rock * 2), z = static_cast<float>((number * 5 + rock * 7) % 16 - 8);
    add({x, 1.5f, z}, {x, 1.5f, z + 1}, {x + 1, 1.5f, z + 1}, {x + 1, 1.5f, z});
  }
}

struct Road {
  Road() {
    surface.walker = kWalker;
    for (int i = 0; i < kPieces; ++i) Grow();
  }
  ~Road() { Scene::Clear(); }

  void Grow() {
    auto piece = std::make_unique<Mesh>();
    Fill(piece->Change(), count++);
    auto& renderer = surface.object().AddChild("piece").Add<Renderer>();
    renderer.mesh = piece.get();
    pieces.push_back({std::move(piece), &renderer.object()});
    if (pieces.size() <= kPieces) return;
    pieces.front().second->DestroyNow();
    pieces.erase(pieces.begin());
  }
  Vector3 begin() const { return {static_cast<float>(count - kPieces) * kLength + 1, 0, 0}; }
  Vector3 end() const { return {static_cast<float>(count) * kLength - 1, 0, 0}; }
  /// Where a walker goes next.
  Vector3 Goal(int walker, int turn) const {
    const int along = (walker * 37 + turn * 61) % (kPieces * static_cast<int>(kLength) - 2);
    return begin() + Vector3{static_cast<float>(along), 0, static_cast<float>((walker * 11 + turn * 5) % 18 - 9)};
  }

  NavSurface& surface = Scene::Create("road").Add<NavSurface>();
  std::vector<std::pair<std::unique_ptr<Mesh>, SceneObject*>> pieces;
  int count = 0;
};

/// All triangles as one navigation mesh.
std::unique_ptr<dtNavMesh> BuildPlainly(const Road& road) {
  constexpr float kCell = kWalker.radius / 2, kRise = 0.02f;
  std::vector<Vector3> corners;
  for (const auto& [mesh, object] : road.pieces) {
    for (const std::uint32_t corner : mesh->geometry().parts[0]) {
      corners.push_back(mesh->geometry().vertices[corner].point);
    }
  }
  const int count = static_cast<int>(corners.size());
  std::vector<int> order(corners.size());
  std::iota(order.begin(), order.end(), 0);
  std::vector<unsigned char> areas(corners.size() / 3);
  Vector3 low, high;
  rcCalcBounds(&corners[0].x, count, &low.x, &high.x);
  high.y += kWalker.height;
  int width = 0, depth = 0;
  rcCalcGridSize(&low.x, &high.x, kCell, &width, &depth);
  const int tall = static_cast<int>(kWalker.height / kRise), step = static_cast<int>(kWalker.climb / kRise);

  rcContext context(false);
  const std::unique_ptr<rcHeightfield, decltype(&rcFreeHeightField)> solid(rcAllocHeightfield(), rcFreeHeightField);
  rcCreateHeightfield(&context, *solid, width, depth, &low.x, &high.x, kCell, kRise);
  rcMarkWalkableTriangles(&context, kWalker.slope, &corners[0].x, count, order.data(), count / 3, areas.data());
  rcRasterizeTriangles(&context, &corners[0].x, count, order.data(), areas.data(), count / 3, *solid, step);
  rcFilterLowHangingWalkableObstacles(&context, step, *solid);
  rcFilterLedgeSpans(&context, tall, step, *solid);
  rcFilterWalkableLowHeightSpans(&context, tall, *solid);
  const std::unique_ptr<rcCompactHeightfield, decltype(&rcFreeCompactHeightfield)> open(rcAllocCompactHeightfield(),
                                                                                        rcFreeCompactHeightfield);
  rcBuildCompactHeightfield(&context, tall, step, *solid, *open);
  rcErodeWalkableArea(&context, 2, *open);
  rcBuildDistanceField(&context, *open);
  rcBuildRegions(&context, *open, 0, 8, 20);
  const std::unique_ptr<rcContourSet, decltype(&rcFreeContourSet)> contours(rcAllocContourSet(), rcFreeContourSet);
  rcBuildContours(&context, *open, 1.3f, 12, *contours);
  const std::unique_ptr<rcPolyMesh, decltype(&rcFreePolyMesh)> mesh(rcAllocPolyMesh(), rcFreePolyMesh);
  rcBuildPolyMesh(&context, *contours, 6, *mesh);
  const std::unique_ptr<rcPolyMeshDetail, decltype(&rcFreePolyMeshDetail)> detail(rcAllocPolyMeshDetail(),
                                                                                  rcFreePolyMeshDetail);
  rcBuildPolyMeshDetail(&context, *mesh, *open, kCell * 6, 1, *detail);

  std::fill_n(mesh->flags, mesh->npolys, static_cast<unsigned short>(1));
  dtNavMeshCreateParams all{};
  all.verts = mesh->verts;
  all.vertCount = mesh->nverts;
  all.polys = mesh->polys;
  all.polyAreas = mesh->areas;
  all.polyFlags = mesh->flags;
  all.polyCount = mesh->npolys;
  all.nvp = mesh->nvp;
  all.detailMeshes = detail->meshes;
  all.detailVerts = detail->verts;
  all.detailVertsCount = detail->nverts;
  all.detailTris = detail->tris;
  all.detailTriCount = detail->ntris;
  std::copy_n(mesh->bmin, 3, all.bmin);
  std::copy_n(mesh->bmax, 3, all.bmax);
  all.walkableHeight = kWalker.height;
  all.walkableRadius = kWalker.radius;
  all.walkableClimb = kWalker.climb;
  all.cs = kCell;
  all.ch = kRise;
  all.buildBvTree = true;
  unsigned char* data = nullptr;
  int size = 0;
  dtCreateNavMeshData(&all, &data, &size);
  auto paths = std::make_unique<dtNavMesh>();
  paths->init(data, size, DT_TILE_FREE_DATA);
  return paths;
}

/// The corners of the way; none when there is none.
int FindWay(const dtNavMeshQuery& query, Vector3 from, Vector3 to) {
  constexpr int kLongest = 512;
  constexpr float kReach[] = {2, 2, 2};
  const dtQueryFilter everywhere;
  dtPolyRef start = 0, goal = 0, way[kLongest], entered[kLongest];
  query.findNearestPoly(&from.x, kReach, &everywhere, &start, &from.x);
  query.findNearestPoly(&to.x, kReach, &everywhere, &goal, &to.x);
  Vector3 corners[kLongest];
  unsigned char flags[kLongest];
  int length = 0, count = 0;
  query.findPath(start, goal, &from.x, &to.x, &everywhere, way, &length, kLongest);
  if (length == 0 || way[length - 1] != goal) return 0;
  query.findStraightPath(&from.x, &to.x, way, length, &corners[0].x, flags, entered, &count, kLongest);
  return count;
}

NavAgent& PutWalker(Vector3 at) {
  SceneObject& walker = Scene::Create("walker");
  walker.transform().SetPosition(at);
  return walker.Add<NavAgent>();
}

void Grow(benchmark::State& state) {
  Road road;
  for (auto _ : state) {
    state.PauseTiming();
    road.Grow();
    NavAgent& walker = PutWalker(road.begin());
    state.ResumeTiming();
    road.surface.Build();
    if (!walker.SetDestination(road.end())) return state.SkipWithError("there is no way");
  }
}
BENCHMARK(Grow)->Name("growing_land/ours");

void GrowPlainly(benchmark::State& state) {
  Road road;
  for (auto _ : state) {
    state.PauseTiming();
    road.Grow();
    state.ResumeTiming();
    const std::unique_ptr<dtNavMesh> paths = BuildPlainly(road);
    dtNavMeshQuery query;
    query.init(paths.get(), 4096);
    if (FindWay(query, road.begin(), road.end()) == 0) return state.SkipWithError("there is no way");
  }
}
BENCHMARK(GrowPlainly)->Name("growing_land/recast");

void FindWays(benchmark::State& state) {
  Road road;
  road.surface.Build();
  std::vector<NavAgent*> walkers;
  for (int i = 0; i < kWalkers; ++i) walkers.push_back(&PutWalker(road.Goal(i, 0)));
  walkers[0]->SetDestination(road.end());  // from here on, all the ground is known
  int turn = 0, found = 0;
  for (auto _ : state) {
    ++turn;
    for (int i = 0; i < kWalkers; ++i) found += walkers[i]->SetDestination(road.Goal(i, turn));
  }
  if (found == 0) state.SkipWithError("there is no way");
}
BENCHMARK(FindWays)->Name("ways_of_200_walkers/ours");

void FindWaysPlainly(benchmark::State& state) {
  const Road road;
  const std::unique_ptr<dtNavMesh> paths = BuildPlainly(road);
  dtNavMeshQuery query;
  query.init(paths.get(), 4096);
  int turn = 0, found = 0;
  for (auto _ : state) {
    ++turn;
    for (int i = 0; i < kWalkers; ++i) found += FindWay(query, road.Goal(i, 0), road.Goal(i, turn)) > 0;
  }
  if (found == 0) state.SkipWithError("there is no way");
}
BENCHMARK(FindWaysPlainly)->Name("ways_of_200_walkers/detour");

}  // namespace
