/*
 * Times a frame of forty walking figures in two ways, over the same Field of ground, rocks and
 * game files. Ours adds them as entities, waits until they are prepared, and then times
 * FrameOfCharacters, which updates the engine first and the game's managers after it. Figures
 * builds them from bare engine parts: a cloned model, a looping call of the navigation agent, and
 * a transform set by hand. Both start a walker at its Goal for turn 0 and count its further goals
 * in Field::turns, so the walkers head for the same places.
 */
#include <benchmark/benchmark.h>

#include <cmath>
#include <filesystem>

#include "common/pools/mono_pool_manager.h"
#include "common/state/frame_sync_mgr.h"
#include "common/time/timer_manager.h"
#include "engine/animation/animation.h"
#include "engine/graphics/renderer.h"
#include "engine/navigation/navigation.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "entity/fsm/character_state_manager.h"
#include "entity/view/actor_manager.h"
#include "net/proto/scene_messages.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/auto_load_manager.h"
#include "resources/file_system.h"
#include "resources/file_system_path.h"
#include "script/host/lua_instance.h"
#include "script/host/module_source.h"
#include "tests/support/world.h"

/// The sample game's five heroes, eight of each, run criss-cross over a field with rocks, and nothing is drawn: a frame
/// with all that makes them characters, and one with figures that only play their animation and find their way.
namespace {

using namespace Game::Common;
using namespace Game::Logic::Entity;
using engine::Vector3;

constexpr int kCount = 40;
constexpr float kFrame = 1 / 60.0f, kSpeed = 4, kRadius = 0.5f, kHeight = 2;
constexpr const char* kNames[] = {"brannor", "sirelle", "ulm", "wolf", "tallow"};  // ConfHero 1001 to 1005

// Gives points on a circle of radius 9. Forty walkers, 9 degrees apart, fill the circle once, and
// a turn goes on by 137 degrees: walker 10 starts at 90 and next heads for 227. Two goals in a row
// lie about 16.7 apart, so the ways lead across the middle, where the rocks are.
Vector3 Goal(int walker, int turn) {
  const float angle = static_cast<float>(walker * 9 + turn * 137) * engine::kDegreesToRadians;
  return {9 * std::cos(angle), 0, 9 * std::sin(angle)};
}

struct Field {
  Field() {
    script::ModuleSource::Use(std::make_unique<script::FolderModules>(GAME_FOLDER "/script"));
    script::LuaInstance::Instance().Init("/nowhere/");
    FileSystemPath::InitPath(folder / "data/", EPkgType::Full);
    // The paths are held as pointers and read inside the loop, after InitPath has been called. The
    // files are copied first, as FileSystem::Init is given the folder they go to.
    for (const auto& [name, path, type] :
         {std::tuple("/script", &FileSystemPath::scriptPath, EFileSysType::SCRIPT),
          std::tuple("/assetbundle", &FileSystemPath::assetBundlePath, EFileSysType::ASSETBUNDLE)}) {
      std::filesystem::copy(engine::Application::packagePath + name, *path, std::filesystem::copy_options::recursive);
      FileSystem::Init(*path, type);
    }

    ground.Change().AddQuad({-12, -12, 24, 24});
    // The quad is made upright, in x and y. Its y becomes z to lay it flat: (12, -12, 0) turns
    // into (12, 0, -12). With 12 to each side it has room for the circle of goals.
    for (engine::Vertex& vertex : ground.Change().vertices) vertex.point = {vertex.point.x, 0, vertex.point.y};
    engine::SceneObject& land = engine::Scene::Create("land");
    land.Add<engine::Renderer>().mesh = &ground;
    land.Add<engine::NavSurface>();
    for (const Vector3 place : {Vector3{-4, 0, 2}, {4, 0, -2}, {0, 0, 5}}) {
      engine::SceneObject& rock = engine::Scene::Create("rock");
      rock.transform().SetPosition(place);
      rock.Add<engine::NavObstacle>().radius = 1;
    }
  }
  // The renderer holds a pointer to ground, so the scene has to be emptied here, before the
  // members go. The singletons go before the script host, and the file systems are closed before
  // folder, the first member and so the last to be destroyed.
  ~Field() {
    engine::Scene::Clear();
    Singletons::DestroyAll();
    engine::Scene::Clear();
    script::LuaInstance::Instance().Dispose();
    FileSystem::CloseAll();
  }

