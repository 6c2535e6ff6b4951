#include <benchmark/benchmark.h>

#include "benchmarks/silent_device.h"
#include "benchmarks/started_client.h"
#include "engine/graphics/camera.h"
#include "entity/actor_instance.h"
#include "entity/entity_manager.h"
#include "entity/i_actor_badge.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/down_utils.h"
#include "script/config/hero_sheets.h"
#include "script/config/lua_data_manager.h"
#include "showcase/avatar_scene_manager.h"
#include "showcase/formation/hero_formation_avatar.h"
#include "showcase/peak_arena_avatar.h"

/// Stages with heroes on them, against what is on them alone.
namespace {

using engine::SceneObject;
using Game::Common::AssetManager;
using Game::Logic::Entity::ActorInstance;

constexpr const char* kPeak = "Prefab/AvatarScene/peak_arena";
constexpr int kHeroes[] = {1001, 1002, 1003, 1004, 1005};

std::vector<int> Models() {
  std::vector<int> models;
  for (const int id : kHeroes) models.push_back(script::FindRow<Game::Config::ConfHero>(id)->model_id());
  return models;
}
std::vector<ActorInstance*> Actors() {
  std::vector<ActorInstance*> actors;
  for (const auto& root : engine::Scene::roots()) {
    for (ActorInstance* const actor : root->GetAllBelow<ActorInstance>(true)) actors.push_back(actor);
  }
  return actors;
}
bool AllReady(int count) {
  return std::ranges::count_if(Actors(), [](const ActorInstance* actor) { return actor->IsReady(); }) >= count;
}

// --- Opening one that was there before, with five heroes ------------------------------------------------------------

struct Door : StartedClient {
  Door() { Frames(); }  // in which the map behind the login screen comes
  ~Door() { AssetManager::MAX_ASSET_REQUET_PER_FRAME = requests_; }

  /// Both sides run the frames in which heroes come.
  static void Frames() {
    for (int i = 0; i < 8; ++i) engine::Loop::Frame(kFrame);
  }

 private:
  const int requests_ = std::exchange(AssetManager::MAX_ASSET_REQUET_PER_FRAME, 100);
};

void Open(benchmark::State& state) {
  const Door door;
  const std::vector<int> models = Models();
  const auto open = [&] {
    auto& row = engine::Scene::Create("row").Add<Game::Common::PeakArenaAvatar>();
    row.object().KeepAcrossLoads();  // the door may still be on its way
    row.avatarScenePrefabPath = kPeak;
    row.LoadAvatarScene();
    row.ShowAvatars(models);
    Door::Frames();
    const bool isReady = AllReady(5);
    row.object().DestroyNow();
    engine::Scene::DestroyPending();
    return isReady;
  };
  open();
  for (auto _ : state) {
    if (!open()) return state.SkipWithError("the heroes do not come");
  }
}
BENCHMARK(Open)->Name("open_stage_with_5_heroes/ours");

void Clone(benchmark::State& state) {
  const Door door;
  std::vector<engine::Ptr<engine::Object>> templates{AssetManager::GetInstance().Load(kPeak)};
  for (const int model : Models()) {
    templates.emplace_back(AssetManager::GetInstance().Load(Game::Common::DownUtils::GetAvatarModelPath(model)));
  }
  for (auto _ : state) {
    std::vector<SceneObject*> copies;
    for (const auto& each : templates) copies.push_back(&engine::Scene::Clone(dynamic_cast<SceneObject&>(*each)));
    for (SceneObject* const copy : copies) copy->KeepAcrossLoads();
    Door::Frames();
    for (SceneObject* const copy : copies) copy->DestroyNow();
    engine::Scene::DestroyPending();
  }
}
BENCHMARK(Clone)->Name("open_stage_with_5_heroes/clone");

// --- A frame of the board when everybody is there -------------------------------------------------------------------
//
// Equal parts, cards and texts are drawn together. Each line has a shape of its own, and is drawn by itself.

class Board : StartedClient {
 public:
  /// Short frames, while all lines are there and nothing comes or goes: those of the others come after a second, and
  /// the marks over their heads half a second later.
  static constexpr int kBefore = 65, kFrames = 2200;

  explicit Board(bool isWhole) {
    // While they are on their way for the login screen, badges would do without.
    Await("the letters do not come", [] { return AssetManager::GetInstance().Load("UI/Font/bold") != nullptr; });
    engine::Scene::Unload();  // the map behind it has a life of its own
    auto& board = engine::Scene::Create("board").Add<HeroFormationAvatar>();
    board.avatarScenePrefabPath = "Prefab/AvatarScene/hero_formation";
    board.AwakeByLua();
    FormationInfo info;
    const std::vector<int> models = Models();
    for (int pos = 0; pos < 16; ++pos) {
      FormationHero hero;
      const auto kind = static_cast<std::size_t>(pos) % models.size();
      hero.templateId = kHeroes[kind];
      hero.modelId = models[kind];
      hero.level = 20;
      hero.pos = pos;
      info.selfHeroes.push_back(hero);
      info.enemyHeroes.push_back(hero);
    }
    board.ShowAvatars(info, false);
    Await("the heroes do not come", [] { return AllReady(32); });
    if (isWhole) {
      board.ShowFormationAttackTarget(info);
    } else {
      for (ActorInstance* const actor : Actors())
        if (actor->subScript) actor->subScript->Dispose();
    }
    for (int i = 0; i < kBefore; ++i) {
      engine::Loop::Frame(kFrame);
      if (i >= kBefore - 2) engine::Camera::RenderAll();  // a software device takes its time
    }
  }

  static void Frame() {
    engine::Loop::Frame(kFrame / 100);
    engine::Camera::RenderAll();
  }

 private:
  const OpenDevice device_;
};

void Whole(benchmark::State& state) {
  const Board board(true);
  const SilentDevice silent;
  Board::Frame();  // the first one finds its memory cold
  for (auto _ : state) Board::Frame();
}
BENCHMARK(Whole)->Name("frame_of_a_board_with_32_heroes/ours")->Iterations(Board::kFrames);

void Figures(benchmark::State& state) {
  const Board board(false);
  const SilentDevice silent;
  Board::Frame();  // the first one finds its memory cold
  for (auto _ : state) Board::Frame();
}
BENCHMARK(Figures)->Name("frame_of_a_board_with_32_heroes/figures_alone")->Iterations(Board::kFrames);

}  // namespace
