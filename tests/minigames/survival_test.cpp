/*
 * Checks the survival game from its parts up to whole nights. The first tests put the controller
 * and the colliders into an empty world and write down which handlers are called. The others enter
 * the game at the fair, lead it with fingers, keys and mouse, let frames pass and read the state
 * of the script table Fair.table. Where a test needs quiet or a certain guest, it writes into that
 * table: a large `next` keeps newcomers away, while 0 followed by Come brings one at once.
 */
#include "common/state/present_map.h"
#include "engine/graphics/renderer.h"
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
  // Plays one whole touch, from start to end, and gives the names of the handlers that it reached,
  // in order.
  const auto play = [&](const char* stick, engine::Vector2 axis) {
    heard.clear();
    const VirtualJoystick::Move move{stick, axis, axis, nullptr};
    VirtualJoystick::moveStart(move), VirtualJoystick::move(move), VirtualJoystick::moveEnd(move);
    return heard;
  };
  EXPECT_EQ(play("survivalPommelard", {0.5f, 0}), "start move end ");
  // An axis of zero is no move, but the start and the end are still handed on.
  EXPECT_EQ(play("survivalPommelard", {0, 0}), "start end ");
  EXPECT_EQ(play("joystick", {0.5f, 0}), "");
  engine::Input::overUi = [](auto*) { return true; };
  EXPECT_EQ(play("survivalPommelard", {0.5f, 0}), "");
  // The hook is shared by everything, so it has to be taken away again; otherwise the next check
  // would stay silent because of it and not because of the loading.
  engine::Input::overUi = nullptr;
  Common::presentMap.isLoading = true;
  EXPECT_EQ(play("survivalPommelard", {0.5f, 0}), "");
  Common::presentMap.isLoading = false;
  game.object().DestroyNow();
  // The stick's events outlive the controller, so a destroyed one must have taken its handlers off
  // them.
  EXPECT_EQ(play("survivalPommelard", {0.5f, 0}), "");
}

/// Each has come into the others' reach or not.
class Neighbours : public support::World {
 protected:
  // Makes an object that bears its tag also as its name, and notes "own tag < other tag" for
  // whatever enters its collider. The tags are kept as bare pointers, so they have to be literals.
  // As the notes form a set, repeated entries count once.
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
  // The skill has no collider of its own making, so the test gives it a body and a trigger. It is
  // kinematic, and the test moves it by setting its place.
  skill.object().Add<engine::Body>().kinematic = true;
  skill.object().Add<engine::Collider>().trigger = true;

  // The three start 20 apart, out of each other's reach. First the skill joins the player, then
  // the monster joins both, and each side of a meeting has to report it.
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
  // A fixed seed lets the same guests come in each run.
  Run("math.randomseed(4)");
  player.Press(142, 130);
  Frames(2);
  player.Move(220, 130);
  Frames(10, 0.05f);
  EXPECT_GT(Ask<float>("Fair.table.player.position.x"), 1.5f);
  // The thumb goes round the middle of the stick at a distance of 80. A step of 0.25 makes a full
  // circle in about 25 steps, and with four frames of 0.05 each the night has up to 60 seconds to
  // end.
  for (int i = 0; i < 300 && !Ask<bool>("Fair.table.isOver"); ++i) {
    const float angle = 0.25f * static_cast<float>(i);
    player.Move(142 + 80 * std::cos(angle), 130 + 80 * std::sin(angle));
    Frames(4, 0.05f);
  }
  EXPECT_EQ(Ask<float>("Fair.table.axis:Length()"), 0) << "he runs on the spot, and the thumb is still on the stick";
  player.Release(142, 130);
  Until([] { return IsOpen("fair_result_panel"); });
  Frames(10);
  EXPECT_GT(Ask<int>("Fair.table.beaten_"), 5);
  // The guests who are left when the night is over have to stand still, since nothing moves them
  // on any more.
  Run(R"(
    assert(next(Fair.table.guests), "nobody is left")
    for _, guest in pairs(Fair.table.guests) do
      assert(not guest.figure:IsPlaying(guest.kind.figure .. "@run"), guest.kind.figure .. " runs on the spot")
    end)");
  ClickResult("Onward");
  EXPECT_EQ(Ask<int>("Fair.table.beaten_"), 0);
  // Eight seeds are laid where the player stands, so that they are gathered without a walk.
  Run(R"(
    local game = Fair.table
    for i = 1, 8 do
      game.seeds[i] = Engine.Scene.Clone(game.templates:Find("seed").object, game.skills.object).transform
      game.seeds[i].position = game.player.position
    end)");
  Frames(2);
  EXPECT_EQ(Ask<int>("Fair.table.learnt"), 2) << "six make an ember, and two are left for the next one";
  for (const char* const skill : {"Lamplight", "Staff", "Thorns"}) {
    Click("survival_panel", std::string("lower_right/") + skill);
    EXPECT_LT(Ask<float>(std::string("Fair.table.") + skill + ".color.a"), 1) << "not ready yet";
  }
  // Fifty frames are enough for the effects of the three skills to run out and be removed.
  Frames(50);
  EXPECT_FALSE(Scene::Find("survival/game/bursts/glow")) << "their effects stay for ever";
  Click("survival_panel", "upper_left/Back");
  Until([] { return IsOpen("fair_panel"); });
  ExpectNoErrors();
}

