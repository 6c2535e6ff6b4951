/*
 * Plays the rope game in its own scene and checks how a rope is drawn, pulled in, torn and put
 * back, and what its events tell. The fixture shows the scene, wakes the first level and writes
 * down the tear and arrival events. A test then throws a rope, feeds contacts to OnTouched by hand
 * and compares what was heard. Throw lets two frames pass before anything looks at the rope.
 */
#include "common/events/client_event_manager.h"
#include "minigames/rope/draw_rope_control.h"
#include "minigames/rope/draw_rope_level_control.h"
#include "minigames/rope/draw_rope_trap_object.h"
#include "tests/minigames/board.h"

namespace Game::Logic::DrawRope {
namespace {

/// The market of the sample game.
class Rope : public support::Board {
 protected:
  Rope() {
    engine::SceneObject& scene = Show("rope");
    game = scene.GetBelow<DrawRopeControl>(true);
    game->transform().Find("levels/level1")->object().SetActive(true);
    level = scene.GetBelow<DrawRopeLevelControl>(true);
    Frames(1);
    auto& events = Common::ClientEventManager::GetInstance();
    events.RegisterEvent(Common::GEDrawRopeTear,
                         [this](const auto& event) { touches.push_back(event.eventParams().size()); });
    events.RegisterEvent(Common::GEDrawRopeArrive, [this](const auto&) { ++arrived; });
  }

  void Throw() {
    game->DrawRope({{-5, 0.2f, 0}, {0, 0.2f, 5}, {5, 0.2f, 0}}, {level->ropeStartNode});
    Frames(2);
  }
  // Gives the collider of the first trap of this kind in the order of the level's list. The
  // callers use it unasked, so level1 has to hold at least one Bomb and one Fugitive.
  engine::Collider* Some(int type) const {
    for (const auto& trap : level->traps) {
      if (trap->type == type) return trap->object().Get<engine::Collider>();
    }
    return nullptr;
  }

  // The last test relies on this pointer turning false once its object is destroyed.
  engine::Ptr<DrawRopeControl> game;
  engine::Ptr<DrawRopeLevelControl> level;
  std::vector<std::size_t> touches;  // how much each event says
  int arrived = 0;
};

TEST_F(Rope, IsPulledInUntilItIsShort) {
  EXPECT_EQ(level->traps.size(), 7u);
  // Without points no rope is built, even though a start node is given.
  game->DrawRope({}, {level->ropeStartNode});
  Frames(2);
  EXPECT_FALSE(game->rope->built());
  Throw();
  ASSERT_EQ(game->blueprint.size(), 3u);
  EXPECT_EQ(game->blueprint[1].name, "Hook start");
  EXPECT_EQ(game->blueprint[2].name, "Hook end");
  game->minLength = 1;
  // minLength is the floor: a wish for 0.5 ends at 1, which is also the length where the pull
  // stops below.
  game->SetMinLength(0.5f);
  EXPECT_EQ(game->minRopeLength, 1);
  game->ChangeLength(true);
  FramesUntil([&] { return arrived > 0; });
  // Twenty frames more give a second arrival the time to show itself.
  Frames(20);
  EXPECT_EQ(arrived, 1);
  EXPECT_NEAR(game->rope->restLength(), 1, 0.01f);
  game->Reset();
  EXPECT_FALSE(game->rope->built());
}

TEST_F(Rope, TellsOfEachThingOnceInEachTry) {
  engine::Collider *const hive = Some(DrawRopeTrapObject::Bomb), *const thief = Some(DrawRopeTrapObject::Fugitive);
  // The second round shows that Reset and a new throw forget what was touched before; otherwise
  // its events would be missing.
  for (int round = 0; round < 2; ++round) {
    Throw();
    touches.clear();
    game->OnTouched({{0.025f, hive, 0}});
    EXPECT_TRUE(touches.empty());
    const std::size_t elements = game->rope->elements().size();
    // Six contacts make two events: the first with the Bomb cuts one element out and brings two
    // values, the first with the Fugitive brings one. The 0.025 above was still too far to count,
    // 0.02 is near enough.
    for (int i = 0; i < 3; ++i) game->OnTouched({{0.02f, hive, 0}, {-0.1f, thief, 0}});
    EXPECT_EQ(touches, (std::vector<std::size_t>{2, 1})) << "where it was cut, and a thief";
    EXPECT_EQ(game->rope->elements().size(), elements - 1);
    EXPECT_EQ(game->curspeed, game->tearSpeed);
    game->Reset();
    EXPECT_EQ(game->curspeed, game->speed);
  }
}

TEST_F(Rope, ScriptsFindWhereItWouldTear) {
  Throw();
  Run(R"(
    local game = Game.Logic.DrawRope.DrawRopeControl.instance
    local thing = game.object:GetComponentsBelow(Engine.Collider)[1]
    local element, place = game:CheckTearPoint(thing.bounds)
    assert(element >= 0 and place.y > 0)
    assert(game:CheckTearPoint({center = {x = 2000}}) == nil)
    game.rope.object:SetActive(false))");
  EXPECT_FALSE(game->rope->object().active());
}

TEST_F(Rope, KnowsWhatLiesInALine) {
  // The corner (2, 1) bends inwards. At x = 2 the shape ends at y = 1, so (2, 3) lies within the
  // outer square and still counts as outside.
  const std::vector<engine::Vector2> corners{{0, 0}, {4, 0}, {4, 4}, {2, 1}, {0, 4}};
  EXPECT_TRUE(DrawRopeControl::IsPointInPolygon({1, 1}, corners));
  EXPECT_TRUE(DrawRopeControl::IsPointInPolygon({4, 4}, corners)) << "a corner";
  EXPECT_FALSE(DrawRopeControl::IsPointInPolygon({2, 3}, corners));
  EXPECT_FALSE(DrawRopeControl::IsPointInPolygon({5, 1}, corners));
  EXPECT_FALSE(DrawRopeControl::IsPointInPolygon({0, 0}, {}));
  EXPECT_FLOAT_EQ(DrawRopeControl::GetTriangleArea({0, 0}, {4, 0}, {0, 3}), 6);
  EXPECT_EQ(game->ScreenToRealWord({640, 360, 0}, "Water", 100), Vector3());
}

TEST_F(Rope, ThingsHideAfterTheirEffects) {
  auto* const trap = Some(DrawRopeTrapObject::Bomb)->object().Get<DrawRopeTrapObject>();
  DrawRopeEffect& effect = trap->selfEffectControl.front();
  effect.scale = -2;
  effect.isNeedDisable = true;
  effect.disableDuration = 0.5f;
  trap->PlayEffect(effect);
  EXPECT_EQ(effect.scale, 1);
  // Eight frames fall short of the disableDuration of 0.5, and twelve go past it.
  Frames(8);
  EXPECT_TRUE(trap->object().active());
  Frames(4);
  EXPECT_FALSE(trap->object().active());
}

TEST_F(Rope, MayBeClosedByWhoeverHearsOfIt) {
  Throw();
  // This listener destroys the whole scene while OnTouched is still busy with the first of two
  // contacts. OnTouched has to notice that and leave the second alone, since its own object is
  // gone.
  Common::ClientEventManager::GetInstance().RegisterEvent(
      Common::GEDrawRopeTear, [this](const auto&) { game->transform().root().object().DestroyNow(); });
  game->OnTouched({{0, Some(DrawRopeTrapObject::Bomb), 0}, {0, Some(DrawRopeTrapObject::Fugitive), 0}});
  EXPECT_FALSE(game);
  Frames(3);
}

}  // namespace
}  // namespace Game::Logic::DrawRope
