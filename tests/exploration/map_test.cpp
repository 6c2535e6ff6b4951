/*
 * Runs maps of the started game frame by frame and checks what a player would notice: walking,
 * marks, effects, fog, taps, camera and leaving. Maps supplies the common ground: its constructor
 * starts the client, and EnterJourney or EnterShore hands the progress to the data manager, then
 * loads the scene and waits until it can be used. The managers are singletons, so a test changes
 * data through one and reads the outcome from another. Frames lets time pass; whatever is expected
 * without it has to happen within the call itself.
 */
#include "common/events/client_event_manager.h"
#include "engine/device/input.h"
#include "engine/scene/scene.h"
#include "entity/actor_instance.h"
#include "exploration/board/lk_hex_grid_drawer.h"
#include "exploration/collecting/collecting_game.h"
#include "exploration/journey/journey.h"
#include "net/net_manager.h"
#include "render/effects/particle_manager.h"
#include "render/environment/war_fog.h"
#include "resources/updates/version_manager.h"
#include "tests/support/client.h"
#include "world/camera/tp_camera.h"
#include "world/scene/map_manager.h"

namespace Game::Logic::Exploration {
namespace {

using CollectingGame::CollectingGameDataManager;
using CollectingGame::CollectingGameManager;
using Common::ClientEvent;
using Common::ClientEventManager;
using Common::MapManager;
using engine::Vector3;
using Journey::JourneyDataManager;
using Journey::JourneyEntityManager;
using Journey::JourneyLogic;

/// A map of the started game. The token stands on its first cell, which lies in the lower left corner.
class Maps : public support::Client {
 protected:
  // The first two are scene ids for loading and differ from the map id 1 that the data managers
  // get. kFirst is the id of a node, not of a cell.
  static constexpr int kJourney = 11, kShore = 12, kFirst = 145;

  Maps() {
    Start();
    Run(R"(
      require("GameConfig/Data/ConfScene")
      for _, id in ipairs(ConfScene.keys) do ConfScene[id].ui_type = nil end)");  // nobody else answers events
    Common::Net::NetManager::GetInstance().enableLocalService = true;
  }
  // The log is printed just for a failed test, and holds what came after it was last cleared, for
  // instance at the end of EnterJourney.
  ~Maps() override {
    if (!HasFailure()) return;
    for (const auto& line : log.lines) std::cout << line.text << "\n";
  }

  static JourneyLogic& logic() { return JourneyLogic::GetInstance(); }
  static JourneyDataManager& data() { return JourneyDataManager::GetInstance(); }
  static JourneyEntityManager& objects() { return JourneyEntityManager::GetInstance(); }
  // Dereferences player() unchecked, so a journey must have been entered and its token be there.
  static JourneyPlayer& token() { return *logic().player(); }

