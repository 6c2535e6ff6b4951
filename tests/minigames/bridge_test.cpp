/*
 * Tests the bridge game at three depths: beams drawn by touch on a bare board, a train alone, and
 * the whole game with its panel and scripts. Beams, snap points and coins are separate records of
 * one bridge, and the tests check that they agree after drawing, removing and undoing. Removal
 * pays a beam's price back and undo reverses an edit, so much of the care goes into coins that
 * might be paid twice. Gestures run over several frames, and because two quick taps remove things,
 * the helpers wait between gestures.
 */
#include "minigames/bridge/bridge.h"

#include <random>
#include <sstream>

#include "common/events/client_event_manager.h"
#include "minigames/bridge/build_bridge_controller.h"
#include "minigames/bridge/level_controller.h"
#include "minigames/bridge/reset_ab.h"
#include "minigames/bridge/snap_point.h"
#include "minigames/bridge/train_controller.h"
#include "tests/minigames/board.h"
#include "tests/minigames/fairground.h"

namespace Game::Logic::BuildBridge {
namespace {

using Common::ClientEventManager;
using engine::Scene;
using engine::SceneObject;

/// The first brook of the sample game, without its panel.
class Brook : public support::Board {
 protected:
  Brook() {
    SceneObject& scene = Show("bridge");
    game = scene.GetBelow<BuildBridgeController>(true);
    const engine::Transform* const level = scene.transform().Find("game/levels/level1");
    Scene::Clone(level->object(), game->levelRoot.get()).SetActive(true);
    game->SetTotalMoney(kCoins);
    game->GetInitPoint();
    game->isCanDraw = true;
    game->SetCameraSize(36);
    for (int event = Common::GEAddBuildBridge; event <= Common::GEBuildNotEnoughCoins; ++event) {
      ClientEventManager::GetInstance().RegisterEvent(event, [this, event](const auto&) { events.push_back(event); });
    }
    log.lines.clear();
  }
  void Draw(Cell from, Cell to) {
    Press(from.place());
    Move(to.place());
    Release(to.place());
    Wait();
  }
  void Tap(engine::Vector3 at) { Press(at), Release(at); }
  // The two taps take four frames, about 0.07 s, which is close enough to count as a double tap.
  void TapTwice(engine::Vector3 at) { Tap(at), Tap(at), Wait(); }
  /// Until the next tap cannot be the second half of a double one.
  void Wait() { Frames(1, 0.4f); }

  /// What must hold after any edit.
  void ExpectOrder() const {
    int paid = 0;
    for (const auto& beam : game->bridges()) {
      ASSERT_TRUE(beam && beam->object().active());
      paid += beam->GetCurCost();
      for (const Cell end : {beam->GetStartPos(), beam->GetEndPos()}) {
        const SnapPoint* const point = game->GetPoint(end);
        ASSERT_TRUE(point) << end.ToString();
        EXPECT_EQ(Cell::Of(point->transform().localPosition), end);
        const auto& list = point->bridgeList;
        // A free point exists for its beams, so it must list them and go with the last one. An
        // anchor belongs to the level and may stand without any.
        EXPECT_TRUE(point->isAnchor || std::ranges::find(list, beam) != list.end()) << end.ToString();
      }
    }
    EXPECT_EQ(game->currentMoney() + paid, kCoins);
    for (const auto& [cell, point] : game->points()) {
      ASSERT_TRUE(point && point->object().active()) << cell.ToString();
      EXPECT_TRUE(point->isAnchor || !point->bridgeList.empty()) << cell.ToString();
    }
  }

