/*
 * Drives the controllers that open a fight and checks when the fighters become visible and when
 * GEFightStarted is heard. Enter loads a map of the wanted type, creates a controller, hands it
 * fighters 1 and 7 and calls Init; Execute then begins the opening, and Live or Frames let time
 * pass. Outside of test maps a fight needs both the end of its opening and a report, so the tests
 * leave out, delay or cut short one of them. While the report is missing, the controller asks for
 * a new connection through the offline panel.
 */
#include "common/state/game_state_manager.h"
#include "fight/start/fight_start_controller.h"
#include "fight/start/world_boss_fight_start_controller.h"
#include "tests/fight/fixture.h"
#include "ui/game_ui_manager.h"
#include "ui/ui_panel_base.h"
#include "world/camera/tp_camera.h"

namespace Game::Logic::Fight {
namespace {

using Common::ESceneType;
using State = FightStartController::State;

/// What players see when the server is silent.
class SilentPanel final : public Common::UIPanelBase {};

/// The arena as any kind of map. There are no cameras for openings, which must not keep anybody from fighting.
class Openings : public Arena {
 protected:
  Openings() {
    Run("require 'GameConfig/Data/ConfUIPanel' ConfUIPanel.offline_panel = {id = 'offline_panel', groupid = 3}");
    silent_->Add<SilentPanel>();
    Common::TPCamera::Make();
    Common::GameStateManager::GetInstance().TranslateTo(Common::GameStateName::STATE_BATTLE);
    Listen({Common::GEFightStarted, Common::GEOperateExecute});
  }
  // The controller is reached through static functions, so a test must not leave one to the next.
  ~Openings() override { FightStartController::GuideClear(); }

  /// Everybody is there, and the map is loaded.
  FightStartController& Enter(ESceneType type) {
    // Each type gets a row and a map of its own, so that a test can enter several kinds one after
    // the other.
    const int map = 100 + static_cast<int>(type);
    Row("ConfScene", map, "is_fighting = 1, scene_type = " + std::to_string(static_cast<int>(type)));
    Common::MapManager::GetInstance().LoadSceneByIdCoroutine(map, {}, false);
    // Create is not told the type, so the map and its row have to be there first.
    FightStartController& opening = FightStartController::Create();
    Add(Record(1));
    Add(Record(7, ECreatureType::Monster, EFightGroup::DEFENDER));
    for (const int id : {1, 7}) opening.AddEntity(&Character(id));
    opening.Init();
    return opening;
  }
  static bool IsSeen(int id) { return Character(id).actorInstance()->isVisible(); }
  // One frame without actions is enough to count as a report.
  static void ReceiveReport() { replay().ReceiveActionReport(Report({Frame(0, {})}), true); }
  /// The panel that asks for a new connection; null while there is none.
  Common::UIPanelBase* Silence() {
    auto& panels = Common::GameUIManager::GetInstance();
    if (!panels.IsPanelVisible("offline_panel")) return nullptr;
    // Plays the loading by hand with the template, so asking for the panel also completes it.
    panels.OnPanelLoaded("offline_panel", silent_.get());
    return panels.GetPanel("offline_panel");
  }
  int starts() const { return heard.Count(Common::GEFightStarted); }

