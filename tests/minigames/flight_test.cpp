/*
 * Plays a small flying game frame by frame and checks how its paths, guns, obstacles and effects
 * behave. The fixture shows the scene and finds the controller and the flyer in it. A test then
 * calls them directly or through a script, lets frames pass, and looks at positions or counts
 * components below an object. Frame counts stand for time here, so a changed speed or delay means
 * counting them again.
 */
#include "engine/ui/tweens.h"
#include "minigames/flight/draw_fly_controller.h"
#include "minigames/flight/draw_fly_gun_object.h"
#include "minigames/flight/draw_fly_move_object.h"
#include "render/effects/effect_controller.h"
#include "tests/minigames/board.h"

namespace Game::Logic::DrawFly {
namespace {

/// The sky of the sample game.
class Flight : public support::Board {
 protected:
  Flight() {
    engine::SceneObject& scene = Show("flight");
    game = scene.GetBelow<DrawFlyController>(true);
    flyer = game->transform().Find("flyer");
    Frames(1);
  }
  template <class T>
  static int Count(const engine::SceneObject& below) {
    return static_cast<int>(below.GetAllBelow<T>(true).size());
  }

  engine::Ptr<DrawFlyController> game;
  engine::Ptr<engine::Transform> flyer;
};

// At speed 2 the 10 units take 5 seconds, or 100 frames of 0.05. So 98 frames end just short, at
// 9.8 and without the callback, and 4 more reach the last point.
TEST_F(Flight, GoesAlongTheLineAtItsSpeed) {
  int ended = 0;
  flyer->localPosition = {0, 5, 0};
  game->Run(flyer.get(), {{2, 5, 0}, {6, 5, 0}, {10, 5, 0}}, 2, [&] { ++ended; });
  Frames(98);
  EXPECT_EQ(ended, 0);
  EXPECT_NEAR(flyer->localPosition.x, 9.8f, 0.1f);
  Frames(4);
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(flyer->localPosition, (Vector3{10, 5, 0}));

  int moved = 0;
  // The run needs 1 second for its 10 units and the move 0.5, so 30 frames are enough for both.
  // The callback of the move replaces that of the run and is called twice, while ended stays 1.
  game->Run(flyer.get(), {{0, 5, 0}}, 10, [&] { ++ended; });
  game->Move(flyer.get(), {0, 0, 0}, 0.5f, [&] { ++moved; });
  Frames(30);
  EXPECT_EQ(ended, 1);
  EXPECT_EQ(moved, 2) << "what was started last counts for both";
}

TEST_F(Flight, GunsFireWhenTheyAreTold) {
  engine::SceneObject& place = engine::Scene::Create("place");
  place.transform().localScale = engine::kOne * 2;
  engine::SceneObject& shot = engine::Scene::Create("shot");
  shot.Add<DrawFlyBulletObject>();
  shot.SetActive(false);
  auto& gun = engine::Scene::Create("gun", &place).Add<DrawFlyGunObject>();
  gun.bullet = &shot;
  Frames(1);
  EXPECT_EQ(Count<DrawFlyBulletObject>(place), 1);
  EXPECT_EQ(place.GetBelow<DrawFlyBulletObject>(true)->transform().scale(), engine::kOne);
  // With the frame before, this makes 2.1 seconds: shots at about 0, 1 and 2.
  Frames(41);
  EXPECT_EQ(Count<DrawFlyBulletObject>(place), 3) << "one each second";
  Frames(200);
  EXPECT_LE(Count<DrawFlyBulletObject>(place), 4) << "they do not fly for ever";

  gun.triggerType = DrawFlyGunObject::TriggerType::Trigger;
  Frames(80);
  EXPECT_EQ(Count<DrawFlyBulletObject>(place), 0);
  // The trigger alone fires nothing, but it is remembered: once isEnterCollider is set, a shot
  // comes without a second SetTrigger.
  gun.SetTrigger();
  Frames(40);
  EXPECT_EQ(Count<DrawFlyBulletObject>(place), 0) << "nobody is in its sight";
  gun.isEnterCollider = true;
  Frames(25);
  EXPECT_EQ(Count<DrawFlyBulletObject>(place), 1);
}

TEST_F(Flight, ObstaclesMayWaitForIt) {
  auto& goose = engine::Scene::Create("goose").Add<DrawFlyMoveObject>();
  goose.isAutoTrigger = false;
  Frames(2);
  EXPECT_EQ(Count<engine::UI::TweenPosition>(goose.object()), 0);
  game->AddTrigger(&goose);
  game->SetTrigger();
  EXPECT_EQ(Count<engine::UI::TweenPosition>(goose.object()), 1) << "though it was listed twice";
  goose.object().DestroyNow();
  game->SetTrigger();
  game->ClearTrigger();
  game->SetTrigger();
}

TEST_F(Flight, AMillIsTouchedWhereItsSailsAre) {
  game->transform().Find("levels/level1")->object().SetActive(true);
  Frames(30);
  const engine::Transform& sails = game->object().GetBelow<DrawFlyRotateObject>(false)->transform();
  for (int i = 0; i < 8; ++i) {
    // The angles are taken in the space of the sails, so it does not matter how far these have
    // turned. Even steps give 32, 122, 212 and 302 degrees, one for each sail; odd ones, such as
    // 77, fall between two.
    const Vector3 way =
        engine::Quaternion::AngleAxis(32 + 45 * static_cast<float>(i), engine::kForward) * engine::kRight;
    const auto touched = engine::Physics::OverlapBall(sails.ToWorld(way * 2.2f), 0.05f);
    const bool isSail = std::ranges::any_of(
        touched, [](const auto& each) { return each->object().template GetInParents<DrawFlyRotateObject>(); });
    EXPECT_EQ(isSail, i % 2 == 0) << i;
  }
}

TEST_F(Flight, ScriptsChangeHowObstaclesMove) {
  auto& goose = engine::Scene::Create("goose").Add<DrawFlyMoveObject>();
  Run(R"(
    local goose = Engine.Scene.Find("goose"):GetComponent(Game.Logic.DrawFly.DrawFlyMoveObject)
    goose.moveTo, goose.moveDuration = Engine.Vector3(8, 0, 0), goose.moveDuration * 2)");
  // This is one second. Half of the way to 8 is 4, so the doubled moveDuration comes to 2 seconds.
  Frames(20, 0.05f);
  EXPECT_NEAR(goose.transform().localPosition.x, 4, 0.3f) << "it is half way";
}

TEST_F(Flight, ScriptsPlayTheEffectsOfObstacles) {
  auto& goose = engine::Scene::Create("goose").Add<DrawFlyMoveObject>();
  goose.heroEffectControl.control = engine::Ptr(&engine::Scene::Create("feathers").Add<EffectController>());
  goose.heroEffectControl.isfollow = true;
  Run(R"(
    local goose = Engine.Scene.Find("goose"):GetComponent(Game.Logic.DrawFly.DrawFlyTrapObject)
    local game, effect = Game.Logic.DrawFly.DrawFlyController.instance, goose.heroEffectControl
    effect.scale = -1
    game:PlayEffectController(effect, goose.object)
    game:PlayEffectController(goose.selfEffectControl[1], goose.object)  -- there is none
    effect.parameters = {tostring(effect.scale)}
    local own = Game.Logic.DrawFly.DrawFlyEffect()
    own.control = effect.control
    goose.selfEffectControl = {own})");
  EXPECT_EQ(Count<EffectController>(goose.object()), 1);
  // The script set the scale to -1 but finds 1 after playing, which Lua writes as 1.0 for a float.
  EXPECT_EQ(goose.heroEffectControl.parameters, std::vector<std::string>{"1.0"});
  ASSERT_EQ(goose.selfEffectControl.size(), 1u);
  EXPECT_EQ(goose.selfEffectControl[0].control, goose.heroEffectControl.control);
}

// No result is compared: the test passes if unknown names, null objects, an empty path and null
// callbacks come through the calls and three more frames.
TEST_F(Flight, UnknownEffectsChangeNothing) {
  game->PlayEffect("no such effect", &flyer->object());
  game->PlayEffect("hit", nullptr);
  game->RemoveEffect("hit", nullptr);
  game->ClearEffects();
  game->Run(flyer.get(), {}, 2, nullptr);
  game->Move(nullptr, {}, 2, nullptr);
  Frames(3);
}

}  // namespace
}  // namespace Game::Logic::DrawFly