TEST_F(Night, NobodyComesThroughATentOrAStall) {
  Enter("Survival", 3);
  // Tells whether a guest stands within the circle around one of four houses. The first two have a
  // radius of 2.2, the others 1.4, and squares are compared, so no root is needed.
  Run(R"(function Inside()
    for _, guest in pairs(Fair.table.guests) do
      for i, house in ipairs { {-11.4, 12.4}, {13.8, 12.4}, {7.4, 12.4}, {-3.4, 13.4} } do
        local place = guest.thing.position
        if (place.x - house[1]) ^ 2 + (place.z - house[2]) ^ 2 < (i < 3 and 2.2 or 1.4) ^ 2 then return true end
      end
    end
    return false
  end)");
  for (int i = 0; i < 400; ++i) {  // Tallow stands before each for ten seconds, and is never beaten
    // The division of whole numbers moves him on after each hundred steps: x is -8.4, then -2.8,
    // 2.8 and 8.4. His health is filled up each time, or the night would end early.
    Run("Fair.table.health_ = 100 Fair.table.player.localPosition = Engine.Vector3(" +
        std::to_string(i / 100 * 5.6 - 8.4) + ", 0, 8)");
    Frames(2);
    ASSERT_FALSE(Ask<bool>("Inside()")) << "in frame " << 2 * i;
  }
}

TEST_F(Night, EmbersMakeRoomForANewOne) {
  Enter("Survival");
  // `jumped` and Apart are globals on purpose: Ask runs later and could not see locals of this
  // script. The first ember must stay where it is at the moment when another one is added.
  Run(R"(
    local game = Fair.table
    local before = game.embers[1].position
    game:AddEmber()
    jumped = (game.embers[1].position - before):Length()
    function Apart(a, b) return (game.embers[a].position - game.embers[b].position):Length() end)");
  EXPECT_LT(Ask<float>("jumped"), 0.01f);
  // In two seconds the embers spread out again, until the gaps between neighbours are equal.
  Frames(40, 0.05f);
  EXPECT_NEAR(Ask<float>("Apart(1, 2)"), Ask<float>("Apart(2, 3)"), 0.05f);
  Run("Fair.table:End(true) last = Fair.table.embers[1].position");
  Frames(4);
  EXPECT_GT(Ask<float>("(Fair.table.embers[1].position - last):Length()"), 0.1f) << "the end of the night stops them";
}

TEST_F(Night, NobodyIsCaughtBetweenTwoBales) {
  Enter("Survival");
  // Puts the player and a single guest on fixed places with the bales between them. The guest has
  // arrived when he is near, or when he has been beaten and is no longer in the list.
  Run(R"(
    local game = Fair.table
    game.player.localPosition, game.next = Engine.Vector3(-11.1, 0, -3), 0
    game:Come(0)
    game.next = 1000
    game.guests[game.number].thing.position = Engine.Vector3(-6.2, 0, 1.84)
    function IsThere() return not game.guests[game.number] or game.guests[game.number].isNear end)");
  // Six seconds have to be enough for the way around.
  Frames(120, 0.05f);
  EXPECT_TRUE(Ask<bool>("IsThere()"));
}

