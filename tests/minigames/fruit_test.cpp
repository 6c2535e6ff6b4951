/*
 * Goes from single parts to whole games: first how contacts reach their handlers, then how long a
 * fruit may touch the red line, then the fruit game as it is played at the fair. The first two
 * build bare objects in a scene. The last enters through the fair's panels, drops fruits with the
 * mouse, and reads or changes Fair.table by short scripts. What the table does takes frames, so
 * the tests wait for a state before they go on.
 */
#include "minigames/fruit/fruit.h"

#include <random>

#include "minigames/collider_handler_2d.h"
#include "minigames/fruit/watermelon_controller.h"
#include "tests/minigames/fairground.h"
#include "tests/support/interpreter.h"

namespace Game::Logic {
namespace {

using ColliderHandler::ColliderHandler2D;
using Watermelon::Fruit;

/// A ball and a floor, or a region in its place.
class Relay : public support::Interpreter {
 protected:
  Relay() {
    ball.Add<engine::Collider2D>().shape = engine::Collider2D::Shape::Circle;
    ball.Add<engine::Body2D>();
    ball.transform().localPosition = {0, 1.2f, 0};
    floor = &engine::Scene::Create("floor").Add<engine::Collider2D>();
    floor->size = {10, 1};
    relay = &floor->object().Add<ColliderHandler2D>();
    // Each handler keeps its own copy of the name, since it is called long after count has
    // returned. What was touched is ignored; only the number of calls matters.
    const auto count = [this](std::string name) { return [this, name](const auto&) { ++heard[name]; }; };
    relay->_OnCollisionEnter = count("enter"), relay->_OnCollisionStay = count("stay");
    relay->_OnCollisionExit = count("exit");
    relay->_OnTriggrEnter = count("trigger enter"), relay->_OnTriggrStay = count("trigger stay");
    relay->_OnTriggrExit = count("trigger exit");
  }