  static std::vector<int> AllNodes() {
    std::vector<int> ids;
    for (const auto& [id, node] : data().GetNodeMap()) ids.push_back(id);
    // Sorted, so that a loop which takes the first fitting node takes the same one in each run.
    std::ranges::sort(ids);
    return ids;
  }
  /// With all cells open, unless some are named.
  void EnterJourney(std::vector<int> open = {}, const std::vector<int>& finished = {}) {
    // The map is chosen before AllNodes reads its nodes.
    data().SetMapId(1);
    // An empty list stands for all nodes, so a journey without one open cell cannot be asked for
    // here.
    data().InitData(1, open.empty() ? AllNodes() : open, finished, {});
    data().InitCurNodeId(kFirst);
    logic().LoadScene(kJourney);
    FramesUntil([] { return IsEntered(kJourney); });
    // Messages from loading are dropped, so that the counts in the tests start from zero.
    log.lines.clear();
  }
  void EnterShore() {
    CollectingGameDataManager& shore = CollectingGameDataManager::GetInstance();
    std::vector<int> all;
    // The first call, with nothing open, is there to make the node map readable; the second one
    // opens every node found in it.
    shore.InitData(1, 1, {}, {});
    for (const auto& [id, node] : shore.GetNodeMap()) all.push_back(id);
    shore.InitData(1, 1, all, {});
    shore.InitCurNodeId(73);
    CollectingGameManager::GetInstance().LoadScene(kShore);
    FramesUntil([] { return IsEntered(kShore) && CollectingGameManager::GetInstance().player(); });
    log.lines.clear();
  }
  // The scene id alone is not enough: the screen must have lit up again and the camera must have
  // its target before a test can tap or walk.
  static bool IsEntered(int map) {
    const MapManager& maps = MapManager::GetInstance();
    return maps.sceneId() == map && !IsDark() && Common::TPCamera::GetInstance().Target;
  }
  /// How often an event is raised from now on.
  std::shared_ptr<int> Count(int event) {
    // The handler holds its own share of the counter, so an event that comes after the test has
    // let go of it still finds it alive.
    auto count = std::make_shared<int>(0);
    ClientEventManager::GetInstance().RegisterEvent(event, [count](const ClientEvent&) { ++*count; });
    return count;
  }
  // The node must exist in the current map, since the result of GetNodeData is used unchecked.
  static Location CellOf(int node) { return data().GetNodeData(node)->GetLocation(); }
  static auto Search(Location cell) { return logic().SearchPath(cell.x, cell.z); }
  // Counts the static particles of the whole scene and not just those of a path. Tests therefore
  // compare with a number taken beforehand.
  static std::size_t MarkCount() {
    return Common::ParticleManager::GetInstance().GetParticleList(Common::EParticleType::Static).size();
  }
};

TEST_F(Maps, LetTheTokenWalkShortWaysAndJumpAlongOthers) {
  EnterJourney();
  const auto stops = Count(Common::GEOnJourneyWalkToStop);
  const Location start = CellOf(kFirst);
  ASSERT_EQ(logic().GetPlayerNodeId(), kFirst);
  // The cell on which the token stands is no target, though nothing blocks it.
  EXPECT_EQ(Search(start), JourneyLogic::TargetNotReachable);

  // Three steps at two a second.
  const auto steps = [&](int count) {
    for (const int id : AllNodes()) {
      // CheckSearchPath gives the number of steps without setting the token in motion, so every
      // node can be tried.
      if (logic().CheckSearchPath(CellOf(id).x, CellOf(id).z) == count) return CellOf(id);
    }
    return Location::Error;
  };
  const Location near = steps(3);
  ASSERT_NE(near, Location::Error);
  EXPECT_EQ(Search(near), JourneyLogic::Success);
  EXPECT_FALSE(Common::TPCamera::GetInstance().enableSwipe);
  // Three steps take 1.5 seconds. After 20 frames the token is still on its way, after 40 it has
  // arrived.
  Frames(20);
  EXPECT_EQ(*stops, 0);
  EXPECT_TRUE(logic().IsPlayerMoving());
  Frames(20);
  EXPECT_EQ(*stops, 1);
  EXPECT_EQ(logic().GetPlayerWalkList().size(), 3u);
  EXPECT_EQ(logic().GetPlayerWalkList().back(), near);
  EXPECT_TRUE(Common::TPCamera::GetInstance().enableSwipe);

  // The list outlives the walk. Without clearing it, the five cells of the next way would be added
  // to these three.
  logic().ClearPlayerWalkList();
  const Location far = steps(5);
  ASSERT_NE(far, Location::Error);
  EXPECT_EQ(Search(far), JourneyLogic::Success);
  // No frame has passed since the search, so the jump and its event happen inside SearchPath.
  // Three steps are walked and five are jumped.
  EXPECT_EQ(*stops, 2) << "it is there at once";
  EXPECT_FALSE(logic().IsPlayerMoving());
  EXPECT_EQ(logic().GetPlayerWalkList().size(), 5u);
  EXPECT_TRUE(Common::TPCamera::GetInstance().enableSwipe) << "and the map is the player's again";
  EXPECT_EQ(logic().GetDistanceToPlayer(far.x, far.z), 0);
}

TEST_F(Maps, GoOnWhateverHappensInTheMiddleOfAStep) {
  EnterJourney();
  const auto stops = Count(Common::GEOnJourneyWalkToStop);
  const std::vector<Location> around = logic().GetSearchPathNeighbors(CellOf(kFirst).x, CellOf(kFirst).z);
  ASSERT_GE(around.size(), 2u);
  const Vector3 first = logic().PlaceOf(around[0]);

  // Another goal: the step is finished, and the way goes on from there.
  Search(around[0]);
  Frames(3);
  ASSERT_TRUE(logic().IsPlayerMoving());
  // The new goal is accepted in the middle of a step. The token first reaches around[0] and then
  // turns back, which is why both cells are in the list but just one stop is raised.
  EXPECT_EQ(Search(CellOf(kFirst)), JourneyLogic::Success);
  Frames(30);
  EXPECT_EQ(*stops, 1);
  EXPECT_EQ(logic().GetPlayerWalkList(), (std::vector{around[0], CellOf(kFirst)}));

  // It is put elsewhere.
  Search(around[0]);
  Frames(3);
  // Putting the token elsewhere ends the walk within this call: the stop is counted before another
  // frame runs.
  data().AdjustCurNodeId(kFirst);
  EXPECT_EQ(*stops, 2);
  Frames(30);
  EXPECT_EQ(logic().GetPlayerNodeId(), kFirst) << "it does not go on with the old way";
  EXPECT_TRUE(Common::TPCamera::GetInstance().enablePinch);

  // The figure is taken away.
  Search(around[0]);
  Frames(3);
  token().GetActor()->object().DestroyNow();
  Frames(2);
  EXPECT_EQ(*stops, 3);
  // Without its figure the token cannot go on walking, so it is set down at the goal at once and
  // the stop is still raised.
  EXPECT_LT(engine::Distance(token().GetPosition(), first), 0.001f);
  // The token can be sent on even though its figure is gone.
  EXPECT_EQ(Search(CellOf(kFirst)), JourneyLogic::Success);
  Frames(5);

  // The map changes under it: what it stands on is closed, and something blocks the rest.
  data().InitData(1, {kFirst}, {}, {});
  // The empty list opens nothing more. With kFirst as the one open node, around[1] has ceased to
  // be a target.
  data().AddUnLockNode({});
  EXPECT_EQ(Search(around[1]), JourneyLogic::TargetNotReachable);

  // Another map begins to load.
  logic().LoadScene(kJourney);
  data().InitData(1, AllNodes(), {}, {});
  FramesUntil([] { return logic().player() != nullptr; });
  EXPECT_EQ(logic().GetPlayerNodeId(), kFirst);
}

TEST_F(Maps, RedrawOnlyTheMarksThatChange) {
  EnterJourney();
  const std::size_t before = MarkCount();
  JourneyAssist marks;
  std::vector<DrawPathData> path;
  // Each entry is a place and the hash of its cell. A path of n entries shows n + 1 marks: n - 1
  // steps, the end and its arrow, so 4 entries give 5.
  for (int i = 0; i < 4; ++i) path.push_back({{static_cast<float>(i), 0, 0}, GetHashCode(i, 0)});
  marks.DrawPath(path);
  const auto shown = Common::ParticleManager::GetInstance().GetParticleList(Common::EParticleType::Static);
  EXPECT_EQ(shown.size(), before + 5) << "three steps, the end and its arrow";
  marks.DrawPath(path);
  // Compares the particles themselves and not their number: drawing the same path again must keep
  // them and not make new ones.
  EXPECT_EQ(Common::ParticleManager::GetInstance().GetParticleList(Common::EParticleType::Static), shown);
  path.erase(path.begin());
  marks.DrawPath(path);
  EXPECT_EQ(MarkCount(), before + 4);
  EXPECT_TRUE(shown.back());
  path.push_back({{9, 0, 0}, GetHashCode(9, 0)});  // the old end becomes a step
  marks.DrawPath(path);
  EXPECT_EQ(MarkCount(), before + 5);
  // With a single entry no steps are left, just the end and its arrow.
  marks.DrawPath({path.back()});
  EXPECT_EQ(MarkCount(), before + 2);
  marks.DrawPath(path);
  // Each mark now clears the whole path when it ends. Shortening the path ends some of them, so
  // Clear runs while DrawPath is still at work, and DrawPath must not go on with a list that has
  // been emptied under it or add marks afterwards.
  for (const auto& mark : Common::ParticleManager::GetInstance().GetParticleList(Common::EParticleType::Static)) {
    mark->OnParticleEnd.Add(
        engine::Delegate<Common::ParticleInstance&>::While(&marks, [&](const auto&) { marks.Clear(); }));
  }
  marks.DrawPath({path.back()});
  EXPECT_EQ(MarkCount(), before) << "whoever hears that one ends may take all away";

  marks.PlayEffect(12, {}, CommonDefine::PathParticleName, nullptr);
  marks.ClearEffect(12, CommonDefine::PathParticleName);
  EXPECT_EQ(MarkCount(), before);
  EXPECT_EQ(log.Count("Clear Effect not exist"), 0);
  // The effect is found by node id and name. The first call has removed it, so this one finds
  // nothing and logs that.
  marks.ClearEffect(12, CommonDefine::PathParticleName);
  EXPECT_EQ(log.Count("Clear Effect not exist where nodeId = 12, effectName = fx_gezi_004_lod"), 1);
}

TEST_F(Maps, CallBackOnceWhenAllThatTheTokenPlaysIsOver) {
  EnterJourney();
  // The figure has to be ready first, as the test waits for what it plays to end.
  FramesUntil([] { return token().GetActor()->IsReady(); });
  std::string said;
  const auto say = [&](const char* word) { return Common::VoidDelegate([&said, word] { said += word; }); };
  logic().ChangePlayerState("cast", "heal", say("a"));
  EXPECT_FALSE(logic().IsPlayerIdleState());
  Frames(2);
  logic().ChangePlayerState("", "heal", say("b"));  // takes the place of the first effect
  // The callback of the replaced state is called within the change and not dropped, so whoever
  // waits for it is not left hanging.
  EXPECT_EQ(said, "a");
  FramesUntil([] { return logic().IsPlayerIdleState(); });
  EXPECT_EQ(said, "ab");
  // With neither animation nor effect there is nothing whose end could be awaited. The callback is
  // kept and runs when the next change replaces this state.
  logic().ChangePlayerState("", "", say("c"));
  EXPECT_EQ(said, "ab");
  logic().ChangePlayerState("cast", "", nullptr);
  EXPECT_EQ(said, "abc");
  logic().ChangePlayerState("", "heal", say("d"));
  ClientEventManager::GetInstance().PushEvent(Common::GELoadSceneStart, {3});
  // Leaving the map drops the callback that is still waiting: "d" is not said.
  EXPECT_EQ(said, "abc") << "the player has left before";
}

TEST_F(Maps, MayBeLeftByWhoeverTheyCall) {
  MapManager::GetInstance().intervalTime = 0;
  int left = 0;
  // Leaves the map from inside a callback by raising the event that a load begins. Code that calls
  // back must afterwards expect the journey, its token and its marks to be gone.
  const Common::VoidDelegate leave([&] {
    ++left;
    ClientEventManager::GetInstance().PushEvent(Common::GELoadSceneStart, {3});
  });
  EnterJourney();
  logic().ChangePlayerState("", "", leave);
  // This change first calls the callback kept from the line before, which takes the map away
  // before the new state can begin.
  logic().ChangePlayerState("cast", "heal", nullptr);
  EXPECT_FALSE(logic().isShown());

  EnterJourney();
  // Looked up while the journey is shown. The cell stays valid for the later rounds, which enter
  // the same map at the same node.
  const Location next = logic().GetSearchPathNeighbors(CellOf(kFirst).x, CellOf(kFirst).z).front();
  logic().MoveCameraByNodeId(kFirst, leave);
  // No frame lies between the two calls, so the map is left within them and the search already
  // finds no journey.
  EXPECT_EQ(Search(next), JourneyLogic::NotInit);

  EnterJourney();
  FramesUntil([] { return token().GetActor()->IsReady(); });
  Search(next);
  logic().ChangePlayerState("cast", "", leave);
  data().AdjustCurNodeId(kFirst);  // which stops its walk
  EXPECT_FALSE(logic().isShown());
  // Once for each of the three rounds: no callback has run twice.
  EXPECT_EQ(left, 3);

  EnterJourney();
  Search(next);
  // The search has drawn the marks of the way. Stopping the walk ends them, and the first one to
  // end already leaves the map.
  for (const auto& mark : Common::ParticleManager::GetInstance().GetParticleList(Common::EParticleType::Static)) {
    mark->OnParticleEnd.Add(
        [](const auto&) { ClientEventManager::GetInstance().PushEvent(Common::GELoadSceneStart, {3}); });
  }
  data().AdjustCurNodeId(kFirst);
  EXPECT_FALSE(logic().isShown());
}

TEST_F(Maps, AreThereAgainWhenTheNextOneCannotBeLoaded) {
  EnterJourney();
  Run("ConfScene[5].resource_name = 'nowhere'");
  MapManager::GetInstance().LoadSceneById(5, nullptr);
  // Scene 5 has no resource to load, so the manager returns to the journey without being asked,
  // and the token is where it was.
  FramesUntil([] { return IsEntered(kJourney); });
  EXPECT_TRUE(log.Has("the player goes back to the last map"));
  EXPECT_EQ(logic().GetPlayerNodeId(), kFirst);

  // The player leaves before the progress has come, and it comes when he is back.
  MapManager::GetInstance().intervalTime = 0;
  logic().LoadScene(kJourney);
  // Waits for the resources but not for the progress, so that the failing load falls between the
  // two.
  FramesUntil([] { return MapManager::GetInstance().IsResourceLoadFinished(); });
  MapManager::GetInstance().LoadSceneById(5, nullptr);
  FramesUntil([] { return MapManager::GetInstance().sceneId() == kJourney; });
  Frames(5);
  // The map is back, but since LoadScene no progress has been handed over. The journey stays
  // hidden until InitData brings it.
  EXPECT_FALSE(logic().isShown());
  data().InitData(1, AllNodes(), {}, {});
  FramesUntil([] { return logic().isShown(); });
}

TEST_F(Maps, ShowWhatStandsThereAndWhatHasBeenDone) {
  // Gives the first node of a kind, or 0 if there is none. An object id of 0 fits every object of
  // that kind.
  const auto find = [](int kind, int object = 0) {
    for (const auto& [id, node] : data().GetNodeMap()) {
      if (node.ObjectType == kind && (object == 0 || node.ObjectId == object)) return id;
    }
    return 0;
  };
  data().SetMapId(1);
  const int chest = find(1), monster = find(2), altar = find(7), pedlar = find(9, 2), traveller = find(9, 1);
  const int meadow = find(0), forest = find(5);
  EnterJourney({}, {chest});
  EXPECT_EQ(objects().FindActor(chest), nullptr);
  EXPECT_EQ(objects().FindActor(meadow), nullptr);
  for (const int id : {monster, altar, pedlar, traveller}) EXPECT_NE(objects().FindActor(id), nullptr) << id;

  const auto isOpen = [](int id) {
    const Location cell = CellOf(id);
    // A cell is open for walking when it is not in the block list; whether its node is unlocked is
    // another matter.
    return std::ranges::count(data().GetBlockList(), cell) == 0;
  };
  EXPECT_TRUE(isOpen(chest));
  EXPECT_FALSE(isOpen(monster));
  EXPECT_FALSE(isOpen(forest));

  // The altar keeps its figure when it is finished but changes the template, so the old id is kept
  // for comparison.
  const int before = objects().FindActor(altar)->templateId();
  data().AddFinishedNode({monster, altar, traveller, pedlar, 99999});
  EXPECT_EQ(objects().FindActor(monster), nullptr);
  EXPECT_EQ(objects().FindActor(traveller), nullptr);
  EXPECT_NE(objects().FindActor(pedlar), nullptr);
  EXPECT_NE(objects().FindActor(altar)->templateId(), before) << "its lamp is lit";
  // A finished monster or traveller goes and frees its cell, while altar and pedlar stay and go on
  // blocking theirs.
  EXPECT_TRUE(isOpen(monster) && isOpen(traveller));
  EXPECT_FALSE(isOpen(altar) || isOpen(pedlar));
  EXPECT_EQ(log.Count("[GetNodeData] not found nodeData where nodeId = 99999"), 2);

  // Taking back the finish makes the cell a blocked one again.
  data().RemoveFinishedNode(monster);
  EXPECT_FALSE(isOpen(monster));
  // With zeros for the rest, the pedlar's node turns into an empty cell: its figure goes and the
  // way is free.
  data().AddSpecialReplaceNode({pedlar, 0, 0});
  data().UpdateReplaceNodeData(pedlar);
  EXPECT_EQ(objects().FindActor(pedlar), nullptr);
  EXPECT_TRUE(isOpen(pedlar));
}

TEST_F(Maps, ShowTheEffectOfWhatWasDoneBeforeItsFigureCame) {
  constexpr int kWell = 10;
  // The full state gets an effect and the empty one the same model. The figure thus looks alike in
  // both, and just the effect tells them apart.
  Run(R"(
    require("GameConfig/Data/ConfJourneyPhysicalState")
    local full, empty = ConfJourneyPhysicalState[9], ConfJourneyPhysicalState[10]
    full.effect_id, empty.model_id = "fx_gezi_001_lod", full.model_id)");
  data().SetMapId(1);
  std::vector<int> others = AllNodes();
  const auto isWell = [](int id) { return data().GetNodeData(id)->ObjectType == kWell; };
  const auto well = std::ranges::find_if(others, isWell);
  ASSERT_NE(well, others.end());
  // The id is copied before erase, which invalidates the iterator.
  const int id = *well;
  others.erase(well);
  EnterJourney(others);
  Frames(20);
  const std::size_t before = MarkCount();
  data().AddUnLockNode({id});
  // The test depends on this gap: the figure exists, but its model is still loading. Were it
  // loaded already, finishing the node could not come too early.
  ASSERT_FALSE(objects().FindActor(id)->IsModelAndAnmationLoaded());
  data().AddFinishedNode({id});
  FramesUntil([&] { return objects().FindActor(id)->IsModelAndAnmationLoaded(); });
  Frames(2);
  // The effect of the full state must not appear when the model comes, because the state was
  // changed in the meantime.
  EXPECT_EQ(MarkCount(), before) << "it is empty";
}

TEST_F(Maps, DoNotMindTheEventsOfOtherMaps) {
  EnterJourney();
  EnterShore();
  EXPECT_FALSE(logic().isShown());
  EXPECT_EQ(CollectingGameManager::GetInstance().GetPlayerNodeId(), 73);

  CollectingGameDataManager::GetInstance().UpdateReplaceNodeData(kFirst);  // an event that journeys hear as well
  // The journey's data still changes while its map is away, but no figure may be made on the shore
  // for it.
  data().AddUnLockNode({kFirst});
  data().AddFinishedNode({kFirst});
  EXPECT_EQ(objects().FindActor(kFirst), nullptr);
  EXPECT_EQ(logic().SearchPath(0, 0), JourneyLogic::NotInit);
  // -2 takes the place of a number of steps, so callers must not read the result as a length
  // unchecked.
  EXPECT_EQ(logic().CheckSearchPath(0, 0), -2);
  EXPECT_EQ(log.Count("please call method InitGraph() before search path!"), 2);
}

TEST_F(Maps, LieUnderFogThatDrawsBack) {
  EnterJourney({kFirst});
  auto* fog = engine::Scene::FindComponent<WarFog>();
  ASSERT_TRUE(fog);
  const Vector3 corner = fog->object().transform().position() - Vector3(2, 0, 2);
  EXPECT_EQ(fog->origin, corner);
  EXPECT_EQ(fog->size, Vector3(42, 0, 42)) << "the longer side of the board, and a border";
  // Each cell adds six vertices to a mesh, so 12 vertices are two cells.
  const auto cells = [](const engine::Mesh& mesh) { return mesh.geometry().vertices.size() / 6; };
  const Location first = CellOf(kFirst);
  const std::vector<Location> around = logic().GetNeighbors(first.x, first.z);
  ASSERT_GE(around.size(), 2u);
  EXPECT_EQ(cells(fog->meshInternal()), 1u);
  // One mesh holds the closed cells next to open ones, the other the open cells next to closed
  // ones. With a single open cell these are its neighbours and the cell itself.
  EXPECT_EQ(cells(fog->meshLockEdge()), around.size());
  EXPECT_EQ(cells(fog->meshUnlockEdge()), 1u);
  const int layer = fog->object().transform().Find("WarFogInternal")->object().layer;
  // The shift comes before the &, so this picks the bit of the mask's layer out of the camera's
  // culling mask.
  EXPECT_FALSE(Common::TPCamera::GetInstance().mainCamera->cullingMask >> layer & 1) << "the player sees no mask";

  data().AddUnLockNode({data().GetNodeData(around[0].x, around[0].z)->Id});
  EXPECT_EQ(cells(fog->meshInternal()), 2u);
  data().AddUnLockNode(AllNodes());
  // The two cells that were open before are not counted twice.
  EXPECT_EQ(cells(fog->meshInternal()), AllNodes().size());
  EXPECT_EQ(cells(fog->meshLockEdge()), 0u);
  EXPECT_EQ(cells(fog->meshUnlockEdge()), 0u);

  fog->object().Destroy(*fog);
  // The frame lets the removal take effect; after it, unlocking has no fog to redraw and logs that
  // once.
  Frames(1);
  data().AddUnLockNode(AllNodes());
  EXPECT_EQ(log.Count("warFogInstance is null. HexGridDrawer not found."), 1);
}

TEST_F(Maps, TellWhichCellIsTapped) {
  using Phase = engine::Input::Touch::Phase;
  const auto touch = [](engine::Vector3 point, Phase phase, int others = 0) {
    engine::Input::touches = {{0, {point.x, point.y}, phase}};
    // Further fingers join after the first has begun alone, since tap passes them on from the
    // second phase.
    for (int i = 1; i <= others; ++i) engine::Input::touches.push_back({i, {5, 5}, Phase::Moved});
    Frames(1);
  };
  const auto tap = [&](Vector3 place, float moved = 0, int others = 0) {
    // The point on the screen is worked out anew for each tap, as the camera may have moved since
    // the last one.
    Vector3 point = Common::TPCamera::GetInstance().mainCamera->WorldToScreen(place);
    touch(point, Phase::Began);
    point.x += moved;
    touch(point, Phase::Moved, others);
    touch(point, Phase::Ended, others);
    engine::Input::Clear();
    Frames(1);
  };
  std::vector<Location> tapped;
  // Both kinds of map report into one list, so a tap answered by the wrong map would show up as
  // well.
  for (const int event : {Common::GEOnJourneyHexGridClick, Common::GEOnCGHexGridClick}) {
    ClientEventManager::GetInstance().RegisterEvent(
        event, [&](const ClientEvent& told) { tapped.push_back(told.GetParameter<Location>(0)); });
  }
  EnterJourney();
  const Location cell = logic().GetNeighbors(CellOf(kFirst).x, CellOf(kFirst).z)[0];
  tap(logic().PlaceOf(cell));
  EXPECT_EQ(tapped, std::vector{cell});
  // Thirty units sideways make a drag, and a second finger makes a pinch; neither adds to the
  // list.
  tap(logic().PlaceOf(cell), 30);
  tap(logic().PlaceOf(cell), 0, 1);
  EXPECT_EQ(tapped.size(), 1u) << "who drags or pinches the map taps nothing";

  EnterShore();
  const Location sand = CollectingGameDataManager::GetInstance().GetCurPlayerNode()->GetLocation();
  tap(CollectingGameManager::GetInstance().PlaceOf(sand));
  EXPECT_EQ(tapped, (std::vector{cell, sand}));
}

TEST_F(Maps, TellWhereTheTokenIsWhileItIsOutOfSight) {
  EnterJourney();
  std::vector<bool> told;
  ClientEventManager::GetInstance().RegisterEvent(Common::GEOnJourneyPlayerViewChanged, [&](const ClientEvent& event) {
    told.push_back(event.GetParameter<bool>(0));
  });
  Frames(5);
  EXPECT_TRUE(told.empty());
  // The token stands in the lower left corner, so the node furthest to the right takes the camera
  // away from it.
  const int far = std::ranges::max(AllNodes(), {}, [](int id) { return logic().PlaceOf(CellOf(id)).x; });
  bool isThere = false;
  logic().MoveCameraByNodeId(far, [&] { isThere = true; });
  FramesUntil([&] { return isThere; });
  // Says that something was told and that the last of it was true, meaning out of sight. The test
  // for empty comes first because back() needs an element.
  EXPECT_FALSE(told.empty() || !told.back());
  logic().MoveCameraToPlayer(true, [&] { isThere = false; });
  FramesUntil([&] { return !isThere; });
  Frames(2);
  EXPECT_FALSE(told.back());
  const std::size_t count = told.size();
  Frames(5);
  EXPECT_EQ(told.size(), count) << "once is enough";
}

TEST_F(Maps, OfAnOlderClientHaveTheirLimitsElsewhere) {
  auto& versions = Common::VersionManager::GetInstance();
  EnterShore();
  // The smallest x is 1 here, so a result of 1 shows that these limits were used and 6 that others
  // were.
  CollectingGameManager::GetInstance().MapConfigData = {{1, 2}, {3, 4}, ""};
  const auto leastX = [&](int client, int switches) {
    versions.resCompatibleOn = 1;
    versions.SetClientVersion(client);
    versions.SetSwitchVersion(switches);
    ClientEventManager::GetInstance().PushEvent(Common::GEOnBeforeLoadSceneEnd, {kShore});
    return Common::TPCamera::GetInstance().m_SwipeEdgeX.x;
  };
  EXPECT_EQ(leastX(0, 5), 6);
  EXPECT_EQ(leastX(1, 6), 6);
  EXPECT_EQ(leastX(1, 5), 1);
  engine::SceneObject& drawer = *engine::Scene::Find("LkHexGridDrawer");
  drawer.Destroy(*drawer.Get<JourneyMapConfig>());
  Frames(1);
  // The call before has left 1 in the camera, so the 6 must have been set anew, although the
  // component on the drawer is gone.
  EXPECT_EQ(leastX(1, 6), 6) << "the game's own component says it, too";
}

TEST_F(Maps, AreDrawnUpOnABoard) {
  auto& shore = CollectingGameDataManager::GetInstance();
  shore.InitData(1, 1, {}, {});
  // The nodes are looked up before the second InitData, which needs the id of one of them as the
  // open node.
  const auto open = shore.GetNodeData(2, 2), closed = shore.GetNodeData(3, 2);
  ASSERT_TRUE(open && closed);
  shore.InitData(1, 1, {open->Id}, {});
  auto& board = engine::Scene::Create("board").Add<LkHexGridDrawer>();
  board.object().AddChild("faces").Add<HexMesh>();
  board.object().AddChild("edges").Add<LkHexOutlineMesh>();
  board.object().AddChild("labels").Add<engine::UI::Panel>();
  board.hexCellContainer = &board.object().AddChild("cells").transform();
  board.cellPrefab = &engine::Scene::Create("cell");
  board.cellLabelPrefab = &engine::Scene::Create("label");
  board.width = board.height = 6;
  // Were the second round to add to the first, there would be 72 cells.
  for (int round = 0; round < 2; ++round) board.Refresh();  // anew, not once more
  ASSERT_EQ(board.cells.size(), 36u);
  EXPECT_EQ(board.cells[7]->color, board.cells[0]->color);
  // Rows hold six cells, so 6 starts the second row, half a cell to the right, and 12 starts the
  // third, which is back at x = 0.
  EXPECT_LT(engine::Distance(board.cells[6]->transform().localPosition, {0.5f, 0, 0.8660254f}), 0.0001f);
  EXPECT_LT(engine::Distance(board.cells[12]->transform().localPosition, {0, 0, 1.7320508f}), 0.0001f);
  EXPECT_EQ(board.hexMesh->mesh->geometry().vertices.size(), 36 * HexMesh::kCorners);

  constexpr engine::Color kGreen{0, 1, 0, 1};
  // Refresh alone does not show which nodes are open; the closed one changes its colour just with
  // RefreshFog.
  EXPECT_EQ(board.labels.at(closed->GetLocation())->color(), kGreen);
  board.RefreshFog();
  EXPECT_EQ(board.labels.at(open->GetLocation())->color(), kGreen);
  EXPECT_EQ(board.labels.at(closed->GetLocation())->color(), HexMetrics::colors[2]) << "nobody has been there";

  board.width = 0;
  // A board without width must also take away what the last round has drawn.
  board.Refresh();
  EXPECT_TRUE(board.cells.empty() && board.labels.empty());
  EXPECT_TRUE(board.hexMesh->mesh->geometry().vertices.empty());
}

TEST_F(Maps, ComeFromSheetsThatMayHaveFaults) {
  // Key 1 is listed twice and key 4 has no row, which leaves four nodes. In Lua the minus binds
  // more tightly than the shift, so the x of node 5 is 1 << 30, or 1073741824.
  Run(R"(
    local function Node(x, z, kind, object)
      return {horizontal_ordinate = x, vertical_ordinate = z, object_type = kind, object_id = object, cell_hide = 0}
    end
    ConfJourneyNodeMap7 = {keys = {1, 1, 2, 3, 4, 5}, [1] = Node(0, 0, 0, 0), [2] = Node(0, -1, 6, 0),
      [3] = Node(5, -1, 9, 77), [5] = Node(1 << 31 - 1, 1, 42, 1)})");
  auto& maps = Journey::JourneyConfDataManager::GetInstance();
  EXPECT_EQ(maps.GetNodeMapData(7).size(), 4u);
  EXPECT_EQ(log.Count("GameConfig/Data/ConfJourneyNodeMap7 conf error: key = 1 repeated!"), 1);
  EXPECT_EQ(log.Count("please refactor method GetHashCode"), 1);
  EXPECT_EQ(maps.GetState(*maps.GetNodeData(7, 2)), std::nullopt);
  EXPECT_EQ(log.Count("[GetJourneyState]not supported yet where nodeType = Mountain"), 1);
  // An object or a kind that the game does not know blocks its cell, so faulty rows cannot open a
  // way.
  EXPECT_EQ(Journey::kJourney.GetPassable(maps.GetNodeData(7, 3)), PassableEnum::NotPassable);
  EXPECT_EQ(Journey::kJourney.GetPassable(maps.GetNodeData(7, 5)), PassableEnum::NotPassable);
  log.lines.clear();
  EXPECT_TRUE(maps.GetNodeMapData(8).empty());
  // The second call finds the sheet missing again but must not log it again.
  EXPECT_TRUE(maps.GetNodeMapData(8).empty());
  EXPECT_EQ(log.lines.size(), 1u) << "once is enough";
}

}  // namespace
}  // namespace Game::Logic::Exploration
