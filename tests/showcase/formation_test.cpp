/*
 * Formations are tested in two layers. First FormationTargets is asked directly who attacks whom
 * on a bare board. Then HeroFormationAvatar runs on an installed board, where the tests play the
 * finger by calling the scene's press, move and release callbacks with world points. The panel's
 * Lua table writes each call it gets into one global string, which the tests read and empty. The
 * C++ side counts places from 0, while the drag callbacks tell the script places from 1.
 */
#include "showcase/formation/hero_formation_avatar.h"

#include "common/events/client_event_manager.h"
#include "common/state/input_manager.h"
#include "engine/device/input.h"
#include "script/behaviour/lua_behaviour.h"
#include "showcase/avatar_scene_manager.h"
#include "showcase/formation/formation_targets.h"
#include "showcase/hero_sub_script.h"
#include "tests/entity/figures.h"

namespace {

using engine::Vector3;
using Phase = engine::Input::Touch::Phase;

/// Two fields of four rows with four places each, three apart, which look at each other.
constexpr int kPlaces = 16;
// Integer division gives the row before the cast. Place 5 is row 1, column 1: x = 3 and z = -6 for
// the own side, z = 6 for the enemy, so row 0 is the front on both sides.
Vector3 PlaceAt(int pos, bool isEnemy) {
  const auto row = static_cast<float>(pos / 4), column = static_cast<float>(pos % 4);
  return {column * 3, 0, isEnemy ? 3 + row * 3 : -3 - row * 3};
}
FormationHero Hero(int templateId, int pos) {
  FormationHero hero;
  hero.templateId = templateId;
  hero.modelId = 1;
  hero.pos = pos;
  return hero;
}

class Targets : public Game::LocalService::LocalFight {
 protected:
  static constexpr int kKnight = 9001, kThief = 9002;

  // Both rows must exist before a search, since a hero's job comes from ConfHero. The job alone
  // makes the difference between the two heroes here.
  Targets() {
    Row("ConfHero", kKnight, "job = 3");
    Row("ConfHero", kThief, "job = 1");
    for (const bool isEnemy : {false, true}) {
      for (int pos = 0; pos < kPlaces; ++pos) {
        engine::Transform& place = scene.object().AddChild("place").transform();
        place.localPosition = PlaceAt(pos, isEnemy);
        (isEnemy ? scene.enemyPos : scene.avatarPos).emplace_back(&place);
      }
    }
  }