  engine::SceneObject& ball = engine::Scene::Create("ball");
  engine::Ptr<engine::Collider2D> floor;
  engine::Ptr<ColliderHandler2D> relay;
  std::map<std::string, int> heard;
};

TEST_F(Relay, HandsOnWhatTouchesAndWhatComesIn) {
  Frames(40);
  EXPECT_EQ(heard["enter"], 1);
  EXPECT_GT(heard["stay"], 5);
  ball.transform().localPosition = {0, 9, 0};
  Frames(3);
  EXPECT_EQ(heard["exit"], 1);
  // Asked with count, because reading heard["trigger enter"] would itself put a 0 into the map.
  EXPECT_EQ(heard.count("trigger enter"), 0u);

  floor->trigger = true;
  ball.transform().localPosition = {0, 1.2f, 0};
  // Without this the ball would keep the speed it gathered while falling from 9. From rest it
  // sinks through the region and out below, which gives one enter and one exit.
  ball.Get<engine::Body2D>()->velocity = {};
  Frames(60);
  EXPECT_EQ(heard["trigger enter"], 1);
  EXPECT_GT(heard["trigger stay"], 5);
  EXPECT_EQ(heard["trigger exit"], 1);
  relay->_OnTriggrEnter = nullptr;  // nobody asks
  ball.transform().localPosition = {0, 0, 0};
  Frames(3);
  EXPECT_EQ(heard["trigger enter"], 1);
}

// Only the exit from a trigger is held back after Dispose. The exit from a collision is still
// handed on, so the second call of leave brings "exit" to 1.
TEST_F(Relay, TellsNoOneOfExitsOnceTheInterpreterHasEnded) {
  const auto leave = [&](bool trigger) {
    floor->trigger = trigger;
    ball.transform().localPosition = {0, 0.9f, 0};
    ball.Get<engine::Body2D>()->velocity = {};
    Frames(2);
    script::LuaInstance::Instance().Dispose();
    ball.transform().localPosition = {0, 9, 0};
    Frames(3);
  };
  leave(true);
  EXPECT_EQ(heard["trigger enter"], 1);
  EXPECT_EQ(heard["trigger exit"], 0);
  leave(false);
  EXPECT_EQ(heard["exit"], 1);
}

using RedLine = support::World;

// Only time spent touching the line counts, so the first 4 seconds add nothing. The limit must be
// exceeded: 6 frames of 0.5 make exactly 3 seconds and do not end the game, while the frames at
// 3.5 and 4 each call OnGameOver. Later the timer starts from 2.9, and one frame takes it to 3.4.
TEST_F(RedLine, EndsTheGameWhenAFruitWasAboveItForTooLong) {
  auto& crate = engine::Scene::Create("crate").Add<Watermelon::WatermelonController>();
  auto& fruit = engine::Scene::Create("fruit").Add<Fruit>();
  int over = 0;
  fruit.OnGameOver = [&] { ++over; };
  Frames(8, 0.5f);
  fruit.SetTouchRedline(true);
  Frames(6, 0.5f);
  EXPECT_EQ(over, 0) << "exactly " << crate.loseTimer << " seconds";
  Frames(2, 0.5f);
  EXPECT_EQ(over, 2) << "in every frame";
  fruit.SetTouchRedline(false);
  Frames(2, 0.5f);
  EXPECT_EQ(over, 2);
  fruit.SetTimer(2.9f);  // it has been here before
  fruit.SetTouchRedline(true);
  Frames(1, 0.5f);
  EXPECT_EQ(over, 3);
}

/// Two make one, as it is played at the fair.
class FruitGame : public support::Fairground {
 protected:
  void Drop(float x) {
    const engine::Vector3 at = OnScreen({x, 3, 0});
    // There is nothing to let go until the next fruit hangs ready. A game that is over may never
    // bring one, so that ends the wait too.
    Until([] { return Ask<bool>("Fair.table.next ~= nil or Fair.table.isOver"); }, 1.0f / 30);
    player.Press(at.x, at.y);
    Frames(2);
    player.Release(at.x, at.y);
    Frames(2);
  }
};

TEST_F(FruitGame, FruitsBecomeLargerOnesUntilTheLevelIsDoneOrTheCrateFull) {
  Enter("Fruit");
  const auto isOnChart = [](const char* kind) {
    return Ask<bool>("Engine.Scene.Find('fruit/chart').transform:Find('" + std::string(kind) + "').object.activeSelf");
  };
  EXPECT_TRUE(isOnChart("kind5") && !isOnChart("kind6")) << "a pear is asked for";
  Run("math.randomseed(4)");
  // Fixed seeds here and in the script make the game repeatable. The standard fixes the numbers of
  // mt19937 but not those of the distribution, so another standard library may drop the fruits
  // elsewhere.
  std::mt19937 random(3);
  for (int i = 0; i < 60 && !Ask<bool>("Fair.table.isOver"); ++i) {
    Drop(std::uniform_real_distribution<float>(-3.5f, 3.5f)(random));
    if (i == 9) Click("fruit_panel", "lower_left/Shake");
  }
  Until([] { return IsOpen("fair_result_panel"); });
  Frames(10);
  EXPECT_GT(Ask<int>("Fair.table.points"), 20);
  ClickResult("Again");
  EXPECT_EQ(Ask<int>("Fair.table.left_"), 26);
  Until([] { return Ask<bool>("Fair.table.next ~= nil"); });
  Run("Fair.table.left_ = 1");
  Drop(0);
  Until([] { return IsOpen("fair_result_panel"); });
  Frames(10);
  EXPECT_EQ(WordsOf("fair_result_panel", "watcher/bubble/words"), "I saw nothing.") << "of a crate that is not full";
  ClickResult("Onward");
  // Puts a fruit into the crate, as the loop in the next script would otherwise have none to call
  // OnGameOver on. That script makes both reasons for losing true at once, and the full crate is
  // the one that is named.
  Drop(0);
  Run("Fair.table.left_ = 0 for _, last in pairs(Fair.table.crate) do last.OnGameOver() end");
  Until([] { return IsOpen("fair_result_panel"); });
  Frames(10);
  EXPECT_EQ(WordsOf("fair_result_panel", "watcher/bubble/words"), "It was a small crate.") << "though no fruit is left";
  ClickResult("Onward");
  Drop(0);
  Click("fruit_panel", "upper_left/Back");  // while one falls
  Until([] { return IsOpen("fair_panel"); });
  ExpectNoErrors();
}

TEST_F(FruitGame, AllGoWhenItBeginsAnewAlsoTwoThatAreBecomingOne) {
  Enter("Fruit");
  Run("for _ = 1, 2 do Fair.table:Put(Fair.table:Make(1, Engine.Vector3(0, -3, 0))) end");
  // Short frames, so that the moment in which the two are joining is not stepped over.
  Until([] { return Ask<int>("#Fair.table.joining") == 1; }, 1.0f / 60);
  Run("Fair.Again()");
  Frames(3);
  EXPECT_LE(Ask<int>("Fair.table.game.fruitRoot.transform.childCount"), 1) << "the next one at most";
}

TEST_F(FruitGame, TheOneThatWasAskedForGrowsToItsFullSize) {
  Enter("Fruit");
  Run("for _ = 1, 2 do Fair.table:Put(Fair.table:Make(4, Engine.Vector3(0, -3, 0))) end");
  Until([] { return Ask<bool>("Fair.table.isOver"); }, 1.0f / 60);
  // The game is over while the new fruit is still growing, and the result waits for its full size.
  // In Lua next gives a key and a value, and select(2, ...) keeps the value; this counts on one
  // fruit being left in the crate.
  EXPECT_LT(Ask<float>("select(2, next(Fair.table.crate)).transform.localScale.x"), 0.9f);
  Until([] { return IsOpen("fair_result_panel"); });
  EXPECT_FLOAT_EQ(Ask<float>("select(2, next(Fair.table.crate)).transform.localScale.x"), 1);
}

TEST_F(FruitGame, WhatIsAskedForCanBeMade) {
  Enter("Fruit");
  Run(R"(
    --- Over the highest of its kind, or anywhere.
    function Place()
      local place, kind = nil, Fair.table.next and Fair.table.next.fruitId
      for _, fruit in pairs(Fair.table.crate) do
        local at = fruit.transform.localPosition
        if fruit.fruitId == kind and (not place or at.y > place.y) then place = at end
      end
      return place and place.x or 6 * math.random() - 3
    end)");
  for (int level = 1; level <= Ask<int>("#ConfFairGame.Fruit.levels"); ++level) {
    int tries = 0;
    do {
      // Every try has its own seed, so a level that fails does so again in the same way. One win
      // within 20 tries is enough.
      Run("math.randomseed(" + std::to_string(++tries) + ") Fair.Play('Fruit', " + std::to_string(level) + ")");
      while (!Ask<bool>("Fair.table.result ~= nil or Fair.table.isOver")) Drop(Ask<float>("Place()"));
    } while (tries < 20 && !Ask<bool>("Fair.table.result ~= nil"));  // nobody plays well like this
    EXPECT_TRUE(Ask<bool>("Fair.table.result ~= nil")) << "level " << level;
  }
  ExpectNoErrors();
}

TEST_F(FruitGame, WhoeverHasWonMayGoOnForTheOtherStarsOrLeave) {
  Enter("Fruit");
  for (const char* const button : {"", "upper_right/Again", "upper_left/Back"}) {
    Run("Player.fair.levels, Player.fair.tickets = {}, 0 Fair.Again()");
    // With no fruit left, making the asked kind wins one lamp but does not end the game, so it can
    // go on. However it is then left, the tickets must come to 2: the win is paid once.
    Run("Fair.table.left_ = 0 for _ = 1, 2 do Fair.table:Put(Fair.table:Make(4, Engine.Vector3(0, -3, 0))) end");
    Until([] { return Ask<bool>("Fair.table.result ~= nil"); }, 1.0f / 60);
    EXPECT_FALSE(Ask<bool>("Fair.table.isOver"));
    EXPECT_EQ(Ask<int>("Fair.Best('Fruit', 1).lamps"), 1) << "whoever closes the game now has won";
    Drop(0);
    if (*button) Click("fruit_panel", button);
    Run("if Fair.table then for _, last in pairs(Fair.table.crate) do last.OnGameOver() end end");  // it is full
    EXPECT_EQ(Ask<int>("Player.fair.tickets"), 2) << button;
  }
}

TEST_F(FruitGame, TwoBecomeOneAlsoWhenTheLevelIsDoneMeanwhile) {
  Enter("Fruit");
  Run("for _ = 1, 2 do Fair.table:Put(Fair.table:Make(1, Engine.Vector3(0, -3, 0))) end");
  Until([] { return Ask<int>("#Fair.table.joining") == 1; }, 1.0f / 60);
  Run("Fair.table:End(true)");
  // Taken right after the end, with the two still joining. They must finish, but bring no more
  // points.
  const int points = Ask<int>("Fair.table.points");
  Until([] { return IsOpen("fair_result_panel"); });
  EXPECT_EQ(Ask<int>("#Fair.table.joining"), 0) << "they hang in the air";
  EXPECT_EQ(Ask<int>("Fair.table.points"), points);
}

TEST_F(FruitGame, NoneStandsOnAnotherHoweverWellOneAims) {
  Enter("Fruit");
  // Three different kinds, which cannot join, are made straight above each other at heights -3, -1
  // and 1. After 10 seconds their centres must lie less than 1 apart in height, so the tower has
  // fallen.
  Run(R"(
    local game = Fair.table
    for i, kind in ipairs { 3, 2, 1 } do
      if game.next then game.next.object:Destroy() end
      game.next = game:Make(kind, Engine.Vector3(0, 2 * i - 5, 0))
      game:Drop()
    end
    function Height()
      local low, high = 99, -99
      for _, fruit in pairs(game.crate) do
        local y = fruit.transform.localPosition.y
        low, high = math.min(low, y), math.max(high, y)
      end
      return high - low
    end)");
  Frames(300, 1.0f / 30);
  EXPECT_LT(Ask<float>("Height()"), 1);
}

}  // namespace
}  // namespace Game::Logic
