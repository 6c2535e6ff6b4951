/*
 * Plays the fair's games as a person would, with a simulated mouse, keys and fingers, and checks
 * what the scene, the panels and the Lua scripts then say. A typical test enters the fair, starts
 * a game with Play, lets a helper of the fixture play it by looking at the live scene, and leaves
 * through End, which returns the lamps. Ask reads script state and Run changes it, above all
 * Fair.table, the game being played, while C++ state is read from components and singletons. The
 * game moves on in the frames that a test lets pass, so the order of input, Frames and Until is
 * part of what is tested.
 */
#include <set>

#include "engine/animation/spline.h"
#include "engine/graphics/renderer.h"
#include "engine/random.h"
#include "engine/ui/text_mesh.h"
#include "entity/character_entity.h"
#include "idle/offline_battle_logic.h"
#include "local_service/entity_manager.h"
#include "minigames/crowd/battle_core.h"
#include "minigames/crowd/cm_trap_or_door.h"
#include "minigames/one_line/one_line_draw_edge.h"
#include "minigames/one_line/one_line_draw_graph.h"
#include "minigames/one_line/one_line_draw_manager.h"
#include "minigames/pinball/pinball_manager.h"
#include "minigames/pinball/pinball_object.h"
#include "render/effects/particle_instance.h"
#include "render/effects/particle_manager.h"
#include "tests/minigames/fairground.h"

namespace Game::Logic {
namespace {

using engine::Screen;
using engine::Vector2;
using engine::Vector3;
using Way = std::vector<Vector3>;

/// Somebody who plays well, with a mouse.
class Fair : public support::Fairground {
 protected:
  // An open result panel is the one sign of the end that all games share, so helpers and tests can
  // wait for it without knowing the game.
  static bool IsOver() { return IsOpen("fair_result_panel"); }
  // Both halves are needed: a panel can be open while the map still loads, and input given then
  // would not reach a ready game.
  static bool IsThere(const std::string& panel) {
    return IsOpen(panel.c_str()) && !Common::MapManager::GetInstance().isLoading();
  }
  // The name comes from the scripts' own table, so a game whose panel is renamed there needs no
  // change here.
  static std::string PanelOf(const std::string& game) { return Ask<std::string>("ConfFairGame." + game + ".panel"); }

  // Enter has to come first. The call only begins the change of scene; the wait for the panel and
  // twenty more frames let the game settle before a caller looks for its components or touches it.
  void Play(const std::string& game, int level) {
    Run("Fair.Play('" + game + "', " + std::to_string(level) + ")");
    // The name is asked for once, when the closure is made, and not again at each look.
    Until([panel = PanelOf(game)] { return IsThere(panel); });
    Frames(20);
  }
  /// With the button held, from point to point of the game.
  void Draw(const Way& way, int steps = 6) {
    // The way must have at least one point, as its front and back are used unasked. Each stretch
    // is cut into steps of one frame of 0.02 s: three points with the default six steps take one
    // frame for the press, twelve for the moves and two after the release, 0.3 s in all.
    const Vector3 first = OnScreen(way.front());
    player.Press(first.x, first.y);
    Frames(1, 0.02f);
    for (std::size_t i = 1; i < way.size(); ++i) {
      for (int step = 1; step <= steps; ++step) {
        // The last step gives Lerp exactly 1, so every point of the way is touched itself and
        // corners are not cut. Points are projected anew at each step, since the camera may move
        // meanwhile.
        const Vector3 at = OnScreen(Lerp(way[i - 1], way[i], static_cast<float>(step) / static_cast<float>(steps)));
        player.Move(at.x, at.y);
        Frames(1, 0.02f);
      }
    }
    const Vector3 last = OnScreen(way.back());
    player.Release(last.x, last.y);
    Frames(2, 0.02f);
  }
  /// How many lamps the player has lit in the level; then back to the fair.
  int End(const std::string& game, int level) {
    // Errors are looked for while the result is still open, before leaving replaces the scene. The
    // lamps are asked for only back at the fair, from what it has recorded for the level and not
    // from the panel.
    Until(IsOver);
    Frames(10);
    ExpectNoErrors();
    ClickResult("Leave");
    Until([] { return IsThere("fair_panel"); });
    return Ask<int>("Fair.Best('" + game + "', " + std::to_string(level) + ").lamps");
  }

  // How each game is played.
  void BurnEveryWick() {
    // Follows edgeList in its order, which must be one unbroken line: only the first edge gives
    // its beginning, and each later one is taken to begin where the one before has ended.
    const auto& graph = *engine::Scene::FindComponent<OneLineDrawManager>()->level;
    Way way{graph.PlaceOf(graph.edgeList[0]->begin)};
    for (const auto& edge : graph.edgeList) {
      // A curved wick gets seven points between its ends, at 1/8 to 7/8, as a straight stroke
      // would leave it. For a straight one the loop stops at once and only its end is added below.
      for (int i = 1; i < 8 && edge->IsCurve(); ++i) way.push_back(edge->curve->PointAt(static_cast<float>(i) / 8));
      way.push_back(graph.PlaceOf(edge->end));
    }
    Draw(way);
  }
  /// Always at the first that still stands.
  void ShootAtMonsters() {
    // The closure is asked again and again until the result is open, and shoots once whenever the
    // table is ready for it.
    const auto& game = *PinballManager::instance;
    FramesUntil([&] {
      // The list may hold empty entries and monsters that are already switched off; neither is a
      // target.
      const auto standing =
          std::ranges::find_if(game.ballEnemyList, [](const auto& each) { return each && each->object().active(); });
      // While a ball is still under way, or when nobody stands any more, there is nothing to aim
      // at, and only the end is looked for.
      if (game.state != PinballManager::State::WaitingAim || standing == game.ballEnemyList.end()) return IsOver();
      const Vector3 way = ((*standing)->transform().position() - game.bulletOrigin->position()).Normalized();
      // The ball flies against the pull, as from a sling. For a monster straight above the origin,
      // way is (0, 1, 0), and the finger is drawn from (0, -1, 0) down to (0, -4.5, 0).
      Draw({{0, -1, 0}, Vector3{0, -1, 0} - way * 3.5f});
      // Gives the shot a few frames to begin before the state is read again.
      Frames(5);
      return IsOver();
    });
  }
  void PullTheSpring() {
    // Pulls again every twenty frames without looking at what the last pull did; the result panel
    // alone ends it.
    FramesUntil([this] {
      Click("pachinko_panel", "pulls/Pull2");
      Frames(20);
      return IsOver();
    });
  }
  /// The parade waits for that.
  void LetThemRun() { player.Click(640, 200), Frames(2); }
  /// To the better door of the two that come next.
  void LeadThem() {
    using CountMasterNew::SDoorData;
    // Makes doors of different kinds comparable. One that brings a hero counts 50, one with count1
    // of 3 counts 40, and one with count1 of 1 counts its num1; so a num1 of 12 loses to both.
    // Other changes of strength count -30. What merely hurts counts its damage below zero, so the
    // milder of two traps wins.
    const auto worth = [](const SDoorData& door) {
      if (door.m_monster_type == SDoorData::BringsHero) return 50;
      if (door.m_monster_type != SDoorData::ChangesStrength) return -door.trap_hurt;
      return door.count1 == 1 ? door.num1 : door.count1 == 3 ? 40 : -30;
    };
    float x = 640;  // of the finger
    // The finger stays down for the whole run, as the parade is led by how far it moves.
    player.Press(x, 200);
    // The limit of 3000 frames keeps a parade that never arrives from holding the test for ever;
    // the caller notices it when it waits for the result.
    for (int frame = 0; frame < 3000 && !IsOver(); ++frame) {
      Frames(1);
      const auto runners = CountMasterNew::BattleCore::GetInstance().GetHeroList();
      // There may be no leader yet, or none any more; the finger then rests where it is.
      if (runners.empty() || !runners[0]) continue;
      const Vector3 at = runners[0]->position;
      // Without a door ahead the target is where the leader already is, so the finger does not
      // move. The road runs along x and its width along z; doors more than 31 ahead are left for
      // later.
      float target = at.z, nearest = 30;
      int best = -1000;
      for (const auto& root : engine::Scene::roots()) {
        const auto* const door = root->GetBelow<CountMasterNew::CMTrapOrDoor>(false);
        // Roots without a door get -1 and fall out at the next test, together with doors already
        // reached.
        const float ahead = door ? door->transform().position().x - at.x : -1;
        if (ahead < 0.5f || ahead > nearest + 1 || !door->GetData()) continue;
        // A door more than one unit nearer belongs to an earlier pair, so what was found farther
        // away is forgotten. After a door worth 40 at distance 20, one worth 12 at distance 10
        // still wins, as 10 is below 19. A door at 9.8 would then be compared with it by worth, as
        // both stand in one row.
        if (ahead < nearest - 1) best = -1000;
        nearest = std::min(nearest, ahead);
        // Of two doors worth the same, the one found first is kept.
        if (worth(*door->GetData()) <= best) continue;
        best = worth(*door->GetData());
        target = door->transform().position().z;
      }
      if (x < 100 || x > 1180) {  // it has come to the edge
        // Only movement steers, so the finger can be lifted and set down in the middle without
        // moving the leader. The frames between keep release and press from falling into one.
        player.Release(x, 200);
        Frames(1);
        player.Press(x = 640, 200);
        Frames(1);
      }
      // Moving left raises z, hence the minus. Eighty pixels are one unit of the road, so a leader
      // 0.1 short of the target needs 8 pixels, just the rest of the way. Farther off, the limit
      // of 0.3 allows 24 pixels a frame: from 640, the finger passes the left edge after 23 frames
      // and has to be set down anew.
      x -= 80 * std::min(std::max(target - at.z, -0.3f), 0.3f);
      player.Move(x, 200);
    }
    // Whether the parade has ended or the frames have run out, no button stays held for what comes
    // next.
    player.Release(x, 200);
  }