 private:
  const std::unique_ptr<engine::SceneObject> silent_ = engine::SceneObject::MakeTemplate("silent");
};

TEST_F(Openings, ShowOneFighterAfterTheOtherThenTheFight) {
  FightStartController& opening = Enter(ESceneType::SCENE_TYPE_BATTLE);
  EXPECT_FALSE(IsSeen(1) || IsSeen(7));
  EXPECT_FALSE(opening.AddEntity(nullptr));
  ReceiveReport();
  opening.Execute();
  // The first fighter appears within 0.3 seconds and the second by 2.3, yet the state stays Init:
  // being seen is not the end of the opening.
  Live(0.3f);
  EXPECT_TRUE(IsSeen(1));
  EXPECT_FALSE(IsSeen(7));
  Live(2);
  EXPECT_TRUE(IsSeen(7));
  EXPECT_EQ(opening.state(), State::Init);
  opening.Execute();  // asked twice it begins anew, and still ends once
  // If the first opening were still running beside the second, another start would be counted in
  // this time.
  Live(6.5f);
  EXPECT_EQ(opening.state(), State::Battle);
  EXPECT_EQ(starts(), 1);
  // In battle the controller takes nobody in any more, and the false says so; the fighter must not
  // be hidden on the way.
  EXPECT_FALSE(opening.AddEntity(&Character(7)));
  EXPECT_TRUE(IsSeen(7)) << "who comes later is not held back";
}

TEST_F(Openings, LeadToAFightOnEveryKindOfMap) {
  using enum ESceneType;
  for (const ESceneType type :
       {SCENE_TYPE_BATTLE, SCENE_TYPE_HANGUP_BOSS, SCENE_TYPE_WORLD_BOSS_BATTLE, SCENE_TYPE_GIANT_SNAKE_BATTLE}) {
    FightStartController& opening = Enter(type);
    EXPECT_EQ(&FightStartController::GetInstance(), &opening);
    ReceiveReport();
    // The events of earlier maps stay in the list, so the start is counted from here.
    const int before = starts();
    opening.Execute();
    Live(4);
    EXPECT_EQ(starts(), before + 1) << "type " << static_cast<int>(type);
    opening.AddEntity(&Character(7));  // announced once more
    EXPECT_TRUE(IsSeen(7)) << "type " << static_cast<int>(type);
    // Drops the report, or the next map would find one before its own has come.
    replay().Clear(true);
  }
}

TEST_F(Openings, EndWithTheMap) {
  using enum ESceneType;
  for (const ESceneType type :
       {SCENE_TYPE_BATTLE, SCENE_TYPE_HANGUP_BOSS, SCENE_TYPE_WORLD_BOSS_BATTLE, SCENE_TYPE_GIANT_SNAKE_BATTLE}) {
    FightStartController& opening = Enter(type);
    opening.Execute();
    opening.Clear();
    // Four seconds suffice for a whole opening in the test above. As no report is there, an
    // opening that survived Clear could show itself by the offline panel rather than by a start,
    // hence both checks at the end.
    Live(4);
    EXPECT_EQ(opening.state(), State::None) << "type " << static_cast<int>(type);
    EXPECT_FALSE(FightStartController::current());
  }
  EXPECT_EQ(starts(), 0);
  EXPECT_FALSE(Silence());
}

TEST_F(Openings, DoNotWaitForeverForAWorldBoss) {
  Row("ConfWorldBossMonster", 5, "model_id = 206, fsm = 1, radius = 2, height = 4");
  // This controller is put on a scene object directly, without Enter, and gets the boss as its
  // single fighter.
  auto& opening = engine::Scene::Create("rig").Add<WorldBossFightStartController>();
  PBProto::PBEntity record = Record(9, ECreatureType::WorldBoss, EFightGroup::DEFENDER);
  record.template_id = 5;
  auto& boss = Add(record);
  entities().RemoveActorInstanceFromTickList(*boss.actorInstance());  // its model never comes
  opening.AddEntity(&boss);
  opening.Init();
  ReceiveReport();
  opening.Execute();
  // Brackets the time limit: no start after 9 seconds, one after 11.
  Live(9);
  EXPECT_EQ(starts(), 0);
  Live(2);
  EXPECT_EQ(starts(), 1);
}

TEST_F(Openings, WaitForTheReportAndAskForTheServer) {
  FightStartController& opening = Enter(ESceneType::SCENE_TYPE_BATTLE);
  FightStartController::OnCancelCallback();  // a lesson's answer cuts it short
  Frames(1);
  ASSERT_TRUE(Silence());
  EXPECT_EQ(starts(), 0);
  // An answer counts only in the state Reconnect; here the state is ReadyBattle and has to stay
  // so.
  opening.OnReconnected(false);  // nobody has asked
  EXPECT_EQ(opening.state(), State::ReadyBattle);
  // The panel's first parameter is the function behind its button, which moves the controller to
  // Reconnect.
  Silence()->panelParams->Get(0).function()->Call({});
  EXPECT_EQ(opening.state(), State::Reconnect);
  // A new connection alone starts nothing: the controller goes back to waiting until the report
  // arrives.
  opening.OnReconnected(true);
  EXPECT_EQ(opening.state(), State::ReadyBattle);
  ReceiveReport();
  Live(0.1f);
  EXPECT_EQ(starts(), 1);
  EXPECT_FALSE(Silence());
  EXPECT_TRUE(IsSeen(1) && IsSeen(7)) << "although their moment never came";
}

TEST_F(Openings, GiveTheFightUpWithoutTheServer) {
  FightStartController& opening = Enter(ESceneType::SCENE_TYPE_BATTLE);
  FightStartController::OnCancelCallback();
  Frames(1);
  ASSERT_TRUE(Silence());
  Silence()->panelParams->Get(0).function()->Call({});
  // Where success led back to ReadyBattle, a failure ends the opening and removes the entities.
  opening.OnReconnected(false);
  EXPECT_EQ(opening.state(), State::None);
  // The panel can still be pressed after the end, which must not bring the controller back.
  Silence()->panelParams->Get(0).function()->Call({});  // too late
  EXPECT_FALSE(FightStartController::current());
  EXPECT_TRUE(entities().entityList().empty());
}

TEST_F(Openings, LeadBackToTheRoadWhenALessonSaysSo) {
  Enter(ESceneType::SCENE_TYPE_BATTLE);
  // In Lua select('#', ...) counts the arguments, nil included, so isBack becomes true only for a
  // call with none at all.
  Run("GameUtil = {EnterGuaJi = function(...) isBack = select('#', ...) == 0 end}");
  FightStartController::OnSureCallback();
  EXPECT_FALSE(FightStartController::current());
  Run("assert(isBack)");
}

TEST_F(Openings, NeedNoReportWhereFightsAreTested) {
  Enter(ESceneType::SCENE_TYPE_BATTLE_TEST);
  // No report is received in this test, and still the fight starts and no panel appears.
  FightStartController::OnCancelCallback();
  Live(0.1f);
  EXPECT_EQ(starts(), 1);
  EXPECT_FALSE(Silence());
}

TEST_F(Openings, StopForStories) {
  FightStartController& opening = Enter(ESceneType::SCENE_TYPE_GIANT_SNAKE_BATTLE);
  ReceiveReport();
  Push(Common::GEPlayCinema, {true});  // none of a story
  Push(Common::GEStoryFightHangUp);
  opening.Execute();
  Live(0.2f);
  // Comparing the whole list also shows that the fight has not started while it is hung up.
  EXPECT_EQ(heard.ids, std::vector{int{Common::GEOperateExecute}});
  EXPECT_FALSE(IsSeen(7));
  Push(Common::GEPlayCinema, {true});
  Push(Common::GEStoryFightPutUp);
  Live(0.2f);
  EXPECT_TRUE(IsSeen(7));
  EXPECT_EQ(starts(), 1) << "it goes on by itself";
}

}  // namespace
}  // namespace Game::Logic::Fight