  AvatarScene& scene = engine::Scene::Create("board").Add<AvatarScene>();
};

TEST_F(Targets, AreTheNearestAndForThievesTheLast) {
  // The knight on 4 stands at (0, -6). Enemy place 3 at (9, 3) is 12.7 away, 8 is 15 and 12 is 18,
  // so 3 wins though it comes second in the list. The thief on 1 passes over place 1, just 6 away,
  // for 12 and 14, which are equally far, and the side decides between them. An empty list, a
  // place outside 0 to 15 or a hero without a row gives null.
  const struct {
    int hero, pos;
    std::vector<int> others;
    bool isAttacker;
    int target;  // -1: none
  } cases[] = {
      {kKnight, 1, {1, 2}, true, 1},     {kKnight, 1, {0, 2}, true, 2},  // equals: own heroes take the last place, ...
      {kKnight, 1, {0, 2}, false, 0},                                    // ... the others the first
      {kKnight, 4, {12, 3, 8}, true, 3}, {kThief, 1, {1, 12, 14}, true, 14},
      {kThief, 1, {12, 14}, false, 12},  {kThief, 1, {0, 2}, true, 2},
      {kThief, 1, {}, true, -1},         {kKnight, 99, {1}, true, -1},
      {kKnight, 1, {-1, 16}, true, -1},  {7, 1, {1}, true, -1},  // no such hero
  };
  const FormationTargets targets(scene);
  for (const auto& each : cases) {
    FormationHeroes others;
    for (const int pos : each.others) others.push_back(Hero(kKnight, pos));
    const FormationHero* const target =
        targets.FindAttackFormationHero(Hero(each.hero, each.pos), others, each.isAttacker);
    EXPECT_EQ(target ? target->pos : -1, each.target) << &each - cases;
  }
}

TEST_F(Targets, CountWhoIsAttackedByHowMany) {
  // Both knights choose place 1. For the one on 0, enemy place 0 would be nearer, 6 against 6.7,
  // but a templateId of 0 stands for nobody. The thief on 2 goes for 5 in the row behind, and the
  // own hero with id 0 adds nothing to the counts.
  const FormationHeroes own{Hero(kKnight, 0), Hero(kKnight, 1), Hero(kThief, 2), Hero(0, 3)};
  const FormationHeroes others{Hero(kKnight, 1), Hero(kKnight, 5), Hero(0, 0)};  // nobody stands on the last one
  const std::map<int, int> expected{{1, 2}, {5, 1}};
  EXPECT_EQ(FormationTargets(scene).Count(own, others, true), expected);
}

/// The board under fingers. Its script writes down what it hears.
class Boards : public Game::Logic::Entity::Figures {
 protected:
  Boards() {
    engine::Application::SetDataPath(folder / "data");
    std::string places, names[2];
    for (const bool isEnemy : {false, true}) {
      for (int pos = 0; pos < kPlaces; ++pos) {
        const std::string name = (isEnemy ? "e" : "a") + std::to_string(pos);
        const Vector3 at = PlaceAt(pos, isEnemy);
        places +=
            "Object '" + name + "' { position = {" + std::to_string(at.x) + ", 0, " + std::to_string(at.z) + "} },";
        names[isEnemy] += "'" + name + "',";
      }
    }
    // AvatarScene refers to its places by name, so the names in the two lists must match the
    // objects in places. The camera looks straight down, and the thin ground gives the board a
    // collider beneath the places.
    Install({{"board", "return Object 'board' { layer = 'Avatar', AvatarScene { avatarPos = {" + names[0] +
                           "}, enemyPos = {" + names[1] +
                           "} }, Object 'eye' { position = {4, 20, 0}, rotation = {90, 0, 0}, Camera {} }," + places +
                           "Object 'ground' { layer = 'Avatar', Collider { size = {60, 0.02, 60} } } }"},
             {"Prefab/Character/hero_subscript_blue", "return Object 'badge' { HeroSubScript {} }"},
             {"Prefab/Character/hero_subscript_blue_targets", "return Object 'mark' { Object 'over' {} }"}});
    // Each handler notes its name and its plain arguments, leaving out tables and userdata, and
    // returns the global answer. A test can thus steer what the board is told by setting answer.
    Run(R"(
      heard, answer = "", 0
      Board = {}
      for _, name in ipairs {"OnDragStartedcharacter", "OnPickUp", "OnMovecharacter", "OnClickcharacter", "OnPlaceHero",
                             "OnClickClickableCharacter", "ShowDragSelfErrorInfo", "OnStartDragHero", "OnStopDragHero"} do
        Board[name] = function(self, first, second, third)
          heard = heard .. name
          for _, value in ipairs {first, second, third} do
            if type(value) ~= "userdata" and type(value) ~= "table" then heard = heard .. " " .. tostring(value) end
          end
          heard = heard .. "; "
          return answer
        end
      end)");
    engine::SceneObject& panel = engine::Scene::Create("panel");
    panel.Add<script::LuaBehaviour>().DelayInitLua("", "Board");
    board = &panel.Add<HeroFormationAvatar>();
    board->avatarScenePrefabPath = "board";
    board->AwakeByLua();
    // AwakeByLua has to come first, with the path already set, for the scene to be found under
    // that path.
    scene = AvatarSceneManager::GetInstance().GetAvatarScene("board");
  }
  // Touches are shared by the whole process, so they must not reach the next test.
  ~Boards() override { engine::Input::touches.clear(); }

