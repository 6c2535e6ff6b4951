/*
 * Checks the scenes played between idle battles: heroes who run to their marks and talk, and a new
 * hero who joins the team. A test sets marks below a node, names the scene with TriggerCinema,
 * starts it with Play and lets time pass with Walk. The events collected in heard show whether a
 * talk began, finished shows whether the battle was told to go on, and the visibility of number 7
 * shows whether the enemies are hidden meanwhile.
 */
#include "fight/cinema/hand_up_cinema_controller.h"
#include "tests/fight/fixture.h"

namespace Game::Logic::Fight {
namespace {

using enum HandUpCinemaController::ECinemaType;

/// Scenes on the idle road, at a node with marks.
class IdleCinemas : public Arena {
 protected:
  IdleCinemas() { Listen({Common::GEOnStartStoryInGuaji, Common::GEOnFinishJoinTeamInStory}); }

  // The controller finds a mark by the name of the node's child, so the spelling matters; a
  // missing "Hero_born" ends the joining scene at once.
  void Mark(const char* name, Vector3 place) { node.AddChild(name).transform().SetPosition(place); }
  // The parameters must be set before Execute, which may call back before it returns, as it does
  // when there is no place to be born.
  void Play(int heroes = 1) {
    scenes().SetParams({engine::Ptr(&node), engine::Ptr(&Character(1)), heroes});
    scenes().Execute(engine::Delegate<>::While(&heard, [this] { ++finished; }));
  }
  /// Frames in which the arena, which cannot be had, is still being loaded.
  static void Walk(float seconds) {
    // Timers and entities are moved by hand here, 0.05 s a step, so waiting times and running
    // heroes keep the same pace.
    for (float time = 0; time < seconds; time += 0.05f) {
      Frames(1);
      Common::TimerManager::GetInstance().UpdateFrame(0.05f);
      entities().UpdateFrame(0.05f);
    }
  }
  static HandUpCinemaController& scenes() { return HandUpCinemaController::GetInstance(); }
  static bool IsSeen(int id) { return Character(id).actorInstance()->isVisible(); }