TEST_F(Night, NobodyJumpsInACrowd) {
  Enter("Survival");
  // Crowds twenty guests into a grid with gaps of 0.3, closer than they can stay. Farthest then
  // gives the longest way that one of them went since the last frame. Guests who are being pushed
  // are left out, and their last place is forgotten, so that the push is not taken for a jump
  // afterwards.
  Run(R"(
    local game = Fair.table
    for i = 1, 20 do
      game.next = 0
      game:Come(0)
      game.guests[game.number].thing.position = Engine.Vector3(4 + i % 5 * 0.3, 0, -4 + i // 5 * 0.3)
    end
    game.next = 1000
    function Farthest()
      local farthest = 0
      for _, guest in pairs(game.guests) do
        local at = guest.thing.position
        if guest.pushed == 0 and guest.last then farthest = math.max(farthest, (at - guest.last):Length()) end
        guest.last = guest.pushed == 0 and at or nil
      end
      return farthest
    end)");
  for (int i = 0; i < 100; ++i) {
    Frames(1, 0.02f);
    // In a frame of 0.02 seconds this allows a speed of 10, far more than a walk.
    ASSERT_LT(Ask<float>("Farthest()"), 0.2f) << "in frame " << i;
  }
}

TEST_F(Night, TheLamplighterStopsAlsoWhenTheThumbIsLiftedOverAButton) {
  Enter("Survival");
  player.Press(142, 130);
  Frames(2);
  player.Move(220, 130);
  Frames(5);
  const engine::Vector3 skill = PlaceOf("survival_panel", "lower_right/Lamplight");
  player.Move(skill.x, skill.y);
  Frames(5);
  // Touches over a button are kept from the stick, but the end of one that began on the stick has
  // to get through, or he would run on for ever.
  player.Release(skill.x, skill.y);
  Frames(5);
  EXPECT_EQ(Ask<float>("Fair.table.axis:Length()"), 0);
}

TEST_F(Night, KeysLeadTheLamplighterWhileTheMouseIsOnASkill) {
  const auto hold = [&](bool isHeld) {
    player.Key(SDLK_RIGHT, isHeld), player.Key('w', isHeld);
    Frames(3);
  };
  Enter("Survival");
  // Right and up together would be (1, 1) with a length of 1.41. Brought back to 1, each part is
  // about 0.71, which is why y is compared with 0.5.
  hold(true);
  Click("survival_panel", "lower_right/Lamplight");
  EXPECT_LT(Ask<float>("Fair.table.Lamplight.color.a"), 1) << "not used";
  EXPECT_GT(Ask<float>("Fair.table.axis.y"), 0.5f);
  EXPECT_NEAR(Ask<float>("Fair.table.axis:Length()"), 1, 0.01f) << "aslant he runs no faster";
  hold(false);
  EXPECT_EQ(Ask<float>("Fair.table.axis:Length()"), 0);
}

TEST_F(Night, SkillsGoByThemselvesWhenSomebodyIsNear) {
  Enter("Survival");
  Run("Fair.Again() Fair.table.next = 1000");  // nobody comes
  // A hundred frames without guests show that a skill does not go off for nothing.
  Frames(100);
  EXPECT_EQ(Ask<float>("Fair.table.Lamplight.color.a"), 1);
  Run("Fair.table.next = 0 Fair.table:Come(0) Fair.table.next = 1000");
  Until([] { return Ask<float>("Fair.table.Lamplight.color.a") < 1; });
  EXPECT_EQ(Ask<float>("Fair.table.Staff.color.a"), 1) << "one after the other";
}

TEST_F(Night, TheStickIsAsLargeAsItLooksOnAnyScreen) {
  Enter("Survival");
  for (const int height : {360, 1440}) {
    engine::Screen::SetResolution(height * 16 / 9, height, false);
    Frames(2);
    // Places are given for a height of 720 and scaled: at 360 the thumb goes 22.5 pixels to the
    // right, at 1440 it goes 90. Both are 45 units and have to give the same half axis.
    const float unit = static_cast<float>(height) / 720;
    player.Press(142 * unit, 130 * unit);
    Frames(2);
    player.Move(187 * unit, 130 * unit);
    Frames(2);
    EXPECT_NEAR(Ask<float>("Fair.table.axis.x"), 0.5f, 0.05f) << height;
    player.Release(187 * unit, 130 * unit);
    Frames(2);
  }
}

TEST_F(Night, OneThumbTakesTheStickWhileTheOtherIsOnASkill) {
  Enter("Survival");
  const engine::Vector3 skill = PlaceOf("survival_panel", "lower_right/Lamplight");
  player.Finger(SDL_FINGERDOWN, 1, skill.x, skill.y);
  Frames(1);
  player.Finger(SDL_FINGERDOWN, 2, 142, 130);
  Frames(1);
  player.Finger(SDL_FINGERMOTION, 2, 190, 130);
  Frames(1);
  // One finger leaves the skill and another lands on it within the same frame, while the second
  // finger keeps the stick.
  player.Finger(SDL_FINGERUP, 1, skill.x, skill.y);
  player.Finger(SDL_FINGERDOWN, 3, skill.x, skill.y);
  Frames(2);
  // The thumb is now 78 from the middle, after 48 before. By the half axis at 45 that is about
  // 0.87 against 0.53, so a value above 0.7 proves that this last move arrived.
  player.Finger(SDL_FINGERMOTION, 2, 220, 130);
  Frames(1);
  EXPECT_GT(Ask<float>("Fair.table.axis.x"), 0.7f) << "the next skill holds him up";
  player.Finger(SDL_FINGERUP, 3, skill.x, skill.y);
  Frames(3);
  EXPECT_GT(Ask<float>("Fair.table.axis.x"), 0.5f);
  EXPECT_TRUE(Ask<bool>("Fair.table.tallow:IsPlaying('tallow@run')"));
}

TEST_F(Night, PassesAlsoWhileFiguresAreOnTheirWayToTheDevice) {
  Enter("Survival");
  // Takes away the figures of the player and of four kinds of guests, as if they were not loaded
  // yet, and begins the night anew. Walking and arriving must not depend on them.
  Run(R"(
    local game = Fair.table.player.parent
    game:Find("player/tallow"):GetChild(0).object:DestroyNow()
    for _, who in ipairs { "mossling", "strawjack", "thorn_boar", "toll_toad" } do
      game:Find("templates/" .. who .. "/figure").object:DestroyNow()
    end
    Fair.table:Begin(1))");
  player.Press(142, 130);
  Frames(2);
  player.Move(220, 130);
  Frames(60, 0.05f);
  player.Release(220, 130);
  Frames(2);
  EXPECT_GT(Ask<float>("Fair.table.player.position.x"), 1.5f);
  EXPECT_GT(Ask<int>("Fair.table.number"), 1) << "somebody comes";
  ExpectNoErrors();
}

/// Whether the thing hides the point from the eye.
bool IsBetween(const engine::Bounds& thing, engine::Vector3 eye, engine::Vector3 point) {
  // Goes from the point towards the eye in steps of a fiftieth of the way and looks whether one of
  // these places lies inside the box.
  for (float way = 0; way < 1; way += 0.02f) {
    const engine::Vector3 at = Lerp(point, eye, way) - thing.center, size = thing.extents;
    if (std::abs(at.x) < size.x && std::abs(at.y) < size.y && std::abs(at.z) < size.z) return true;
  }
  return false;
}

TEST_F(Night, HidesTheLamplighterNowhere) {
  Enter("Survival");
  Run("Fair.table.next = 1000");  // nobody comes
  engine::Transform& eye = Scene::Find("survival/eye")->transform();
  // Within this test the name means the figure in the scene, not the fixture's player who presses
  // and clicks.
  const engine::Transform& player = Scene::Find("survival/game/player")->transform();
  std::vector<const engine::Renderer*> things;
  std::ranges::copy_if(engine::Renderer::all(), std::back_inserter(things), [&](const engine::Renderer* each) {
    // Climbs to the top or to the parent of the player. Things below that parent belong to the
    // game and are left out; what remains is the scenery under the same root as the eye.
    const engine::Transform* at = &each->transform();
    while (at && at != player.parent()) at = at->parent();
    return !at && &each->transform().root() == &eye.root();
  });
  // With an empty list the loops below would pass without checking anything.
  ASSERT_GT(things.size(), 20u);
  // Visits a grid of 20 by 20 places, two apart: step 0 is (-19, -19), step 399 is (19, 19). One
  // frame each lets the eye follow him.
  for (int i = 0; i < 400; ++i) {
    const std::string x = std::to_string(i % 20 * 2 - 19), z = std::to_string(i / 20 * 2 - 19);
    Run("Fair.table.player.localPosition = Engine.Vector3(" + x + ", 0, " + z + ")");
    Frames(1);
    for (const engine::Renderer* const thing : things) {
      ASSERT_FALSE(IsBetween(thing->bounds(), eye.position(), player.position() + engine::kUp * 1.4f))
          << thing->object().name << " hides him at " << x << ", " << z;
    }
  }
}

}  // namespace
}  // namespace Game::Logic::Survival