  support::TemporaryFolder folder;
  support::LogCapture log;
  engine::Mesh ground;
  std::vector<int> turns = std::vector<int>(kCount);  // how often each has arrived
};

// Needs entities with the ids 1 to kCount, since what GetEntity returns is used unchecked. Whoever
// is not running, at the start or after arriving, gets the next goal.
void FrameOfCharacters(Field& field) {
  engine::Loop::Frame(kFrame);
  FrameSyncMgr::GetInstance().UpdateFrame(kFrame);
  AssetManager::GetInstance().UpdateFrame(kFrame);
  TimerManager::GetInstance().UpdateFrame(kFrame);
  MonoPoolManager::GetInstance().UpdateFrame(kFrame);
  auto& entities = EntityManager::GetInstance();
  entities.UpdateFrame(kFrame);
  for (int i = 0; i < kCount; ++i) {
    auto& character = *entities.GetEntity<CharacterEntity>(i + 1);
    if (character.currentStateId() == FSM::CharacterStateID::RUN) continue;
    // The state is changed first, because AutoMove is called on whichever state is current.
    character.SetCurrentStateId(FSM::CharacterStateID::RUN);
    character.characterStateManager().GetCurrentState()->AutoMove(Goal(i, ++field.turns[i]), false, false, -1, true);
  }
}

void Ours(benchmark::State& state) {
  Field field;
  ActorManager::CreateInstance();
  auto& entities = EntityManager::GetInstance();
  for (int i = 0; i < kCount; ++i) {
    PBProto::PBEntity record;
    record.entity_id = i + 1;
    // The same order of heroes as in kNames: i = 7 gives 1003 here and "ulm" in Figures, and both
    // start at 63 degrees.
    record.template_id = 1001 + i % 5;
    record.fight_group = static_cast<int>(EFightGroup::ATTACKER);
    record.hp = record.max_hp = 1000;
    record.scale = 1;
    record.run_speed = kSpeed;
    record.state = 3;
    record.position = PBProto::PBPosition{{}, Goal(i, 0).x, 0, Goal(i, 0).z};
    entities.AddEntity(record, false, true, false);
  }
  // This would also hold for an empty list, so the entities are added before anything waits for
  // it.
  const auto areThere = [&] {
    return std::ranges::all_of(entities.entityList(), [](const auto* each) { return each->IsPrepared(); });
  };
  const bool ready = support::Within(20, [&] {
    AutoLoadManager::GetInstance().UpdateFrame(kFrame);
    FrameOfCharacters(field);
    return areThere();
  });
  if (!ready) return state.SkipWithError("the models do not come");
  for (auto _ : state) FrameOfCharacters(field);
}
// A fixed count makes both sides time the same stretch of walking: 200 frames are 3.3 seconds.
BENCHMARK(Ours)->Name("frame_of_40_characters/ours")->Iterations(200);

void Figures(benchmark::State& state) {
  Field field;
  auto& assets = AssetManager::GetInstance();
  std::vector<engine::NavAgent*> walkers;
  for (int i = 0; i < kCount; ++i) {
    const std::string name = kNames[i % 5], folder = "figure/" + name;
    const auto* const model = assets.Load<engine::SceneObject>(folder + "/Prefab/" + name);
    auto* const run = assets.Load<engine::AnimationClip>(folder + "/AnimationClip/" + name + "@run");
    if (!model || !run) return state.SkipWithError("a model is missing");
    engine::SceneObject& figure = engine::Scene::Create(name);
    figure.transform().SetPosition(Goal(i, 0));
    // The model hangs below figure, which carries the agent, so moving figure takes the animated
    // model along.
    auto& player = *engine::Scene::Clone(*model, &figure).Get<engine::Animation>();
    player.Add(*run, "run");
    player.Play("run");
    auto& walker = figure.Add<engine::NavAgent>();
    walker.speed = kSpeed;
    walker.radius = kRadius;
    walker.height = kHeight;
    walker.acceleration = 10000;
    walker.angularSpeed = 360;
    walker.stoppingDistance = 0.1f;
    walkers.push_back(&walker);
  }
  for (auto _ : state) {
    engine::Loop::Frame(kFrame);
    for (int i = 0; i < kCount; ++i) {
      engine::NavAgent& walker = *walkers[i];
      // Without a path, on the first frame or after arriving, a walker takes its next goal; turns
      // is raised first, so that goal is the one of turn 1.
      if (!walker.hasPath()) walker.SetDestination(Goal(i, ++field.turns[i]));
      // The agent works out the step and the turn, and the results are written to the transform
      // here.
      walker.transform().SetPosition(walker.Advance(kFrame));
      walker.transform().SetRotation(walker.Turn(walker.transform().rotation(), kFrame));
    }
  }
}
BENCHMARK(Figures)->Name("frame_of_40_characters/animation_and_navigation")->Iterations(200);

}  // namespace