  // Lets a way be written as a flat list of pairs, while place decides how they lie in the world.
  // The order is kept, as Draw follows it.
  static Way Flat(std::initializer_list<Vector2> points, const std::function<Vector3(Vector2)>& place) {
    Way way;
    for (const Vector2 point : points) way.push_back(place(point));
    return way;
  }
  // The second number of a pair becomes depth, not height; all points lie 0.15 above the ground.
  static Way OnGround(std::initializer_list<Vector2> points) {
    return Flat(points, [](Vector2 point) { return Vector3{point.x, 0.15f, point.y}; });
  }
  static Way InSky(std::initializer_list<Vector2> points) {
    return Flat(points, [](Vector2 point) { return Vector3{point.x, point.y, 0}; });
  }
};

/// Also after a first touch at another lamp.
TEST_F(Fair, EveryWickCanBurn) {
  Enter();
  for (int level = 1; level <= 6; ++level) {
    Play("OneLine", level);
    // Looked up after each Play, because every level has its own graph and the one before must not
    // be used any more.
    const auto& graph = *engine::Scene::FindComponent<OneLineDrawManager>()->level;
    // The end of the first wick is where BurnEveryWick does not begin. A click there must leave
    // nothing behind that would spoil the right line, or three lamps could not be reached.
    const Vector3 wrong = OnScreen(graph.PlaceOf(graph.edgeList[0]->end));
    player.Click(wrong.x, wrong.y);
    Frames(3);
    BurnEveryWick();
    EXPECT_EQ(End("OneLine", level), 3) << "level " << level;
  }
}

TEST_F(Fair, AHandShowsHowToDrawUntilSomebodyDoes) {
  Enter("OneLine");
  // Asks the scripts each time, so the same closure can be used before, during and after the
  // touch, and for the second table as well.
  const auto isShown = [] { return Ask<bool>("Fair.table.how.active"); };
  EXPECT_TRUE(isShown());
  const Vector3 lamp = OnScreen(engine::Scene::FindComponent<OneLineDrawManager>()->level->PlaceOf(0));
  player.Press(lamp.x, lamp.y);
  Frames(3);
  EXPECT_FALSE(isShown()) << "it would draw where the player does";
  player.Release(lamp.x, lamp.y);
  Frames(3);
  EXPECT_TRUE(isShown()) << "a touch alone draws nothing";
  BurnEveryWick();
  End("OneLine", 1);
  // The same level in a new table: since somebody has drawn by now, the hand has to stay away from
  // the start.
  Play("OneLine", 1);
  EXPECT_FALSE(isShown());
}

TEST_F(Fair, NoWickLeadsOnFromTheTopOfTheMast) {
  Enter("OneLine", 2);
  // Puts a recorder in the place of the message, so the test learns that something was said
  // without depending on its words or on how long it is shown.
  Run("Util.Tell = function() IsTold = true end");
  const engine::Spline& sail = *engine::Scene::FindComponent<OneLineDrawManager>()->level->edgeList[1]->curve;
  Way way;
  // Goes from the end of the curve, at 1, back to its beginning at 0, which is against the
  // direction in which the wick burns.
  for (int i = 8; i >= 0; --i) way.push_back(sail.PointAt(static_cast<float>(i) / 8));
  Draw(way);
  EXPECT_TRUE(Ask<bool>("IsTold")) << "the mast burns only upwards";
  // One Undo must be enough to leave no edge on the stack, so the refused way has not been counted
  // as a row of wicks.
  Click("one_line_panel", "lower_left/Undo");
  EXPECT_EQ(Ask<int>("#Fair.table.game.edgeStack"), 0);
}

TEST_F(Fair, OneRopeCatchesAllThieves) {
  // One way for each level, in their order, as x and depth on the ground. Each begins at (-5.6,
  // -0.4) and comes back to (-5.6, -0.9), so the rope runs around the thieves and ends half a unit
  // beside its start. Change a point only with the level in view, as the way also has to avoid the
  // constables.
  const Way ways[] = {OnGround({{-5.6f, -0.4f},
                                {-2.4f, 1.5f},
                                {-1.8f, 3.4f},
                                {1.6f, 4},
                                {2.8f, 2.8f},
                                {1.8f, -0.4f},
                                {-0.5f, 0},
                                {-5.6f, -0.9f}}),
                      OnGround({{-5.6f, -0.4f},
                                {-4, 1.6f},
                                {-3.4f, 3.6f},
                                {-2, 4},
                                {0.4f, 4.9f},
                                {2.6f, 3.6f},
                                {3.8f, 2.4f},
                                {3, 1},
                                {0.8f, -0.5f},
                                {-1.2f, -0.2f},
                                {-5.6f, -0.9f}}),
                      OnGround({{-5.6f, -0.4f},
                                {-4, 1.6f},
                                {-3.2f, 3.4f},
                                {-1, 4.4f},
                                {0.2f, 5.2f},
                                {3.4f, 4.6f},
                                {4.4f, 3},
                                {4.6f, 1.2f},
                                {6.6f, 0},
                                {6.6f, -1.8f},
                                {5.2f, -2},
                                {2.8f, -0.8f},
                                {2.4f, 1.4f},
                                {2, 2.5f},
                                {0.2f, 3},
                                {-1.2f, 1.8f},
                                {-2.6f, 1.2f},
                                {-5.6f, -0.9f}}),
                      OnGround({{-5.6f, -0.4f},
                                {-3.4f, 2},
                                {-2.8f, 3.8f},
                                {0.2f, 5.6f},
                                {4.4f, 4.4f},
                                {5.4f, 3},
                                {5.6f, -0.4f},
                                {2.2f, -2.8f},
                                {0.6f, -2.6f},
                                {0.4f, -0.9f},
                                {1.8f, -0.6f},
                                {3.2f, 0.4f},
                                {2.8f, 2.4f},
                                {0.8f, 3.2f},
                                {-1, 1.6f},
                                {-5.6f, -0.9f}}),
                      OnGround({{-5.6f, -0.4f},
                                {-3.4f, 1.6f},
                                {-3, 2.8f},
                                {-1, 4.6f},
                                {1.6f, 5.2f},
                                {3.2f, 5},
                                {3, 3.6f},
                                {1.4f, 2.8f},
                                {-0.8f, 2.6f},
                                {-1.4f, 1.4f},
                                {-0.6f, 0.4f},
                                {1.8f, 0.2f},
                                {3.6f, 1.2f},
                                {5.4f, 0.8f},
                                {5, -0.8f},
                                {2, -1.8f},
                                {-1, -1.4f},
                                {-5.6f, -0.9f}}),
                      OnGround({{-5.6f, -0.4f},
                                {-1, 0.9f},
                                {0.3f, 1.9f},
                                {-0.5f, 4.4f},
                                {0, 5.5f},
                                {0.7f, 5.2f},
                                {1.1f, 2.4f},
                                {4.4f, 3.1f},
                                {5.6f, 3},
                                {5.2f, 2.1f},
                                {2.2f, 1.1f},
                                {3.3f, -1.6f},
                                {3, -2.8f},
                                {2.2f, -2.6f},
                                {1.4f, 0.2f},
                                {-1, 0.1f},
                                {-5.6f, -0.9f}})};
  const float waits[] = {0, 0, 0, 3, 0, 4.5f};  // seconds, until no constable is in the way
  Enter();
  for (int level = 1; level <= 6; ++level) {
    Play("Rope", level);
    // The wait goes by in short frames, about sixty for three seconds, so that the constables walk
    // as they would in play and do not leap in one long frame.
    for (float wait = waits[level - 1]; wait > 0; wait -= 0.05f) Frames(1, 0.05f);
    // Drawing takes time as well, and the waits are fitted to it: the sixteen points of the fourth
    // way make 15 times 6 steps of 0.02 s, so 1.8 s pass before the last point is reached. Other
    // steps would meet the constables elsewhere.
    Draw(ways[level - 1]);
    Frames(1, 1.0f / 3);  // some devices are busy just then
    Until([] { return Ask<int>("#Fair.table.caughtOnes") > 0; });
    // Exactly one effect is wanted: none would leave the catch unseen, and a second would mean
    // that it was shown twice.
    EXPECT_EQ(Ask<int>("#Fair.table.caughtOnes[1].effectList"), 1) << "one sees and hears who is caught";
    EXPECT_EQ(End("Rope", level), 3) << "level " << level;
  }
}

TEST_F(Fair, ThereIsAWayThroughTheSky) {
  // One way for each level, from the left to the right of the sky, each from the same start at
  // (-8.2, 6.4). The points are fixed by hand to pass what hangs in that level.
  const Way ways[] = {InSky({{-8.2f, 6.4f},
                             {-4.9f, 7.9f},
                             {-3.2f, 9.2f},
                             {-0.9f, 9.7f},
                             {0.8f, 9},
                             {2.6f, 7.9f},
                             {4.6f, 7.3f},  // past the balloon's shoulder
                             {6.9f, 6.2f},
                             {9.5f, 4.7f}}),
                      InSky({{-8.2f, 6.4f},
                             {-5.6f, 3.8f},
                             {-3.6f, 3},
                             {-0.6f, 4.4f},
                             {2.2f, 5.4f},
                             {3.8f, 6},
                             {4.8f, 8.6f},
                             {7.2f, 9.2f},
                             {9.8f, 8.2f}}),
                      InSky({{-8.2f, 6.4f},
                             {-6.6f, 8.4f},
                             {-5.6f, 9.2f},
                             {-3.6f, 9.8f},
                             {-1.2f, 9.6f},
                             {0.4f, 8.6f},
                             {0.5f, 4.4f},
                             {3, 4.8f},
                             {4.5f, 5.4f},
                             {4.55f, 7.8f},
                             {6.4f, 8.8f},
                             {8.4f, 7.6f},
                             {9.8f, 5.4f}})};
  Enter();
  for (int level = 1; level <= 3; ++level) {
    Play("Flight", level);
    // Twenty steps instead of six lay the points closer: the first stretch of level 1 is 3.3 wide
    // and moves on by 0.165 at a time.
    Draw(ways[level - 1], 20);
    // Unlike the rope, the way does nothing when the finger lets go; the flight begins with the
    // button.
    Click("flight_panel", "lower_right/Fly");
    EXPECT_EQ(End("Flight", level), 3) << "level " << level;
  }
}

TEST_F(Fair, MonstersLeaveTheTable) {
  Enter();
  for (int level = 1; level <= 3; ++level) {
    Play("Pinball", level);
    ShootAtMonsters();
    // One lamp is enough here. Each shot is aimed straight at a monster, without reckoning where
    // the ball bounces afterwards, so the points may differ from level to level.
    EXPECT_GE(End("Pinball", level), 1) << "level " << level;
  }
}

TEST_F(Fair, NoBallRollsForLongOnAnEmptyTable) {
  Enter("Pinball");
  const auto& game = *PinballManager::instance;
  Until([&] { return game.state == PinballManager::State::WaitingAim; });
  Draw({{0, -1, 0}, {0, -3, 0}});
  Until([&] { return game.state == PinballManager::State::Running; });
  // Tells the game that every monster has gone, by the same Count it uses itself, while the ball
  // is still rolling.
  Run("for id = 1, Fair.table.count do Fair.table:Count { unitId = id } end");
  for (int frame = 0; frame < 50 && Ask<bool>("Fair.table.isPlaying"); ++frame) {
    // The ball gets new speed in every frame and can never come to rest by itself. If the game
    // waited for that, it would still be playing after the fifty frames.
    Run("Fair.table.game.bulletNow.rigid.velocity = Engine.Vector2(0, 9)");
    Frames(1);
  }
  EXPECT_FALSE(Ask<bool>("Fair.table.isPlaying"));
}

TEST_F(Fair, MonstersBlushUntilTheyLeave) {
  Enter("Pinball");
  const auto& game = *PinballManager::instance;
  Until([&] { return game.state == PinballManager::State::WaitingAim; });
  // Half of the full strength is already low enough to blush, so the colour must show even on
  // monsters that the ball does not touch.
  for (const auto& monster : game.ballEnemyList) monster->hp = monster->hpMax / 2;
  Draw({{0, -1, 0}, {0, -2, 0}});
  Until([&] { return game.state == PinballManager::State::Running; });
  Until([&] {
    // Asked at every look while the ball rolls, not only at the end, since a gap of a single frame
    // would otherwise go unnoticed.
    EXPECT_FALSE(game.ballEnemyList.empty()) << "the table is empty for a moment";
    return game.state == PinballManager::State::WaitingAim;
  });
  Frames(2);
  for (const auto& monster : game.ballEnemyList) {
    // Compares the material itself and not its colour: each monster has to wear its own matHalfHP
    // when the table waits for the next shot.
    EXPECT_EQ(monster->mr->sharedMaterial(), monster->matHalfHP.get()) << monster->unitId;
  }
}

TEST_F(Fair, ChestnutsFallIntoBaskets) {
  Enter();
  for (int level = 1; level <= 3; ++level) {
    Play("Pachinko", level);
    PullTheSpring();
    // The springs are pulled without any aim, so only the first lamp can be asked for.
    EXPECT_GE(End("Pachinko", level), 1) << "level " << level;
  }
}

TEST_F(Fair, NobodyThrowsChestnutsThatStillFall) {
  Enter("Pachinko");
  // Gives the scripts a function that returns the greatest height among the active nuts of the
  // tube, or 0 if there is none.
  Run("function Highest() local y = 0 for _, nut in ipairs(Fair.table.tube.activitedBallList) do "
      "y = math.max(y, nut.transform.localPosition.y) end return y end");
  Click("pachinko_panel", "pulls/Pull1");  // which waits for them
  Until([&] { return Ask<int>("Fair.table.flying") > 0; });
  // At the moment the first nut flies, none in the tube may be as high as 6: the pull was clicked
  // early, but it has held back until they were down.
  EXPECT_LT(Ask<float>("Highest()"), 6);
}

TEST_F(Fair, TheParadeArrives) {
  Enter();
  for (int level = 1; level <= 3; ++level) {
    Play("Crowd", level);
    LeadThem();
    EXPECT_GE(End("Crowd", level), 1) << "level " << level;
  }
}

TEST_F(Fair, TheParadeWaitsForAKeyAndFollowsIt) {
  Enter("Crowd");
  const auto& game = CountMasterNew::BattleCore::GetInstance();
  // A hundred frames without any input; a parade that started by itself would have gone farther
  // than 4 by then.
  Frames(100);
  const float before = game.GetHeroList().at(0)->position.z;
  EXPECT_LT(game.GetMoveDistance(), 4) << "nobody has read anything yet";
  // The key does two things at once: it sets the waiting parade going and leads it sideways, here
  // by about 2 in eight frames.
  player.Key(SDLK_LEFT, true);
  Frames(8);
  player.Key(SDLK_LEFT, false);
  EXPECT_NEAR(game.GetHeroList().at(0)->position.z - before, 2, 0.3f) << "the middle of the left door";
  // At a distance of 11 the first pair of doors lies behind them, so the strength read next
  // already includes what the left door did.
  Until([&] { return game.GetMoveDistance() > 11; });
  EXPECT_EQ(game.GetHeroListHp(), 15);
}

TEST_F(Fair, TheParadeFollowsAFingerAsFarHoweverUnevenFramesAre) {
  Enter("Crowd");
  Frames(20);
  // Reads the list anew at each call, as a new run brings new runners. It throws if the list is
  // empty, so it is meant for a parade that is there.
  const auto side = [] { return CountMasterNew::BattleCore::GetInstance().GetHeroList().at(0)->position.z; };
  const float before = side();
  player.Press(640, 200);
  Frames(1);
  for (int i = 1; i <= 14; ++i) {
    player.Move(640 - 10 * static_cast<float>(i), 200);
    // Frames of 10 and 24 ms take turns while the finger moves ten pixels in each. Were the way
    // multiplied by the time of a frame, the sum would come out differently.
    Frames(1, i % 2 == 0 ? 0.024f : 0.01f);
  }
  Frames(2);
  // Fourteen moves of 10 pixels are 140; at 8 units for 640 pixels that makes 1.75 to the side.
  EXPECT_NEAR(side() - before, 140 * 8 / 640.0f, 0.01f);
  const float aside = side();
  // A second finger lands far from the first, which then lets go. Taking the distance between them
  // for a movement would throw the parade several units aside.
  player.Finger(SDL_FINGERDOWN, 1, 900, 200);
  Frames(2);
  player.Release(500, 200);
  Frames(3);
  EXPECT_EQ(side(), aside) << "the other thumb goes on from there";
  // This finger is still down and moves just before a new run begins; the new leader must stand
  // where the first one stood, untouched by that movement.
  player.Finger(SDL_FINGERMOTION, 1, 300, 200);
  Play("Crowd", 1);
  EXPECT_EQ(side(), before) << "the finger has led nobody yet";
}

TEST_F(Fair, NobodyRunsThroughThePostBetweenTwoDoors) {
  Enter("Crowd");
  const auto& game = CountMasterNew::BattleCore::GetInstance();
  game.GetHeroList().at(0)->SetScale(0.8f);  // as slender as those who may lead when Brannor has fallen
  const int before = game.GetHeroListHp();
  // The click is in the middle and goes nowhere, so the leader runs straight at the post between
  // the doors, the place where a slender one could slip through both.
  LetThemRun();
  Until([&] { return game.GetMoveDistance() > 11; });
  EXPECT_NE(game.GetHeroListHp(), before) << "one of the doors counts, also for those who stay in the middle";
}

TEST_F(Fair, DoorsOfTheParadeSayWhatTheyDo) {
  Enter();
  Play("Crowd", 1);
  // Started directly over level 1, without going back to the fair, so doors that the first run
  // failed to clear would be counted too.
  Play("Crowd", 3);
  // Keeps equal signs apart, so a door that stands there twice does not pass for one.
  std::multiset<std::string> signs;
  for (const auto& root : engine::Scene::roots()) {
    if (!root->GetBelow<CountMasterNew::CMTrapOrDoor>(false)) continue;
    const engine::Transform* const words = root->transform().Find("whole/words");
    // A root with a door component but no words is taken for a trap, which is how both kinds fit
    // into one list.
    signs.insert(words ? words->object().Get<engine::UI::TextMesh>()->text() : "a trap");
  }
  EXPECT_EQ(signs, (std::multiset<std::string>{"a trap", "+12", "x2", "÷2"}))
      << "or something of the first run is left";
}

TEST_F(Fair, DoorsOfTheParadeSinkWithoutJumps) {
  Enter("Crowd");
  LetThemRun();
  float last = 1, most = 0;
  // Serves as the condition of the wait and measures on the way: it keeps the greatest loss of
  // height between two looks and ends when the door is almost flat. For heights of 1, 0.8 and 0.55
  // most would be 0.25, which still passes.
  const auto sink = [&] {
    const float height = Ask<float>("Fair.table.doors[1].transform.localScale.y");
    most = std::max(most, last - height);
    last = height;
    return height < 0.1f;
  };
  Until(sink, 0.03f);
  EXPECT_LT(most, 0.3f);
}

TEST_F(Fair, TrapsOfTheParadeShowThatTheyHurt) {
  Enter();
  // Puts organ 9 in the place of the first one on the road. It has to happen before Play, so that
  // the run is built from the changed tables.
  Run("require 'GameConfig/Data/ConfOrgan' ConfRoom[1].checkpoint_list[1].organ_id1 = 9 ConfOrgan[9].distancez = 900");
  Play("Crowd", 1);
  LetThemRun();
  // There is no expectation after this: the wait for an effect whose name begins with thorns is
  // itself the check. Entries of the list may be empty and are passed over.
  Until([] {
    const auto effects = Common::ParticleManager::GetInstance().GetParticleList(Common::EParticleType::Other);
    return std::ranges::any_of(effects,
                               [](const auto& each) { return each && each->effectName().starts_with("thorns"); });
  });
}

/// From its card to the result, again from there, and back to the road.
TEST_F(Fair, GamesBeginAnewWithOneClick) {
  Enter();
  // Cards are named from 0. The first click chooses another game than the later one, so the name
  // asked for below shows which of the two has counted.
  Click("fair_panel", "window/list/cards/2/Card");
  Click("fair_panel", "words/Play");
  Click("fair_panel", "window/list/cards/1/Card");  // too late to choose another one
  Until([&] { return IsThere(PanelOf("OneLine")); });
  EXPECT_EQ(Ask<std::string>("Fair.game .. Fair.level"), "OneLine1");
  for (const std::string game : {"OneLine", "Crowd"}) {
    Play(game, 1);
    // Two rounds, since a game that was itself begun by Again must be able to begin that way once
    // more.
    for (int round = 0; round < 2; ++round) {
      game == "Crowd" ? LeadThem() : BurnEveryWick();
      Until(IsOver);
      ClickResult("Again");
      EXPECT_EQ(IsOpen("loading_animation_panel"), game == "Crowd") << "it covers the road while nobody is there";
      // The result must have gone and the game be there; either alone could still be true of the
      // round before.
      Until([&] { return !IsOver() && IsThere(PanelOf(game)); });
      Frames(20);
      // Being visible is not enough: the scripts must hold a fresh table that has not ended yet.
      EXPECT_TRUE(Ask<bool>("Fair.table ~= nil and not Fair.table.isOver")) << game;
    }
  }
  ExpectNoErrors();
}

/// Another message than that of the fair may lead away from it.
TEST_F(Fair, TheParadeEndsWithItsMap) {
  using OfflineBattle::OfflineBattleLogic;
  Enter("Crowd");
  Frames(100);
  // Leads to the other fight without a word to the fair, so the parade can only notice it by the
  // change of the map.
  Run("IdleBattle.Start()");
  Until([] { return OfflineBattleLogic::GetInstance().sceneStatus() == OfflineBattleLogic::SceneStatus::BATTLE; });
  EXPECT_TRUE(CountMasterNew::BattleCore::GetInstance().GetHeroList().empty()) << "they are those of the road";
}

TEST_F(Fair, TheParadeBeginsAnewForThoseWhoCannotLeave) {
  Enter("Crowd");
  // Scene 30 is that of the fair. With a resource that does not exist the way back fails, and the
  // player must get a parade with runners again instead of an empty road.
  Run("ConfScene[30].resource_name = 'nowhere' Fair.Open()");
  Until([] { return IsThere("crowd_panel") && !CountMasterNew::BattleCore::GetInstance().GetHeroList().empty(); });
}

/// Some click twice on everything, begin anew, and leave while the game still celebrates.
TEST_F(Fair, WhoeverIsImpatientLosesNothingAndWinsNothing) {
  Enter();
  Play("OneLine", 1);
  // The second click follows at once and must not ask again, hence a single question in the table.
  for (int i = 0; i < 2; ++i) Click("one_line_panel", "lower_right/Show");
  EXPECT_EQ(Ask<int>("Fair.table.asked"), 1);
  Click("one_line_panel", "upper_right/Again");
  BurnEveryWick();
  // Goes back right after the last wick, without waiting for the result as End would do. The three
  // lamps must be recorded all the same.
  Click("one_line_panel", "upper_left/Back");
  Until([] { return IsThere("fair_panel"); });
  EXPECT_EQ(Ask<int>("Fair.Best('OneLine', 1).lamps"), 3);

  Play("OneLine", 1);
  // Ends the game as lost by hand, so that the result opens at a moment the test has chosen.
  Run("Fair.Finish { won = false, points = 0 }");
  Frames(10);
  Click("fair_result_panel", "window/Onward");
  EXPECT_TRUE(IsOver()) << "the finger still plays";
  Frames(10);
  // The place is kept because the button has gone after the first click. The second one falls on
  // the game behind it and must not begin a line there, so vertexFrom stays -1.
  const Vector3 again = PlaceOf("fair_result_panel", "window/Onward");
  for (int i = 0; i < 2; ++i) player.Click(again.x, again.y - 40), Frames(3);
  EXPECT_FALSE(IsOver());
  EXPECT_EQ(engine::Scene::FindComponent<OneLineDrawManager>()->vertexFrom, -1) << "the line begins at the lamp below";

  Play("Flight", 1);
  // A way that stops early, so the flyer comes down and a second try is needed.
  Draw(InSky({{-8.2f, 6.4f}, {-5.2f, 7.8f}}), 20);
  Click("flight_panel", "lower_right/Fly");
  Until([] { return !Ask<bool>("Fair.table.isFlying"); });
  Click("flight_panel", "lower_right/Fly");  // he still comes down
  Until([] { return !Ask<bool>("Fair.table.isOver"); });
  // The extra click during the fall has cost nothing: it is the second try, not the third.
  EXPECT_EQ(Ask<std::string>("Fair.table.tries.text"), "2");
  const Vector3 sky = OnScreen({-5.2f, 7.8f, 0});
  player.Press(sky.x, sky.y);
  Frames(1);
  // Press and release lie 200 pixels apart with no move between them, as happens when a frame
  // takes long. Both places have to become points of the way.
  player.Release(sky.x + 200, sky.y);
  Frames(1);
  EXPECT_EQ(Ask<int>("#Fair.table.way"), 2) << "the finger has come there and gone since the last frame";
  // Leaves one flight, so the same short way now leads to the result instead of to another try.
  Run("Fair.table.flights = 1");
  Draw(InSky({{-8.2f, 6.4f}, {-5.2f, 7.8f}}), 20);
  Click("flight_panel", "lower_right/Fly");
  Until([] { return IsOver(); });
  Frames(10);
  EXPECT_EQ(WordsOf("fair_result_panel", "watcher/bubble/words"), "I saw nothing.") << "the string was long enough";
  Run("Fair.Again()");

  Play("Bridge", 1);
  for (const char* const says : {"Stop", "Let it roll"}) {
    // Two clicks in a row count as one. After the first pair the button offers to stop and after
    // the second to roll again; if each click counted, the second would undo the first and the
    // words would be the other way round.
    for (int i = 0; i < 2; ++i) Click("bridge_panel", "lower_right/Run");
    Frames(10);
    EXPECT_EQ(Ask<std::string>("Fair.table.run.text"), says);
    EXPECT_EQ(Ask<int>("Fair.table.trains_"), 2);
  }

  Play("Rope", 1);
  player.Press(300, 300);
  for (float x = 300; x < 900; x += 50) player.Move(x, 300), Frames(1);
  // The input is taken away in the middle of a rope. The release that comes later must not finish
  // it, so all three ropes are still there.
  player.Leave();
  Frames(3);
  player.Release(900, 300);
  Frames(3);
  EXPECT_EQ(Ask<int>("Fair.table.ropes"), 3) << "somebody has called";
  // Lets the thieves get away and checks each of them, though not the other traps: they have to
  // face the way they run.
  Run(R"(
    local game = Fair.table
    game:Fail("They run")
    for _, trap in ipairs(game.place.traps) do
      assert(not game:IsThief(trap) or trap.transform.forward.z > 0, "backwards")
    end)");

  Play("Pinball", 1);
  // The pull goes 1.5 straight down from where the ball lies. Both places are kept as points of
  // the screen and used again for the second pull below.
  const Vector3 ball = PinballManager::instance->bulletOrigin->position();
  const Vector3 from = OnScreen(ball), to = OnScreen(ball - Vector3{0, 1.5f, 0});
  player.Press(from.x, from.y);
  Frames(1);
  player.Move(to.x, to.y);
  Frames(2);
  EXPECT_EQ(PinballManager::instance->state, PinballManager::State::Aiming);
  player.Leave();
  Frames(3);
  player.Release(to.x, to.y);
  Frames(3);
  // The late release must not shoot. The game goes back to waiting, as if nobody had pulled.
  EXPECT_EQ(PinballManager::instance->state, PinballManager::State::WaitingAim) << "somebody has called";
  // The hint moves bulletIndex to 3 and beginning anew takes it back to 0, so a new game does not
  // pay for the help in the last one.
  Click("pinball_panel", "upper_right/Hint");
  EXPECT_EQ(PinballManager::instance->bulletIndex, 3);
  Click("pinball_panel", "upper_right/Again");
  EXPECT_EQ(PinballManager::instance->bulletIndex, 0);
  Frames(20);
  player.Press(from.x, from.y);
  Frames(1);
  player.Move(to.x, to.y);
  Frames(2);
  // Begins anew while the finger still pulls; the first piece of the aiming line has to be hidden
  // without a release.
  Run("Fair.Again()");
  Frames(2);
  EXPECT_FALSE(PinballManager::instance->aimLineList[0]->object().active()) << "it still aims";
  ExpectNoErrors();
}

/// Whoever opens a game may go back at once, and while it loads.
TEST_F(Fair, GamesCanBeLeftAtAnyMoment) {
  Enter();
  for (const std::string game :
       {"Crowd", "Pinball", "OneLine", "Pachinko", "Rope", "Flight", "Fruit", "Survival", "Repair", "Bridge", "Car"}) {
    // The numbers of frames spread over the way into a game: 0 leaves before a single frame, the
    // small ones while things are still changing, and 60 after some time.
    for (const int frames : {0, 1, 2, 3, 5, 9, 20, 60}) {
      SCOPED_TRACE(game + " after " + std::to_string(frames));
      Run("Fair.Play('" + game + "', 2)");
      Frames(frames);
      // Only the longest stay reaches this. The button is held while the player leaves and let go
      // at the fair, so the game goes away in the middle of a gesture.
      if (frames > 20) player.Press(640, 300), Frames(2), player.Move(700, 200), Frames(1);
      Run("Fair.Open()");
      // The panel alone would not do, as after few frames it may still be the one from before; the
      // number of the scene shows that the map is the right one too.
      Until([] { return IsThere("fair_panel") && Common::MapManager::GetInstance().sceneId() == 30; });
      if (frames > 20) player.Release(700, 200);
      Frames(3);
      // Looked at three frames later, because a panel that was still loading could open after the
      // player is back.
      EXPECT_FALSE(IsOpen(PanelOf(game).c_str()));
      ExpectNoErrors();
    }
  }
}

TEST_F(Fair, NobodyPressesWhatTheDarkHidesOnTheWayToAGame) {
  Enter();
  Run("Fair.Play('Fruit', 1)");
  Until([] { return Ask<bool>("MapManager.GetInstance().isLoading"); });
  Frames(3);
  // The old panel is still there under the dark. Neither its button nor Escape may act now, so the
  // game must open and no question may lie over it.
  Click("fair_panel", "window/Leave");
  player.Key(SDLK_ESCAPE, true);
  Frames(1);
  player.Key(SDLK_ESCAPE, false);
  // Waits for either place, so that a wrong turn to the menu is found by the expectation below and
  // not by a wait that cannot end well.
  Until([] { return IsThere("fruit_panel") || IsThere("menu_panel"); });
  Frames(20);
  EXPECT_TRUE(IsOpen("fruit_panel"));
  EXPECT_FALSE(IsOpen("tip_prompt_panel"));
}

TEST_F(Fair, EveryGameIsSeenInEveryVisit) {
  using engine::Camera;
  Enter();
  // The second visit shows whether anything of the first, such as a camera switched off, has
  // stayed behind.
  for (int visit = 1; visit <= 2; ++visit) {
    for (const std::string game : {"Crowd", "Pinball", "OneLine", "Pachinko", "Rope", "Flight", "Fruit", "Survival",
                                   "Repair", "Bridge", "Car"}) {
      Play(game, 1);
      // A camera counts only if it is active, draws to no target of its own and is not the one of
      // the panels. Without such a one the player would see the buttons and nothing behind them.
      EXPECT_TRUE(std::ranges::any_of(Camera::all(),
                                      [](const auto& eye) {
                                        return eye && eye->activeAndEnabled() && !eye->target &&
                                               eye.get() != engine::UI::TouchCamera::camera();
                                      }))
          << game << " in visit " << visit;
      Run("Fair.Open()");
      Until([] { return IsThere("fair_panel"); });
    }
  }
}

/// Panels stay a little longer than their games, and some open when the player has already left.
TEST_F(Fair, NobodyPlaysWhatHasGone) {
  Enter();
  for (const std::string game :
       {"Crowd", "Pinball", "OneLine", "Pachinko", "Rope", "Flight", "Fruit", "Survival", "Repair", "Bridge", "Car"}) {
    SCOPED_TRACE(game);
    Play(game, 1);
    // Keeps the old table under a global name before leaving, so that its methods can still be
    // called when the fair no longer knows it.
    Run("Gone = Fair.table Fair.Open()");
    const auto slow = std::make_shared<Common::MapAsyncOperation>();
    // An operation that is not done holds the change of maps open, so that the twelve frames below
    // surely fall between the game and the fair.
    Common::MapManager::GetInstance().RegisterPostAsyOperation(slow);
    for (int frame = 0; frame < 12; ++frame) {
      // Does what a panel that stays too long would do: shows itself, updates, and passes on each
      // click. Games have different buttons, so only handlers that the table has are called.
      Run("Gone:OnShow() Gone:Update() "
          "for button in ('Again Hint Undo Show Fly Run Shake Lamplight Pull1'):gmatch '%S+' do "
          "  if Gone['OnClick' .. button] then Gone['OnClick' .. button](Gone) end "
          "end");
      Frames(1);
    }
    // Must come before the wait, since IsThere asks that no map is loading any more.
    slow->isDone = true;
    Until([] { return IsThere("fair_panel"); });
    ExpectNoErrors();
  }
}

/// The network may fail between a scene and what belongs to it.
TEST_F(Fair, WhoeverFindsNoLevelIsBackAtTheFair) {
  Enter();
  for (const auto& [game, scene] :
       {std::pair{"Rope", "rope"}, {"Flight", "flight"}, {"Repair", "repair"}, {"Bridge", "bridge"}, {"Car", "car"}}) {
    SCOPED_TRACE(game);
    Play(game, 1);
    engine::Transform& levels = engine::Scene::Find(scene + std::string("/game/levels"))->transform();
    // The real level gets another name and an empty object takes its own, so the scripts find
    // level2 but nothing of what they need in it. The renaming comes first, or the search could
    // still meet the real one.
    levels.Find("level2")->object().name = "somewhere else";
    engine::Scene::Create("level2").transform().SetParent(&levels);
    Run("Fair.Play('" + std::string(game) + "', 2)");
    Until([] { return IsThere("fair_panel"); });
    ExpectNoErrors();
  }
}

/// A script may leave when it hears of the road, a door, a fight or the end, the first time or later.
TEST_F(Fair, TheParadeMayBeLeftInAnyOfItsEvents) {
  Enter();
  for (const int event : {535, 536, 537, 540, 541, 542, 543}) {
    for (const int earlier : {0, 1, 4}) {
      SCOPED_TRACE("event " + std::to_string(event) + " after " + std::to_string(earlier));
      Play("Crowd", 1);
      // Counts down at each event and leaves when left reaches -1: with 1 at the start, the first
      // event makes it 0 and the second opens the fair. Later events go below -1 and do not open
      // it again.
      Run("local left = " + std::to_string(earlier) +
          " Game.Common.Events.ClientEventManager.GetInstance():RegisterEvent(" + std::to_string(event) +
          ", function() left = left - 1 if left == -1 then Fair.Open() end end)");
      LetThemRun();
      // Not every event comes five times in one run, so the parade may also simply end; then the
      // next line leaves.
      Until([] { return IsThere("fair_panel") || IsOver(); });
      Run("Fair.Open()");
      Until([] { return IsThere("fair_panel") && !IsOver(); });
      ExpectNoErrors();
    }
  }
}

TEST_F(Fair, TheParadeMayBeginAnewInAnyOfItsEvents) {
  Enter();
  // Ends counts the ends of parades, and the restart sets it to 0, so it tells only of what comes
  // after. IsAgain keeps the handler from starting anew for ever, as the new run sends the same
  // event.
  Run(R"(
    local events = Game.Common.Events.ClientEventManager.GetInstance()
    events:RegisterEvent(543, function() Ends = Ends + 1 end)
    function AgainAt(event)
      IsAgain = false
      events:RegisterEvent(event, function()
        if IsAgain then return end
        IsAgain, Ends = true, 0
        Fair.Play('Crowd', 1)
      end)
    end)");
  for (const int event : {535, 536, 540, 541, 542, 543}) {
    SCOPED_TRACE("event " + std::to_string(event));
    Play("Crowd", 1);
    Run("AgainAt(" + std::to_string(event) + ")");
    LeadThem();
    EXPECT_GE(End("Crowd", 1), 1);
    // The restart must have happened, and then exactly one end: a second would mean that the run
    // given up had ended as well.
    EXPECT_TRUE(Ask<bool>("IsAgain and Ends == 1"));
  }
}

/// Monsters wait behind the second checkpoint of each pair, or nobody does.
TEST_F(Fair, TheParadeTellsOfEachStopAndOfOneEnd) {
  Enter();
  // Writes each event down as one word with its parameter; 542 is written without one.
  Run(R"(
    for event = 541, 543 do
      Game.Common.Events.ClientEventManager.GetInstance():RegisterEvent(event, function(what)
        Told = Told .. event .. (event == 542 and '' or tostring(what:GetParam(0))) .. ' '
      end)
    end)");
  // The changes stay in the table, so each row builds on those above it. Row two empties the
  // second stop while the fourth is still empty: 541 says false twice. 542 follows a stop with
  // monsters and also the last stop, so in row one it comes twice and in row two once.
  for (const auto& [change, told] : {std::pair{"list[4].monsterformation_id = 0", "541true 542 541false 542 543true "},
                                     {"list[2].monsterformation_id = 0", "541false 541false 542 543true "},
                                     {"list[4].monsterformation_id = 1", "541false 541true 542 543true "},
                                     {"list[4] = nil", "541false 542 543true "},
                                     {"list[2].monsterformation_id = 1", "541true 542 543true "}}) {
    SCOPED_TRACE(change);
    // Told is emptied for each row, before Play, so that no event of the new run is lost or mixed
    // with the last one.
    Run("local list = ConfRoom[1].checkpoint_list Told = '' " + std::string(change));
    Play("Crowd", 1);
    LeadThem();
    End("Crowd", 1);
    EXPECT_EQ(Ask<std::string>("Told"), told);
  }
}

/// Scripts let them run at any time in a frame.
TEST_F(Fair, TheParadeTellsOfACheckpointAtItsStart) {
  Enter();
  // Moves the first organ far away and replaces Begin of the panel, so that the parade is prepared
  // but no doors of its own making stand in the way of the test.
  Run(R"(
    require("GameConfig/Data/ConfOrgan")
    ConfOrgan[1].distancex = 10000
    require("GameLogic/Panel/CrowdPanel").Begin = function(panel)
      panel.isOver, panel.doors = false, {}
      panel.game:InitAfterPanelShow()
    end
    Reached = {}
    Game.Common.Events.ClientEventManager.GetInstance():RegisterEvent(540, function(what)
      Reached[#Reached + 1] = what:GetParam(0)
    end))");
  Play("Crowd", 1);
  // Starts them from a script, between two frames, instead of with a click.
  Run("Game.Common.Events.ClientEventManager.GetInstance():PushEvent(534)");
  Until([] { return Ask<int>("#Reached") > 0; });
  // The first checkpoint told of must be number 1; beginning at an odd moment must not skip it.
  EXPECT_EQ(Ask<int>("Reached[1]"), 1);
}

/// Something on the road was too much for all of them.
TEST_F(Fair, TheParadeIsOverWhenNobodyIsLeftOnTheWay) {
  Enter();
  Run(R"(
    Told = ''
    Game.Common.Events.ClientEventManager.GetInstance():RegisterEvent(543, function(what)
      Told = Told .. tostring(what:GetParam(0)) .. ' '
    end))");
  Play("Crowd", 1);
  LetThemRun();
  // Far more harm than any of them can bear, dealt at once, so nobody is left before the first
  // stop.
  LocalService::CEntityManager::GetInstance().DealPassTrap(0, 1000000, 0);
  EXPECT_EQ(End("Crowd", 1), 0);
  // One word means one end: the loss is told once, even though all of them fall together.
  EXPECT_EQ(Ask<std::string>("Told"), "false ");
  Play("Crowd", 1);
  Frames(3);
  // Ends the run by hand after only three frames; the words for courage must say 0 and not what
  // was there from the run before.
  Run("Fair.table:End(false)");  // before they are counted again
  EXPECT_EQ(Ask<std::string>("Fair.table.courage.text"), "0");
}

TEST_F(Fair, TheParadeIsInNoHurryWhateverItsHearersAsk) {
  Enter();
  // Every hearer calls back into the core while it is telling something, preparing the parade and
  // updating it once more. Neither may repeat an event or bring the next one early.
  Run(R"(
    local events, core = Game.Common.Events.ClientEventManager.GetInstance(), Game.Logic.CountMasterNew.BattleCore
    Told = ''
    for event = 535, 543 do
      events:RegisterEvent(event, function()
        if event > 540 then Told = Told .. event .. ' ' end
        core.GetInstance():InitAfterPanelShow()
        core.GetInstance():OnUpdate()
      end)
    end)");
  Play("Crowd", 1);
  LeadThem();
  EXPECT_GE(End("Crowd", 1), 1);
  // Two stops, each with its 541 and 542, and one end, in the order of a run that nobody disturbs.
  EXPECT_EQ(Ask<std::string>("Told"), "541 542 541 542 543 ");
  ExpectNoErrors();
}

/// Two arrive at once, and the camera as well.
TEST_F(Fair, TheShowInTheMillMayEndWhenTheFirstArrives) {
  Enter("Pinball");
  // Both actors are sent off together and the camera as well, so several arrivals are due at about
  // the same time. The hearer of the first destroys the stage at once.
  Run(R"(
    local stage, events = Game.Logic.PinballFightControl.instance, Game.Common.Events.ClientEventManager.GetInstance()
    for i = 1, 2 do stage:CreateActor(i, 1, 2, 201, 1, 1, -1, 90, "stand", "run", 1):MoveToPos(0, 1) end
    stage.cameraMoveSpeed = 1
    stage:MoveCamera(1)
    Arrived = {}
    events:RegisterEvent(1705, function() Arrived[#Arrived + 1] = 1705 stage.object:DestroyNow() end)
    events:RegisterEvent(1706, function() Arrived[#Arrived + 1] = 1706 end))");
  Until([] { return Ask<int>("#Arrived") > 0; });
  // More frames after the first arrival, so that a late second one would still be written down and
  // spoil the list.
  Frames(20);
  EXPECT_EQ(Ask<std::string>("table.concat(Arrived, ' ')"), "1705");
  ExpectNoErrors();
}

/// Those that do not wait for the player. Some of each; with FUZZ_SECONDS as many as fit, FUZZ_SEED begins with
/// another.
TEST_F(Fair, GamesEndHoweverTheyArePlayed) {
  using engine::Random;
  const char* const wanted = std::getenv("FUZZ_SECONDS");
  const char* const first = std::getenv("FUZZ_SEED");
  // Without FUZZ_SECONDS this is the present moment and is not used; the count of fifteen decides
  // then.
  const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(wanted ? std::atof(wanted) : 0);
  const std::pair<const char*, const char*> games[] = {// with what begins each try
                                                       {"Crowd", ""},
                                                       {"Pinball", ""},
                                                       {"Pachinko", "pulls/Pull1"},
                                                       {"Rope", ""},
                                                       {"Flight", "lower_right/Fly"}};
  Enter();
  // The seed also chooses the game, as its remainder by five: 7 gives 2, so Pachinko. Fifteen
  // plays in a row therefore take each game three times.
  std::uint64_t seed = first ? std::strtoull(first, nullptr, 10) : 0;
  // Stops at the first failure, whose trace names the seed to begin with. The time is looked at
  // only between plays, so the last one may run over it.
  for (int played = 0; !HasFailure() && (wanted ? std::chrono::steady_clock::now() < end : played < 15); ++played) {
    const auto& [game, button] = games[seed % std::size(games)];
    SCOPED_TRACE(game + std::string(", FUZZ_SEED=") + std::to_string(seed));
    // Seeds before every play and not once for all, so that a single seed repeats its play alone,
    // without those before it.
    Random::Seed(seed++);
    Play(game, Random::Range(1, 4));
    // The limit turns a game that never ends into a failure below instead of a test that hangs.
    for (int gesture = 0; gesture < 1000 && !IsOver(); ++gesture) {
      Vector3 at{Random::Range(130.0f, 1100.0f), Random::Range(20.0f, 590.0f), 0};
      player.Press(at.x, at.y);
      for (int i = Random::Range(0, 12); i > 0; --i) {
        Frames(1);
        at = at + Vector3{Random::Range(-150.0f, 150.0f), Random::Range(-150.0f, 150.0f), 0};
        player.Move(at.x, at.y);
      }
      player.Release(at.x, at.y);
      Frames(Random::Range(1, 20));
      // Some games wait for a button before anything moves. It is pressed after each gesture
      // unless the result is already open; an empty name means that there is none.
      if (*button && !IsOver()) Click(PanelOf(game).c_str(), button);
    }
    ASSERT_TRUE(IsOver()) << "it runs for ever";
    Run("Fair.Open()");
    Until([] { return IsThere("fair_panel") && !IsOver(); });
    ExpectNoErrors();
  }
}

TEST_F(Fair, TabletsShowGamesFromSideToSide) {
  Enter();
  Screen::SetResolution(1024, 768, false);
  // Each game gives two points near its sides, 18 apart. On this narrower screen both have to fall
  // between 0 and 1024, or part of the game would be cut off.
  for (const auto& [game, left, right] : {std::tuple{"Flight", Vector3{-9, 6, 0}, Vector3{9, 6, 0}},
                                          {"Bridge", {-9, 2, 0}, {9, 2, 0}},
                                          {"Pinball", {-9, 0, 0}, {9, 0, 0}}}) {
    Play(game, 1);
    EXPECT_GT(OnScreen(left).x, 0) << game;
    EXPECT_LT(OnScreen(right).x, 1024) << game;
  }
}

TEST_F(Fair, WhoHasWonMayLeaveBeforeTheResult) {
  Enter();
  // Each script brings its game to victory by its own last step. Pachinko needs the most: the last
  // nut is set flying with enough points already, dropped, and then found to be gone in an update.
  for (const auto& [game, win] : {std::pair{"Bridge", "Fair.table.isRolling = true Fair.table:Arrive()"},
                                  {"Car", "Fair.table:Arrive()"},
                                  {"Fruit", "Fair.table:Reach(5)"},
                                  {"Pachinko",
                                   "local game = Fair.table "
                                   "game.flying, game.strength, game.left, game.points = 1, 400, 0, 500 "
                                   "game:Drop() game.falling = {} game:Update()"},
                                  {"Pinball", "for id = 1, Fair.table.count do Fair.table:Count { unitId = id } end"},
                                  {"Repair", "Fair.table:End(true)"},
                                  {"Survival", "Fair.table:End(true)"}}) {
    Play(game, 1);
    const int before = Ask<int>("Player.fair.tickets");
    Run(win);
    // No frame passes between winning and leaving, so the result panel has no time to open and
    // hand out the tickets; the game itself must have done it.
    Run("Fair.Open()");
    Until([] { return IsThere("fair_panel"); });
    EXPECT_GT(Ask<int>("Player.fair.tickets"), before) << game;
  }
  ExpectNoErrors();
}

TEST_F(Fair, VictoriesLightLampsOnTheRoadAndLeadOn) {
  Enter("OneLine");
  // From 2 lamps, one for the victory and three for the stars make 6. The same points again bring
  // no new star, so the next two victories add one each, to 7 and 8.
  Run("Player.lamps = 2");
  // For the victory and three new stars, then for a victory alone; and nobody repeats themselves.
  for (const auto& [lamps, says] : {std::pair{6, "I saw all of it."},
                                    {7, "Once more, for those at the back."},
                                    {8, "All lamps are lit. Chest first, then the boss."}}) {
    if (lamps > 6) Run("Fair.Again()");
    Run("Fair.Finish { won = true, points = 650 }");
    Frames(10);
    EXPECT_EQ(Ask<int>("Player.lamps"), lamps);
    EXPECT_EQ(WordsOf("fair_result_panel", "watcher/bubble/words"), says);
  }
  ClickResult("Onward");
  Until([] { return !IsOver(); });
  EXPECT_EQ(Ask<std::string>("Fair.game .. Fair.level .. tostring(Fair.table.isOver)"), "OneLine2false");
  // Stands at the last level, with all those before it already won, so after this victory the game
  // has nothing left to offer and Onward has to lead to the next one.
  Run("Player.fair.levels = {} Fair.level = #ConfFairGame.OneLine.levels "
      "for level = 1, Fair.level - 1 do Player.fair.levels['OneLine' .. level] = { points = 1, lamps = 1 } end");
  Run("Fair.Finish { won = true, points = 650 }");
  ClickResult("Onward");
  Until([] { return IsThere("pachinko_panel"); });
  ExpectNoErrors();
}

TEST_F(Fair, EveryLevelHasALampToChooseItBy) {
  Enter();
  for (int game = 1; game <= Ask<int>("#ConfFairGame.keys"); ++game) {
    const std::string levels = "ConfFairGame[ConfFairGame.keys[" + std::to_string(game) + "]].levels";
    // Lua counts keys from 1 and the cards are named from 0, hence the one taken away.
    Click("fair_panel", "window/list/cards/" + std::to_string(game - 1) + "/Card");
    for (int level = Ask<int>("#" + levels); level > 0; --level) {
      Click("fair_panel", "about/Level" + std::to_string(level));
      // The name is read from the table again, so a level with a missing button or with the text
      // of its neighbour fails here.
      EXPECT_EQ(WordsOf("fair_panel", "about/level"),
                Ask<std::string>(levels + "[" + std::to_string(level) + "].name"));
    }
  }
}

TEST_F(Fair, SaysWhatTheNextStarTakes) {
  Enter();  // stars for 300, 510 and 700
  // The rows share one memory and must stay in order. After 520 the card keeps that best score
  // while 310 still gets its own next star, 510; then 800 is 280 more than 520, and 750 changes
  // nothing any more.
  for (const auto& [points, result, card] : {std::tuple{"90", "Next star: 300 points", "Next star: 300 points"},
                                             {"520", "Next star: 700 points", "Best: 520. Next star: 700 points"},
                                             {"310", "Next star: 510 points", "Best: 520. Next star: 700 points"},
                                             {"800", "280 more than before", "Your best: 800 points"},
                                             {"750", "Your best: 800 points", "Your best: 800 points"}}) {
    SCOPED_TRACE(points);
    Play("Pinball", 1);
    // The comparison with 300 is worked out in Lua, so 90 points are a loss and the other rows are
    // victories.
    Run("Fair.Finish { won = " + std::string(points) + " >= 300, points = " + points + " }");
    Frames(10);
    EXPECT_EQ(WordsOf("fair_result_panel", "window/best"), result);
    ClickResult("Leave");
    Until([] { return IsThere("fair_panel"); });
    Frames(10);
    // The level is chosen again, so that the card shows its score.
    Click("fair_panel", "about/Level1");
    EXPECT_EQ(WordsOf("fair_panel", "about/score"), card);
  }
}

TEST_F(Fair, WhoeverWinsHasWhatTheFirstStarTakes) {
  Enter("Crowd");
  // A victory with fewer points than the first star asks. It is lifted to 10, so whoever wins
  // lights at least one lamp.
  Run("Fair.Finish { won = true, points = 2 }");
  Frames(10);
  EXPECT_EQ(WordsOf("fair_result_panel", "window/points"), "10 points") << "as the card has promised";
  EXPECT_EQ(Ask<int>("Fair.Best('Crowd', 1).lamps"), 1);
}

TEST_F(Fair, HeroesPlayInWhatTheyWear) {
  Enter();
  // Heroes who have not joined yet are met first, since an outfit can only be put on somebody whom
  // Find returns.
  Run(R"(for hero, outfit in pairs { [1001] = 11, [1002] = 12, [1005] = 14 } do
    if not Player.Find(hero) then Player.Meet(hero) end
    Player.Find(hero).outfit = outfit
  end)");
  // The path ends in the name of the outfit, so finding it proves both who plays and what they
  // wear.
  for (const auto& [game, level, look] : {std::tuple{"Flight", 1, "flight/game/flyer/below/tallow/tallow_parade"},
                                          {"Survival", 1, "survival/game/player/tallow/tallow_parade"},
                                          {"Car", 1, "car/game/level/door (copy)/seat/brannor/brannor_toll"},
                                          {"Car", 2, "car/game/level/barrel (copy)/seat/sirelle/sirelle_harvest"}}) {
    Play(game, level);
    EXPECT_TRUE(engine::Scene::Find(look)) << look;
  }
  Play("Crowd", 1);
  // Changed after the start but before they reach the door. LeadThem values a door that brings a
  // hero above the others, so the second runner comes along.
  Run("ConfOrgan[6].addhero_id = 2");
  LeadThem();
  const auto runners = CountMasterNew::BattleCore::GetInstance().GetHeroList();
  // Must stop the test if it fails, as the second runner is read below.
  ASSERT_EQ(runners.size(), 2u);
  EXPECT_EQ(runners[0]->heroOutfitId(), 11);
  EXPECT_EQ(runners[1]->heroOutfitId(), 12);
}

TEST_F(Fair, WhatSomebodySavesForStaysWhoeverJoins) {
  Enter();
  // Leaves some outfits missing and remembers the prize. Then somebody joins whose clothes come
  // earlier in the list, the road goes on, and the game is saved and loaded; prize and price must
  // stay. Only when it has been taken does the first missing outfit become the next prize, and the
  // inn's offer is unchanged throughout.
  Run(R"(
    for _, outfit in ipairs(Outfits.Missing()) do Player.wardrobe[outfit] = outfit < 7 end
    local outfit, price = Fair.Prize()
    local _, _, asked = Outfits.Offer(1005)  -- at the inn
    Player.Meet(1006)  -- whose clothes come first
    Player.mile = Player.mile + 10
    Player.Save()
    Player.Load()
    local now, costs = Fair.Prize()
    assert(Outfits.Missing()[1] < outfit and now == outfit and costs == price, now)
    Player.fair.tickets = price
    Fair.TakePrize()
    assert(Player.wardrobe[outfit] and Fair.Prize() == Outfits.Missing()[1])
    local _, money, asks = Outfits.Offer(1005)
    assert(money == "coin" and asks == asked, asks))");
}

TEST_F(Fair, TicketsBuyWhatHangsThereNext) {
  Enter();
  Run("Player.fair.tickets = 16");
  // The panel was already open when the tickets changed, so it is shown again by hand to take
  // notice of them.
  Run("Game.Common.GameUIManager.GetInstance():GetPanel('fair_panel').object:GetComponent(LuaBehaviour):CallFunction('"
      "OnShow')");
  for (int tap = 0; tap < 2; ++tap) {  // the second time there are too few
    const int before = Ask<int>("#Outfits.Missing()");
    Click("fair_panel", "upper_right/Prize");
    Frames(10);
    EXPECT_EQ(IsOpen("tip_prompt_panel"), tap == 0);
    if (tap == 0) Click("tip_prompt_panel", "Sure");
    // The comparison counts as 1 or 0: the first tap takes one outfit from the missing ones, the
    // second none. One ticket is left of 16, so the prize has cost 15.
    EXPECT_EQ(Ask<int>("#Outfits.Missing()"), before - (tap == 0));
    EXPECT_EQ(WordsOf("fair_panel", "upper_right/tickets"), "1");
  }
  Run("for _, outfit in ipairs(Outfits.Missing()) do Player.wardrobe[outfit] = true end");
  Run("local outfit, price = Fair.Prize() assert(not outfit and price == 5)");  // oil
  ExpectNoErrors();
}

TEST_F(Fair, WildFingersBreakNothing) {
  Enter();
  // A fixed seed, so the same fingers come back in every run and a failure can be repeated.
  engine::Random::Seed(8);
  for (const std::string game :
       {"Crowd", "Pinball", "OneLine", "Pachinko", "Rope", "Flight", "Fruit", "Survival", "Repair", "Bridge", "Car"}) {
    SCOPED_TRACE(game);
    Play(game, 3);
    bool isDown = false;
    for (int i = 0; i < 400; ++i) {
      const float x = engine::Random::Range(130.0f, 1270.0f), y = engine::Random::Range(10.0f, 700.0f);
      // Half of the steps move, whether the button is down or not; the others press and release in
      // turn, which isDown keeps track of, so no press follows a press.
      if (engine::Random::Value() < 0.5f) {
        player.Move(x, y);
      } else if ((isDown = !isDown)) {
        player.Press(x, y);
      } else {
        player.Release(x, y);
      }
      Frames(1);
    }
    // A button left down would go on into the next game, whose first press would then be none.
    if (isDown) player.Release(200, 200);
    Run("Fair.Open()");
    Until([] { return IsThere("fair_panel") && !IsOver(); });
    Frames(10);
    ExpectNoErrors();
  }
}

}  // namespace
}  // namespace Game::Logic
