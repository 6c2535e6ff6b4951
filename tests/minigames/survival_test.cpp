#include "common/state/present_map.h"
#include "minigames/survival/survival_colliders.h"
#include "minigames/survival/survival_controller.h"
#include "tests/minigames/fairground.h"

namespace Game::Logic::Survival {
namespace {

using engine::Scene;
using engine::VirtualJoystick;

using Stick = support::World;

TEST_F(Stick, HandsOnItsMovesUnlessSomethingIsInTheWay) {
  std::string heard;
  auto& game = Scene::Create("game").Add<SurvivalController>();
  game.OnMoveStartHandler = [&](const auto&) { heard += "start "; };
  game.OnMoveHandler = [&](const auto&) { heard += "move "; };
  game.OnMoveEndHandler = [&](const auto&) { heard += "end "; };
  const auto play = [&](const char* stick, engine::Vector2 axis) {
    heard.clear();
    const VirtualJoystick::Move move{stick, axis, axis, nullptr};
    VirtualJoystick::moveStart(move), VirtualJoystick::move(move), VirtualJoystick::moveEnd(move);
    return heard;
  };
  EXPECT_EQ(play("survivalPommelard", {0.5f, 0}), "start move end ");
  EXPECT_EQ(play("survivalPommelard", {0, 0}), "start end ");
  EXPECT_EQ(play("joystick", {0.5f, 0}), "");
  Common::presentMap.isLoading = true;
  EXPECT_EQ(play("survivalPommelard", {0.5f, 0}), "");
  Common::presentMap.isLoading = false;
  game.object().DestroyNow();
  EXPECT_EQ(play("survivalPommelard", {0.5f, 0}), "");
}

/// Each has come into the others' reach or not.
class Neighbours : public support::World {
 protected:
  template <class T>
  T& Make(const char* tag, float x) {
    engine::SceneObject& object = Scene::Create(tag);
    object.tag = tag;
    object.transform().localPosition = {x, 0, 0};
    T& collider = object.Add<T>();
    collider._OnTriggerEnter = [this, tag](const engine::Collider* other) {
      heard.insert(tag + (" < " + other->object().tag));
    };
    return collider;
  }
  std::set<std::string> heard;
};

TEST_F(Neighbours, ReportThoseWhoseTagsCount) {
  auto& player = Make<SurvivalPlayerCollider>("SurvivalPlayer", 0);
  auto& monster = Make<SurvivalMonsterCollider>("SurvivalMonster", 20);
  auto& skill = Make<SurvivalSkillCollider>("SurvivalSkill", 40);
  EXPECT_FALSE(skill.boxCollider) << "it brings its own";
  EXPECT_TRUE(player.object().Get<engine::Body>()->freezePosition);
  skill.object().Add<engine::Body>().kinematic = true;
  skill.object().Add<engine::Collider>().trigger = true;

  skill.transform().localPosition = {};
  Frames(3);
  EXPECT_TRUE(heard.empty()) << "a skill and who uses it have nothing to say to each other";
  monster.transform().localPosition = {};
  Frames(3);
  EXPECT_EQ(heard, (std::set<std::string>{"SurvivalMonster < SurvivalPlayer", "SurvivalMonster < SurvivalSkill",
                                          "SurvivalPlayer < SurvivalMonster", "SurvivalSkill < SurvivalMonster"}));
}

using Night = support::Fairground;

TEST_F(Night, PassesWhileAThumbLeadsTheLamplighter) {
  Enter("Survival");
  Run("math.randomseed(4)");
  player.Press(142, 130);
  Frames(2);
  player.Move(220, 130);
  Frames(10, 0.05f);
  EXPECT_GT(Ask<float>("Fair.table.player.position.x"), 1.5f);
  for (int i = 0; i < 300 && !Ask<bool>("Fair.table.isOver"); ++i) {
    const float angle = 0.25f * static_cast<float>(i);
    player.Move(142 + 80 * std::cos(angle), 130 + 80 * std::sin(angle));
    Frames(4, 0.05f);
  }
  player.Release(142, 130);
  Until([] { return IsOpen("fair_result_panel"); });
  Frames(10);
  EXPECT_GT(Ask<int>("Fair.table.beaten_"), 5);
  Click("fair_result_panel", "window/Again");
  EXPECT_EQ(Ask<int>("Fair.table.beaten_"), 0);
  for (const char* const skill : {"Lamplight", "Staff", "Thorns"}) {
    Click("survival_panel", std::string("lower_right/") + skill);
  }
  Click("survival_panel", "upper_left/Back");
  Until([] { return IsOpen("fair_panel"); });
  ExpectNoErrors();
}

}  // namespace
}  // namespace Game::Logic::Survival