  static constexpr int kCoins = 90;
  engine::Ptr<BuildBridgeController> game;
  std::vector<int> events;
};

TEST_F(Brook, BeamsCostWhatTheyAreLongAndRefusedOnesNothing) {
  // A cell of this beam costs two coins, so two cells make 4. The next beam is a diagonal of 1.41
  // cells, 2.83 coins cut to 2, which leaves 84 of 90.
  Draw({-3, 0}, {-1, 0});
  EXPECT_EQ(game->currentMoney(), kCoins - 4);
  EXPECT_EQ(events, (std::vector<int>{Common::GEBuildUpdateMoney, Common::GEAddBuildBridge}));
  Draw({-1, 0}, {0, 1});
  EXPECT_EQ(game->currentMoney(), kCoins - 6) << "2.83 coins are 2";
  EXPECT_EQ(game->points().size(), 6u);

  events.clear();
  Draw({-1, 0}, {-3, 0});  // there is one
  Draw({-3, 0}, {-3, 0});  // too short
  Draw({-3, 0}, {-5, 0});  // into the bank
  EXPECT_TRUE(events.empty());
  // SetCurrentMoney adds its argument to what is there, so this leaves exactly 1 coin, too little
  // for the two cells that follow.
  game->SetCurrentMoney(1 - game->currentMoney());
  events.clear();
  Draw({-1, 0}, {1, 0});
  EXPECT_EQ(events, (std::vector<int>{Common::GEBuildNotEnoughCoins}));
  EXPECT_EQ(game->bridges().size(), 2u);
  EXPECT_FALSE(game->isDrawing());

  game->SetCurrentMoney(-1);
  TapTwice({-2, 0, 0});
  EXPECT_EQ(game->currentMoney(), 0) << "without a coin, touches do nothing";
  // Undo works without a coin and gives back the 2 of the diagonal, the last beam built.
  game->Revoke();
  EXPECT_EQ(game->currentMoney(), 2);
}

TEST_F(Brook, ABeamReachesNoFartherThanItIsLong) {
  Draw({-3, 0}, {3, 0});
  ASSERT_EQ(game->bridges().size(), 1u);
  EXPECT_EQ(game->bridges()[0]->GetEndPos(), (Cell{-1, 0}));
  // The end is placed this many cells above the finger, so a mere tap can build upwards. Four
  // cells are too far for a plank and two are not. SetCameraSize follows each change, so that the
  // new offset is in force for the tap.
  game->minOffest = 4;  // cells above the finger
  game->SetCameraSize(30);
  Tap({-1, 0, 0});
  EXPECT_EQ(game->bridges().size(), 1u) << "four metres of plank";
  game->minOffest = 2;
  game->SetCameraSize(30);
  // Without this pause the next tap and the one before it could count as a double tap.
  Wait();
  Tap({-1, 0, 0});
  ASSERT_EQ(game->bridges().size(), 2u);
  EXPECT_EQ(game->bridges()[1]->GetEndPos(), (Cell{-1, 2}));
}

TEST_F(Brook, ScriptsMayAskForOneBeam) {
  game->CreateSpecifiedBridge({-3, 0}, {-2, 1});
  Draw({-3, 0}, {-1, 0});
  EXPECT_TRUE(game->bridges().empty());
  Draw({-3, 0}, {-2, 1});
  Draw({-3, 0}, {-1, 0});
  ASSERT_EQ(game->bridges().size(), 2u);

  // Until the named beam is gone, neither drawing nor a double tap on another one changes
  // anything. Its middle, (-2.5, 0.5), is where it is hit below.
  game->RemoveSpecifiedBridge({-3, 0}, {-2, 1});
  Draw({-1, 0}, {1, 0});
  TapTwice({-2, 0, 0});
  EXPECT_EQ(game->bridges().size(), 2u);
  TapTwice({-2.5f, 0.5f, 0});
  EXPECT_EQ(game->bridges().size(), 1u);
  // Undoes the removal, then the second beam, then the first.
  for (int i = 0; i < 3; ++i) game->Revoke();
  EXPECT_EQ(game->currentMoney(), kCoins) << "it was paid back once";
  EXPECT_TRUE(game->bridges().empty());

  Draw({-3, 0}, {-1, 0});
  const engine::Ptr<Bridge> beam = game->bridges().front();
  // Two removals and an undo must give the 4 coins back once between them.
  for (int i = 0; i < 2; ++i) beam->Remove();
  game->Revoke();
  EXPECT_EQ(game->currentMoney(), kCoins) << "this one, too";
}

TEST_F(Brook, EditsCanBeUndoneInAnyOrderAndAllOfThem) {
  // A fixed seed, so that a failure comes again at the same edit.
  std::mt19937 random(11);
  const auto upto = [&](int end) { return std::uniform_int_distribution(0, end - 1)(random); };
  std::size_t most = 0;
  for (int i = 0; i < 1500; ++i) {
    // Six in ten edits draw, two remove and two undo. A removal while there are no beams becomes
    // an undo.
    const int deed = upto(10);
    if (deed < 6) {
      auto from = game->points().begin();
      std::advance(from, upto(static_cast<int>(game->points().size())));
      game->SetBridgeType(upto(4));
      // The end lies up to three cells away in both directions, so some beams are too long, too
      // short or there already. Refusing them must leave everything in order as well.
      Draw(from->first, {from->first.x + upto(7) - 3, from->first.y + upto(7) - 3});
    } else if (deed < 8 && !game->bridges().empty()) {
      const auto& beam = *game->bridges()[static_cast<std::size_t>(upto(static_cast<int>(game->bridges().size())))];
      TapTwice(deed == 6 ? Middle(beam.GetStartPos(), beam.GetEndPos()) : beam.GetEndPos().place());
    } else {
      game->Revoke();
    }
    Rest(1);
    ExpectOrder();
    if (HasFailure()) FAIL() << "after " << i << " edits, the last of kind " << deed;
    most = std::max(most, game->bridges().size());
    log.lines.clear();
  }
  EXPECT_GT(most, 10u);
  // At least one undo for each edit above. Those left over find nothing to undo and must change
  // nothing.
  for (int i = 0; i < 1500; ++i) game->Revoke();
  Rest(1);
  ExpectOrder();
  EXPECT_TRUE(game->bridges().empty());
  EXPECT_EQ(game->points().size(), 4u);
  EXPECT_EQ(game->currentMoney(), kCoins);
}

TEST_F(Brook, WhatRopesHoldDependsOnTheirEnds) {
  game->SetBridgeType(3);
  Draw({-3, 0}, {-1, 0});
  Bridge& rope = *game->bridges().at(0);
  // A rope has its full strength while both ends may hold ropes. With an end that may not, its
  // limit is the force it bears at the moment, here 7. After the type changes to 1, the ends no
  // longer matter.
  rope.underForce = 7;
  EXPECT_EQ(rope.GetCurMaxForce(), rope.maxForce);
  game->GetPoint({-3, 0})->isCanConnectRope = false;
  EXPECT_EQ(rope.GetCurMaxForce(), 7);
  rope.type = 1;
  EXPECT_EQ(rope.GetCurMaxForce(), rope.maxForce);
}

TEST_F(Brook, LevelsHaveTwoLooks) {
  auto& level = *game->levelRoot->GetBelow<LevelController>(true);
  SceneObject& thing = Scene::Create("thing", &level.object());
  thing.SetActive(false);
  auto& looks = thing.Add<ResetAB>();
  looks.style = &Scene::Create("a", &thing), looks.style_b = &Scene::Create("b", &thing);
  // Type 0 shows a and type 1 shows b, each with its own train. With 7 both are hidden and the
  // train stays as it was.
  for (const auto& [type, a, b] : {std::tuple{1, false, true}, {7, false, false}, {0, true, false}}) {
    const auto before = level.train;
    level.ResetAB(type);
    EXPECT_TRUE(looks.style->activeSelf() == a && looks.style_b->activeSelf() == b) << type;
    EXPECT_EQ(level.train, type == 0 ? level.trainA : type == 1 ? level.trainB : before) << type;
  }
  game->ChooseAB(1);
  thing.SetActive(true);  // where bridges are built it shows a copy
  EXPECT_EQ(thing.transform().childCount(), 3u);
  looks.Show();
  EXPECT_EQ(thing.transform().childCount(), 3u) << "the one that is there stays";
  looks.Hide();
  EXPECT_EQ(thing.transform().childCount(), 2u);
}

TEST_F(Brook, TheViewDecidesHowFarTheEndIsAboveTheFinger) {
  game->minOffest = 1, game->maxOffeset = 4, game->m_CameraOffestSize = 40;
  // Up to a view of 40 the offset is the smallest, 1, and at 60 the largest, 4. Halfway, at 50, a
  // straight line gives 2.5, of which 2 remain. The view itself stops at 60, so 90 counts as 60.
  for (const auto& [view, cells] : {std::pair{30.0f, 1}, {40.0f, 1}, {50.0f, 2}, {60.0f, 4}, {90.0f, 4}}) {
    game->SetCameraSize(view);
    EXPECT_EQ(game->curOffest(), cells) << view;
  }
  EXPECT_EQ(game->CameraSize(), 60);
  game->SetCameraFOV(30, false);
  int frames = 0;
  // The view glides to its goal over many frames. The limit keeps an endless glide from hanging
  // the test.
  for (Rest(1); game->isCanAutomaticMoveCamera() && frames < 2000; ++frames) Rest(1);
  EXPECT_EQ(std::lround(game->CameraSize()), 30);
  EXPECT_LT(frames, 2000);
}

/// A train on a level track, with a beam across.
class Track : public support::World {
 protected:
  Track() {
    SceneObject& object = Scene::Create("train");
    train = &object.Add<TrainController>();
    train->train = train->wheelbody = &object.Add<engine::Body>();
    train->train->kinematic = true;
    ClientEventManager::GetInstance().RegisterEvent(Common::GEBuildTrainStop, [this](const Common::ClientEvent& event) {
      told.emplace_back(event.GetParameter<int>(0), event.GetParameter<float>(1));
    });
    ClientEventManager::GetInstance().RegisterEvent(Common::GEBuildRunTrain, [this](const auto&) { ++arrived; });
    Frames(1);
  }
  engine::Ptr<TrainController> train;
  std::vector<std::pair<int, float>> told;
  int arrived = 0;
};

TEST_F(Track, TellsWhenItStandsAndWhenABeamIsTooSteep) {
  train->Run();
  train->train->gravity = false;
  Frames(11, 0.1f);
  ASSERT_EQ(told.size(), 1u);
  EXPECT_EQ(told[0], (std::pair{2, 0.0f}));
  // Six rests of 0.6 s make 3.6 s in total, but the movement between them starts the count again,
  // so no second report comes.
  for (int i = 0; i < 6; ++i) {  // never for long enough
    train->train->velocity = {};
    Frames(6, 0.1f);
    train->train->velocity = {1, 0, 0};
    Frames(1, 0.1f);
  }
  EXPECT_EQ(told.size(), 1u);

  SceneObject& beam = Scene::Create("beam");
  SceneObject& bar = Scene::Create("bar", &beam);
  bar.tag = "Boy";
  auto& solid = bar.Add<engine::Collider>();
  // Steep lies between 45 and 90 degrees: 44 passes, while 46 and 89.9 are reported. Beams at 91
  // and -45 lean the other way.
  for (const auto& [angle, isSteep] :
       {std::pair{44.0f, false}, {46.0f, true}, {89.9f, true}, {91.0f, false}, {-45.0f, false}}) {
    told.clear();
    beam.transform().SetLocalEulerAngles({0, 0, angle});
    train->OnWheelCollisionEnter({engine::Contact::Phase::Enter, false, &solid, &solid, {}, {}});
    EXPECT_EQ(!told.empty(), isSteep) << angle;
  }
}

TEST_F(Track, GlidesToAPlaceAndSaysSo) {
  train->SetMove({4, 0, 0});
  Frames(4, 0.25f);
  EXPECT_EQ(arrived, 0);
  Frames(1, 0.25f);
  EXPECT_EQ(arrived, 1);
  EXPECT_EQ(train->transform().localPosition, (engine::Vector3{4, 0, 0}));
  // Being there already counts as an arrival too, so a script that waits for the event is not left
  // waiting.
  train->SetMove({4, 0, 0});
  Frames(1);
  EXPECT_EQ(arrived, 2) << "it was there";
}

/// With its panel, a mouse and trains.
class PieExpress : public support::Fairground {
 protected:
  // Reads a beam as the level sheet writes it: plank -3 0 -1 0 clicks the button Plank, then drags
  // from (-3, 0) to (-1, 0).
  void Draw(const std::string& beam) {
    std::istringstream words(beam);
    std::string kind;
    Cell from, to;
    words >> kind >> from.x >> from.y >> to.x >> to.y;
    kind[0] = static_cast<char>(std::toupper(kind[0]));
    Click("bridge_panel", "lower_left/" + kind);
    const engine::Vector3 a = OnScreen(from.place()), b = OnScreen(to.place());
    player.Press(a.x, a.y), Frames(1, 0.02f);
    player.Move(b.x, b.y), Frames(2, 0.02f);
    player.Release(b.x, b.y), Frames(20, 0.02f);
  }
  /// Where the train is after some seconds, and which beams have broken.
  std::string RunFor(float seconds, float frame) {
    Click("bridge_panel", "lower_right/Run");
    Frames(static_cast<int>(seconds / frame), frame);
    std::string state;
    const auto& game = *BuildBridgeController::instance;
    for (const Bridge* const beam : game.bridgeParent->GetAllBelow<Bridge>(false)) state += beam->isBreak() ? 'X' : '-';
    return state;
  }
};

// Draws the sheet's own solution for levels 1 to 6 with the mouse and expects three lamps, so a
// change to forces or prices that spoils one shows here.
TEST_F(PieExpress, BridgesAsInTheSheetHoldWhenTheyAreDrawn) {
  Enter("Bridge");
  for (int level = 1; level <= 6; ++level) {
    SCOPED_TRACE(level);
    Run("Fair.Play('Bridge', " + std::to_string(level) + ")");
    Frames(20);
    const int count = Ask<int>("#Fair.table.row.bridge");
    for (int i = 1; i <= count; ++i) Draw(Ask<std::string>("Fair.table.row.bridge[" + std::to_string(i) + "]"));
    EXPECT_EQ(BuildBridgeController::instance->bridges().size(), static_cast<std::size_t>(count));
    Click("bridge_panel", "lower_right/Run");
    Until([] { return IsOpen("fair_result_panel"); });
    Frames(10);
    EXPECT_TRUE(Ask<bool>("Fair.Best('Bridge', " + std::to_string(level) + ").lamps == 3"));
    ClickResult("Again");
    ExpectNoErrors();
  }
}

TEST_F(PieExpress, ShowsTheSamePartOfTheBrookInEveryWindow) {
  Enter("Bridge");
  // Kept as a share of the width, because pixels cannot be compared between windows of different
  // size.
  const float before = OnScreen({-8, 2, 0}).x / 1280;
  for (const auto& [width, height] : {std::pair{540, 960}, {1280, 720}}) {
    engine::Screen::SetResolution(width, height, false);
    Frames(3);
    Run("Fair.Again()");
    Frames(3);
    EXPECT_NEAR(OnScreen({-8, 2, 0}).x / static_cast<float>(width), before, 0.01f) << width;
  }
}

TEST_F(PieExpress, TheViewStaysForThoseWhoMissABolt) {
  Enter("Bridge");
  const engine::Vector3 before = OnScreen({0, 0, 0});
  player.Press(640, 500), Frames(1);
  for (int i = 1; i <= 5; ++i)
    player.Move(640 - 40 * static_cast<float>(i), 500 - 60 * static_cast<float>(i)), Frames(1);
  player.Release(440, 200), Frames(3);
  EXPECT_EQ(OnScreen({0, 0, 0}), before);
}

TEST_F(PieExpress, BreakAtTheWeakestBeamInEveryRun) {
  Enter("Bridge", 2);
  Run("Fair.table:Build(5)");  // nothing but planks
  std::set<std::string> runs;
  // Two frame rates, then the first again: neither the rate nor an earlier run may change which
  // beams break.
  for (const float frame : {1.0f / 60, 1.0f / 30, 1.0f / 60}) {
    runs.insert(RunFor(1.5f, frame));
    Run("Fair.table.trains_ = 3");
    Until([] { return Ask<bool>("not Fair.table.isRolling and not Fair.table.game.isRuning"); });
    Frames(10);  // a click at once would still mean the last train
    EXPECT_EQ(Ask<std::string>("Fair.table.words.text"), "First to break: Plank");
  }
  // The set keeps equal texts once, so one entry means three equal runs. The next check makes sure
  // that something broke at all.
  EXPECT_EQ(runs.size(), 1u) << *runs.begin() << " " << *runs.rbegin();
  EXPECT_NE(runs.begin()->find('X'), std::string::npos);
  for (const Bridge* const beam : BuildBridgeController::instance->bridgeParent->GetAllBelow<Bridge>(false)) {
    EXPECT_FALSE(beam->isBreak());
    EXPECT_NEAR(beam->beam->transform().position().y, 0, 1e-3f) << "as it was built";
  }
  ExpectNoErrors();
}

TEST_F(PieExpress, TheHintBuildsWhatIsStillMissing) {
  Enter("Bridge");
  // Counts the beams in the scene and not the game's own list, so one left behind or built twice
  // is noticed.
  const auto beams = [] { return BuildBridgeController::instance->bridgeParent->GetAllBelow<Bridge>(false).size(); };
  Run("Fair.table:Build(4)");  // as many as the hint does
  EXPECT_EQ(beams(), 4u);
  Click("bridge_panel", "upper_right/Hint");
  EXPECT_EQ(beams(), 8u);
  EXPECT_EQ(Ask<int>("Fair.table.hints_"), 0);
  Run("Fair.table.hints_ = 1 Fair.table:Build(9)");
  Click("bridge_panel", "upper_right/Hint");
  EXPECT_EQ(beams(), 9u);
  EXPECT_EQ(Ask<int>("Fair.table.hints_"), 1) << "there was nothing left to build";

  const auto& game = *BuildBridgeController::instance;
  // Removes a beam by a double click, first on its middle and then on its end point, and lets the
  // hint build it again. Undo would bring the removed beam back, but it is there already, so no
  // beam, point or cost may be added.
  for (const bool isPoint : {false, true}) {
    Run("Fair.Again()");
    Frames(3);
    const int coins = game.currentMoney();
    Draw(Ask<std::string>("Fair.table.row.bridge[1]"));
    ASSERT_EQ(game.bridges().size(), 1u);
    const Bridge& beam = *game.bridges()[0];
    const engine::Vector3 at =
        OnScreen(isPoint ? beam.GetEndPos().place() : Middle(beam.GetStartPos(), beam.GetEndPos()));
    for (int i = 0; i < 2; ++i) player.Press(at.x, at.y), Frames(1), player.Release(at.x, at.y), Frames(1);
    ASSERT_EQ(beams(), 0u);
    Click("bridge_panel", "upper_right/Hint");
    const std::size_t points = game.pointParent->GetAllBelow<SnapPoint>(false).size();
    Click("bridge_panel", "lower_right/Undo");
    EXPECT_EQ(beams(), 4u) << "it is there already";
    EXPECT_EQ(game.pointParent->GetAllBelow<SnapPoint>(false).size(), points);
    EXPECT_EQ(game.currentMoney(), coins);
  }
}

TEST_F(PieExpress, SaysWhyNothingIsBuiltWithoutACoin) {
  Enter("Bridge");
  Run("Fair.table.game:SetCurrentMoney(-Fair.table.row.coins)");
  Draw("plank -3 0 -1 0");
  EXPECT_EQ(Ask<std::string>("Fair.table.words.text"), "That costs more than we have.");
}

TEST_F(PieExpress, ComesBackAsItWasBuiltWhateverScriptsAskFor) {
  Enter("Bridge", 2);
  // Five beams with each bar at height 0 and an x scale of 2, as Build leaves them here.
  const auto isWhole = [] {
    const auto beams = BuildBridgeController::instance->bridgeParent->GetAllBelow<Bridge>(false);
    return beams.size() == 5 && std::ranges::all_of(beams, [](const Bridge* each) {
             const engine::Transform& bar = each->beam->transform();
             return std::abs(bar.position().y) < 1e-3f && bar.localScale.x == 2;
           });
  };
  // A reset before the first run finds beams that no train has touched and must leave them alone.
  Run("Fair.table:Build(5) Fair.table.game:ResetToSetup()");
  EXPECT_TRUE(isWhole()) << "before the first run";
  Run("Fair.table.game:Clear() Fair.table.game:GetInitPoint() Fair.table:Build(5) Fair.table:OnClickRun()");
  Frames(90, 1.0f / 60);
  EXPECT_TRUE(
      std::ranges::any_of(BuildBridgeController::instance->bridgeParent->GetAllBelow<Bridge>(false), &Bridge::isBreak));
  // TestRoad comes after beams have already broken. The reset must still bring back the bridge as
  // it was built, not as it stands at this moment.
  Run("Fair.table.game:TestRoad()");
  Frames(3);
  Run("Fair.table.game:ResetToSetup()");
  EXPECT_TRUE(isWhole());
}

}  // namespace
}  // namespace Game::Logic::BuildBridge