  void Lay() {
    formation.selfHeroes = {Hero(1001, 0), Hero(1002, 2)};
    formation.enemyHeroes = {Hero(1003, 1)};
    board->ShowAvatars(formation, false);
    board->ShowFormationAttackTarget(formation);
  }
  // Places are laid out relative to the scene, so its own position is added to get a world point.
  Vector3 At(int pos, bool isEnemy = false) const { return scene->transform().position() + PlaceAt(pos, isEnemy); }
  Vector3 Where(int pos, bool isEnemy = false) const { return board->GetHeroTransformByPos(pos, isEnemy)->position(); }
  void PressDragData(Vector3 point) { scene->onPressDown(scene->object(), point); }
  void Move(Vector3 point) { scene->onMove(scene->object(), point); }
  void Release(Vector3 point) { scene->onPressUp(scene->object(), point); }
  std::string Drag(Vector3 from, Vector3 to) {
    PressDragData(from), Move(to), Release(to);
    return Heard();
  }
  static std::string Heard() {
    // Reading also empties the record, so each check sees just what came since the last one.
    const auto heard = script::LuaInstance::Instance().Get()->DoString("local last = heard heard = '' return last");
    return std::string(heard[0].text());
  }
  // A drag may set either flag, so a test for false demands that both have been taken back.
  static bool TakesTouchesOfInterface() {
    return AvatarSceneManager::GetInstance().passThroughUI || Game::Common::InputManager::GetInstance().passThroughUI;
  }

