/*
 * Times a frame of the client on an enlarged journey map, and for comparison the drawing of its
 * main camera and shadows alone. Map prepares both: it changes the configuration by script, fills
 * the journey's data from it, loads the scene, lays out copies of the ground and points the main
 * camera at a texture. The script has to run before the data is read, and the scene has to be
 * there before its objects are looked up. Ours then moves and draws, while Meshes switches off the
 * other cameras and only draws.
 */
#include "benchmarks/silent_device.h"
#include "benchmarks/started_client.h"
#include "engine/graphics/gpu.h"
#include "engine/graphics/light.h"
#include "exploration/board/hex_grid_drawer.h"
#include "exploration/journey/journey.h"
#include "net/net_manager.h"
#include "script/host/lua_instance.h"
#include "world/camera/tp_camera.h"
#include "world/scene/map_manager.h"

#include <benchmark/benchmark.h>

/// A frame of the client on a journey's map of 2,028 cells, all in sight, with some 200 things on them and fog around:
/// it moves everything and draws the map, its fog and the interface. Against a frame that draws the map and its
/// shadows.
namespace {

using engine::Camera;
using Game::Common::MapManager;
using Game::Common::TPCamera;
using Game::Logic::Journey::JourneyDataManager;
using Game::Logic::Journey::JourneyLogic;

// The script below repeats these numbers: map 9, four columns, and parts 0 to 11 for four times
// three.
constexpr int kScene = 11, kMap = 9, kColumns = 4, kRows = 3;  // the map is that of the sample game, so many times
constexpr int kFogLayer = 30;
constexpr int kFrames = 100;
constexpr float kAcross = 15 * 2.4f, kAlong = 12 * 1.5f * 1.3856406f;

// Copies the cells of map 1 twelve times and numbers them on from 1. The axes are skewed, so
// twelve steps along the second also lead six to the side, which the -6 takes back: part 6, in
// column 2 of row 1, is moved by 24 and 12. A cell is copied value by value, so that map 1 keeps
// its own coordinates.
constexpr const char* kSheet = R"(
  require("GameConfig/Data/ConfScene")
  for _, id in ipairs(ConfScene.keys) do ConfScene[id].ui_type = nil end
  require("GameConfig/Data/ConfJourneyMap")
  require("GameConfig/Data/ConfJourneyNodeMap1")
  ConfJourneyMap[9] = ConfJourneyMap[1]
  ConfJourneyNodeMap9 = {keys = {}}
  for part = 0, 11 do
    local column, row = part % 4, part // 4
    for _, key in ipairs(ConfJourneyNodeMap1.keys) do
      local id, cell = #ConfJourneyNodeMap9.keys + 1, {}
      for name, value in pairs(ConfJourneyNodeMap1[key]) do cell[name] = value end
      cell.id = id
      cell.horizontal_ordinate = cell.horizontal_ordinate + 15 * column - 6 * row
      cell.vertical_ordinate = cell.vertical_ordinate + 12 * row
      ConfJourneyNodeMap9.keys[id], ConfJourneyNodeMap9[id] = id, cell
    end
  end)";

class Map : StartedClient {
 public:
  Map() {
    script::LuaInstance::Instance().Get()->DoString(kSheet);
    Game::Common::Net::NetManager::GetInstance().enableLocalService = true;
    auto& data = JourneyDataManager::GetInstance();
    data.SetMapId(kMap);
    std::vector<int> all;
    for (const auto& [id, node] : data.GetNodeMap()) all.push_back(id);
    data.InitData(kMap, all, {}, {});
    data.InitCurNodeId(145);
    JourneyLogic::GetInstance().LoadScene(kScene);
    Await("the map does not come", [] {
      const MapManager& maps = MapManager::GetInstance();
      // The scene's number alone is not enough: loading must have ended and the camera must have
      // its target, as the lines below use both.
      return maps.sceneId() == kScene && !maps.isLoading() && TPCamera::GetInstance().Target;
    });
    engine::SceneObject& land = *engine::Scene::Find("land");
    // Starts at 1, since the land itself is part 0. Part 6 goes to x = 72 and z = 24.9, below the
    // cells that the script has moved by 24 and 12.
    for (int i = 1; i < kColumns * kRows; ++i) {
      const auto column = static_cast<float>(i % kColumns), row = static_cast<float>(i / kColumns);
      engine::Scene::Clone(land).transform().localPosition = {column * kAcross, 0, row * kAlong};
    }
    engine::Scene::FindComponent<Game::Logic::Exploration::HexGridDrawer>()->width = kColumns * 38;
    data.AddUnLockNode(all);  // the fog is made anew
    Camera& eye = *TPCamera::GetInstance().mainCamera;
    eye.orthographic = true;
    eye.orthographicSize = 100;
    // An orthographic camera may have its near plane behind it, so ground on that side is drawn
    // too.
    eye.nearPlane = -500;
    eye.cullingMask &= ~(1u << kFogLayer);  // which lies below the ground
    eye.target = &picture_;
    // The scene settles for 60 frames without drawing, and one drawn frame follows, before
    // anything is timed.
    for (int i = 0; i < 60; ++i) engine::Loop::Frame(kFrame);
    Frame();
  }
  ~Map() { engine::Gpu::played = nullptr; }

  static void Frame() {
    engine::Loop::Frame(kFrame);
    Camera::RenderAll();
  }

 private:
  const OpenDevice device_;
  engine::Texture picture_{1280, 720, engine::Texture::Format::Rgba, true};
};

void Ours(benchmark::State& state) {
  const Map map;
  const SilentDevice silent;
  for (auto _ : state) Map::Frame();
}
BENCHMARK(Ours)->Name("frame_of_2000_cells/ours")->Iterations(kFrames);

void Meshes(benchmark::State& state) {
  const Map map;
  // Goes over a copy of the list, so that switching a camera off cannot disturb the loop.
  for (const engine::Ptr<Camera>& each : std::vector(Camera::all())) {
    const bool isShadow = each->object().Get<engine::ShadowMap>() != nullptr;
    if (each != TPCamera::GetInstance().mainCamera && !isShadow) each->SetEnabled(false);
  }
  const SilentDevice silent;
  for (auto _ : state) Camera::RenderAll();
}
BENCHMARK(Meshes)->Name("frame_of_2000_cells/its_meshes")->Iterations(kFrames);

}  // namespace