  engine::SceneObject& node = engine::Scene::Create("node");
  int finished = 0;
};

TEST_F(IdleCinemas, HeroesRunToTheirMarksAndTalk) {
  Mark("Node_battle", {4, 0, 2});
  scenes().TriggerCinema(CommonDialog, {});
  EXPECT_TRUE(scenes().IsTriggerCinema);
  Play();
  EXPECT_FALSE(IsSeen(7));
  Walk(0.3f);
  EXPECT_EQ(heard.ids.size(), 0u);
  Walk(4);
  EXPECT_NEAR(engine::Distance(Character(1).position, {4, 0, 2}), 0, 1.5f);
  EXPECT_EQ(heard.ids, std::vector{int{Common::GEOnStartStoryInGuaji}});
  for (int i = 0; i < 2; ++i) scenes().Finish();
  EXPECT_EQ(finished, 1);
  EXPECT_TRUE(IsSeen(7));
  EXPECT_FALSE(scenes().IsTriggerCinema);
}

// The wish for silence holds for one scene and is taken back when it has been used. The scene
// itself stays open until Finish or, as here, until the next TriggerCinema closes it.
TEST_F(IdleCinemas, SayNothingWhenThePlayerWantsItSo) {
  scenes().AutoFinishDialog();
  scenes().TriggerCinema(CommonDialog, {});
  Play();  // without marks nobody runs
  Walk(1);
  EXPECT_TRUE(heard.ids.empty());
  EXPECT_FALSE(scenes().bAutoFinishDialog);
  EXPECT_EQ(finished, 0) << "the story ends it";
  scenes().TriggerCinema(CommonDialog, {});
  EXPECT_EQ(finished, 1) << "as does the next one";
}

// Goes through the same joining twice, first with a talk and then silently. With a talk the test
// must end both the talk and the scene; in silence the scene ends by itself and the joining event
// does not come.
TEST_F(IdleCinemas, ANewHeroTalksAndTakesItsPlace) {
  Start();
  Mark("Hero_born", {-3, 0, 0});
  Mark("Aim_position", {0, 0, 1});
  for (const bool isQuiet : {false, true}) {
    heard.ids.clear();
    finished = 0;
    scenes().bAutoFinishDialog = isQuiet;
    scenes().TriggerCinema(JoinTeam, {1003, 5, 1});
    Play(4);
    // The scene has put the hero into the local entity list as its last entry. The test answers
    // with a record of the same id, placed on the birth mark, since the scene waits for that
    // entity to appear.
    PBProto::PBEntity hero = Record(LocalService::CEntityManager::GetInstance().GetAllEntity().back()->id);
    hero.position = PBProto::PBPosition{{}, -3, 0, 0};
    Add(hero);
    Walk(5);
    if (!isQuiet) {
      ASSERT_EQ(heard.ids, std::vector{int{Common::GEOnStartStoryInGuaji}});
      scenes().FinishDialog();
    }
    Walk(8);
    EXPECT_EQ(heard.Count(Common::GEOnFinishJoinTeamInStory), isQuiet ? 0 : 1);
    if (!isQuiet) scenes().Finish();
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(scenes().bAutoFinishDialog);
    EXPECT_TRUE(entities().ExistEntity(hero.entity_id)) << "it stays";
    EXPECT_GT(engine::Distance(Character(hero.entity_id).position, {0, 0, 1}), 2) << "it has left the aim";
  }
}

// Both ways of calling from a script must arrive as the same three numbers, hence the same log
// text twice.
TEST_F(IdleCinemas, ScriptsSayWhoJoinsInAListOrOneByOne) {
  for (const char* hero : {"1, {1003, 5, 1}", "HandUpCinemaController.ECinemaType.JoinTeam, 1003, 5, 1"}) {
    Run("HandUpCinemaController.GetInstance():TriggerCinema(" + std::string(hero) + ")");
  }
  EXPECT_EQ(log.Count("i:1003i:5i:1"), 2);
}

TEST_F(IdleCinemas, WithoutAPlaceToBeBornTheBattleGoesOn) {
  scenes().TriggerCinema(JoinTeam, {1003, 5, 1});
  Play();
  EXPECT_EQ(finished, 1);
  EXPECT_TRUE(log.Has("Hero_born"));
  EXPECT_TRUE(IsSeen(7));
}

// The hero's entity is not added here. The scene still waits after 5 s and has given up after 11,
// so its limit lies between the two.
TEST_F(IdleCinemas, TheBattleDoesNotWaitForeverForANewHero) {
  Start();
  Mark("Hero_born", {-3, 0, 0});
  scenes().TriggerCinema(JoinTeam, {1003, 5, 1});
  Play();
  Walk(5);
  EXPECT_EQ(finished, 0);
  Walk(6);
  EXPECT_EQ(finished, 1);
  EXPECT_TRUE(IsSeen(7));
}

// The hero vanishes after 0.3 s of its way. The scene must notice within the next 0.3 s instead of
// waiting for an arrival that cannot come.
TEST_F(IdleCinemas, TheBattleGoesOnWhenTheNewHeroIsGone) {
  Start();
  Mark("Hero_born", {-3, 0, 0});
  Mark("Aim_position", {0, 0, 1});
  scenes().TriggerCinema(JoinTeam, {1003, 5, 1});
  Play();
  PBProto::PBEntity hero = Record(LocalService::CEntityManager::GetInstance().GetAllEntity().back()->id);
  hero.position = PBProto::PBPosition{{}, -3, 0, 0};
  Add(hero);
  Walk(0.3f);
  entities().RemoveEntity(hero.entity_id);  // on its way to the talk
  Walk(0.3f);
  EXPECT_EQ(finished, 1);
  EXPECT_TRUE(IsSeen(7));
}

}  // namespace
}  // namespace Game::Logic::Fight