  HeroFormationAvatar* board;
  AvatarScene* scene;
  FormationInfo formation;
};

TEST_F(Boards, TellWhereFingersPutHeroes) {
  Lay();
  const Vector3 nowhere{100, 0, 0};
  // A finger that strays 0.15 still clicks, while 0.25 is a drag, even if it ends on the same
  // place. Pos 0 is reported as 1 and pos 5 as 6. A drop on the other side's field or beside the
  // board is picked up but brings no move, and a press on an empty place is not heard at all.
  const struct {
    Vector3 from, to;
    const char* heard;
  } cases[] = {
      {At(0), At(0) + Vector3{0.15f}, "OnDragStartedcharacter; OnClickcharacter 1 false; "},
      {At(0), At(0) + Vector3{0.25f}, "OnDragStartedcharacter; OnPickUp 1 false; OnMovecharacter 1 1 false; "},
      {At(0), At(5), "OnDragStartedcharacter; OnPickUp 1 false; OnMovecharacter 1 6 false; "},
      {At(2), At(0), "OnDragStartedcharacter; OnPickUp 3 false; OnMovecharacter 3 1 false; "},
      {At(0), At(0, true), "OnDragStartedcharacter; OnPickUp 1 false; "},
      {At(0), nowhere, "OnDragStartedcharacter; OnPickUp 1 false; "},
      {At(1, true), At(3, true), "OnDragStartedcharacter; OnPickUp 2 true; OnMovecharacter 2 4 true; "},
      {At(7), At(5), ""},
      {nowhere, At(5), ""},
  };
  // The drags share one board, so a hero left out of place or a flag left on would spoil the next
  // case.
  for (const auto& each : cases) {
    EXPECT_EQ(Drag(each.from, each.to), each.heard) << &each - cases;
    EXPECT_EQ(Where(0), At(0));  // until the script answers with a new formation
    EXPECT_EQ(Where(2), At(2));
    EXPECT_FALSE(TakesTouchesOfInterface());
  }
}

TEST_F(Boards, ShowWhatAMoveWouldDo) {
  Lay();
  PressDragData(At(0));
  EXPECT_TRUE(TakesTouchesOfInterface());
  // Over a taken place the two heroes swap for show. As soon as the finger moves on, the one who
  // made room goes back, and a release puts both where the formation has them.
  Move(At(2));
  EXPECT_EQ(Where(0), At(2));
  EXPECT_EQ(Where(2), At(0));
  Move(At(3));
  EXPECT_EQ(Where(2), At(2));
  Move(At(2));
  Release(At(9));
  EXPECT_EQ(Where(0), At(0));
  EXPECT_EQ(Where(2), At(2));
}

TEST_F(Boards, KnowWhereHeroesStandAfterAMove) {
  Lay();
  formation.selfHeroes[0].pos = 5;
  formation.enemyHeroes[0].pos = 7;
  board->ShowAvatars(formation, false);
  PressDragData(At(5));
  Move(At(6));
  Release(At(5));
  EXPECT_EQ(Where(5), At(5));
  // The key is the enemy's pos as it stands, 7, without the shift by one of the drag callbacks.
  // Both own heroes have just this one enemy to attack, hence 2.
  Run("function Board:OnSetAttackedNum(_, attacked) heard = tostring(attacked[7]) end");
  board->CalculateAttackedNum();
  EXPECT_EQ(Heard(), "2");
}

TEST_F(Boards, MarkWhoIsAttackedRightOverTheirHeads) {
  // The table has to be loaded before its row can be changed, and the row must be changed before
  // Lay creates the heroes.
  Run("require('GameConfig/Data/ConfHero') ConfHero[1003].height = 0.9");
  Lay();
  board->ShowHeroAttackTarget(formation.selfHeroes[0], formation.enemyHeroes, true);
  Frames(15);
  const engine::Transform* const mark = scene->transform().root().Find("mark (copy)");
  ASSERT_TRUE(mark);
  EXPECT_NEAR(mark->Find("over")->localPosition.y, 0.9f, 0.01f);

  // The mark destroys itself at the moment it is hidden, so ClearAttackTargetEffects must cope
  // with an effect that disappears while it is being cleared.
  mark->object().Add<support::OnHidden>().act = [=] { mark->object().DestroyNow(); };
  board->ClearAttackTargetEffects();
  EXPECT_FALSE(scene->transform().root().Find("mark (copy)"));
}

TEST_F(Boards, HoldStillWhoMayNotMove) {
  Lay();
  // Without dragging, a press is reported as a mere click. With clicking off as well, the script
  // is asked to show an error instead.
  board->bSelfDragable = false;
  EXPECT_EQ(Drag(At(0), At(5)), "OnClickClickableCharacter 1 false; ");
  board->bSelfClickable = false;
  EXPECT_EQ(Drag(At(0), At(5)), "ShowDragSelfErrorInfo; ");
  board->bSelfDragable = true;
  formation.selfHeroes[0].isNpc = true;
  // The flag is changed in the fixture's formation, so the board has to be given that formation
  // again.
  board->ShowFormationAttackTarget(formation);
  EXPECT_EQ(Drag(At(0), At(5)), "");
  EXPECT_EQ(Drag(At(2), At(0)), "OnDragStartedcharacter; OnPickUp 3 false; ");  // an NPC's place is taken
}

TEST_F(Boards, AreNotLeftInTheMiddleOfADrag) {
  Lay();
  // Deactivating the panel comes last, because no drag could start on it afterwards. The pause
  // must leave the board fit for a second drag.
  const std::function<void()> interruptions[] = {
      [] { Game::Common::ClientEventManager::GetInstance().PushEvent(Game::Common::GEOnApplicationPaused); },
      [&] { board->object().SetActive(false); }};
  for (const auto& interrupt : interruptions) {
    PressDragData(At(0));
    Move(At(2));
    interrupt();
    EXPECT_FALSE(TakesTouchesOfInterface());
    // Drops what was heard up to the interruption, so that the check below covers just the rest of
    // the drag.
    Heard();
    Move(At(5));
    Release(At(5));
    EXPECT_EQ(Heard(), "");
  }
  board->object().SetActive(true);
  Lay();
  EXPECT_EQ(Where(0), At(0));
}

TEST_F(Boards, FollowAGuide) {
  Lay();
  const auto guide = [](bool is) {
    Game::Common::ClientEventManager::GetInstance().PushEvent(Game::Common::GEOnHeroFormationGuide, {is});
  };
  guide(true);
  // During the guide the script's answer names the hero who may be dragged. Place 1 is refused
  // because the answer is 3, and place 3 is let through. The drop over pos 5 would be place 6, yet
  // the script hears 3, its own answer. Once the guide is over, the answer no longer matters.
  Run("answer = 3");
  EXPECT_EQ(Drag(At(0), At(5)), "OnStartDragHero 1; ");
  EXPECT_EQ(Drag(At(2), At(5)),
            "OnStartDragHero 3; OnDragStartedcharacter; OnPickUp 3 false; OnStopDragHero; OnMovecharacter 3 3 false; ");
  guide(false);
  EXPECT_EQ(Drag(At(0), At(0)), "OnDragStartedcharacter; OnClickcharacter 1 false; ");
}

TEST_F(Boards, TakeHeroesOutOfLists) {
  Lay();
  // A hero from a list follows the touch on the screen, so the world point is turned into a pixel
  // through the board's camera.
  const auto point = [&](Vector3 at) {
    const Vector3 seen = scene->avatarCamera()->WorldToScreen(at);
    engine::Input::touches = {{0, {seen.x, seen.y}, Phase::Moved}};
  };
  point(At(5));
  board->OnGenerateDragObj(1007, Hero(1007, 0), false);
  EXPECT_TRUE(TakesTouchesOfInterface());
  Move(At(5));
  int badges = 0;
  // The badge may hang under any root, so the whole scene is searched for one that stands where
  // the hero does.
  for (const auto& root : engine::Scene::roots()) {
    for (const auto* const badge : root->GetAllBelow<Game::Common::HeroSubScript>(false)) {
      badges += engine::Distance(badge->transform().position(), At(5)) < 0.01f;
    }
  }
  EXPECT_EQ(badges, 1) << "the hero has left it behind";
  board->OnDestroyDragObj();
  EXPECT_EQ(Heard(), "OnPlaceHero 1007 6 false; ");
  // A second end of the same drag must not place the hero again.
  board->OnDestroyDragObj();
  EXPECT_EQ(Heard(), "");
  EXPECT_FALSE(TakesTouchesOfInterface());
  point({});
  board->OnGenerateDragObj(1007, Hero(1007, 0), false);
  board->OnDestroyDragObj();
  EXPECT_EQ(Heard(), "");
  board->object().SetActive(false);
  board->OnGenerateDragObj(1007, Hero(1007, 0), false);
  EXPECT_FALSE(TakesTouchesOfInterface()) << "nobody sees where they would go";
}

TEST_F(Boards, KnowWhomTheyWereAskedAbout) {
  script::LuaState& state = *script::LuaInstance::Instance().Get();
  state.PushObj(core::Value(engine::Ptr(board)));
  state.SetGlobal("board");
  // OnSetAttackedNum replaces the hero in the list while the call is still running. The board has
  // to report place 2, which it was asked about, and not 7 from the new entry.
  Run(R"(
    local info = HeroFormationAvatar.FormationInfo()
    info.selfHeroes = { {templateId = 1001, pos = 2} }
    function Board:OnSetAttackedNum() info.selfHeroes[1] = {templateId = 1001, pos = 7} end
    function Board:OnShowOnlyAttackedNum(place) heard = tostring(place) end
    board:ShowPlaceHeroAttackTarget(info, info.selfHeroes[1], {}, true))");
  EXPECT_EQ(Heard(), "2");
}

TEST_F(Boards, LetWhoeverIsNewShowAnAttack) {
  script::LuaState& state = *script::LuaInstance::Instance().Get();
  state.PushObj(core::Value(engine::Ptr(board)));
  state.SetGlobal("board");
  // The script answers at once with a new formation, taking 1 from the place to get back to pos.
  // The board must therefore bear ShowAvatars in the middle of OnDestroyDragObj.
  Run(R"(
    function Board:OnPlaceHero(id, place)
      local hero, info = HeroFormationAvatar.FormationHero(), HeroFormationAvatar.FormationInfo()
      hero.templateId, hero.modelId, hero.pos, hero.signatureEffLevel = id, 1, place - 1, -1
      info.selfHeroes = {hero}
      board:ShowAvatars(info, true)
    end)");
  // Looks the hero up anew each time, as ShowAvatars may have put another one there.
  const auto plays = [&] {
    const auto* const hero = board->GetHeroTransformByPos(5, false);
    return hero->object().Get<Game::Logic::Entity::ActorInstance>()->GetCurrentAnimation()->param.name;
  };
  const Vector3 seen = scene->avatarCamera()->WorldToScreen(At(5));
  engine::Input::touches = {{0, {seen.x, seen.y}, Phase::Moved}};
  board->OnGenerateDragObj(1007, Hero(1007, 0), false);
  board->OnDestroyDragObj();
  EXPECT_EQ(plays(), "attack1") << "pulled out of a list";
  Run("Board:OnPlaceHero(1007, 6)");
  EXPECT_EQ(plays(), "stand") << "already there";
}

}  // namespace
