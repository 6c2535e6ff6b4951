/*
 * Plays complete fights in the running client and checks their events, texts and leftovers. Watch
 * starts the client, registers Ears for the three milestones of a fight and has a script play the
 * named recording; Until then runs frames until a condition holds. Watch is called once in a test,
 * and further fights are asked for through the script, so the list of heard events grows across
 * them.
 */
#include "common/events/client_event_manager.h"
#include "entity/character_entity.h"
#include "entity/entity_manager.h"
#include "fight/action_report_manager.h"
#include "fight/headinfo/c_head_name_panel.h"
#include "fight/headinfo/ui_head_info.h"
#include "fight/start/fight_start_controller.h"
#include "tests/support/battle.h"
#include "tests/support/client.h"
#include "ui/game_ui_manager.h"
#include "world/scene/map_manager.h"

namespace Game::Logic::Fight {
namespace {

using Common::ClientEvent;
using Common::GameUIManager;

/// The whole game, whose scripts stand in for the server.
class WholeFights : public support::Client {
 protected:
  void Watch(const std::string& name) {
    Start();
    auto& events = Common::ClientEventManager::GetInstance();
    // Registered before the script runs, since its first event would otherwise be missed.
    for (const int id : {Common::GEFightPrepare, Common::GEFightStarted, Common::GEFightOver}) {
      events.RegisterEvent(id, engine::Bind<&Ears::Hear>(&ears_));
    }
    Run("require('GameLogic/Common/RecordedFight')"
        "Game.State.GameStateManager.GetInstance():TranslateTo('StateBattle') RecordedFight.Watch('" +
        name + "')");
  }
  /// Frames until it is so; false when it never is.
  static bool Until(float seconds, const std::function<bool()>& done) {
    // Counts game time, not real time: 20 seconds are about 400 frames of 0.05. The condition is
    // asked before each frame, so one that already holds costs no frame.
    for (float time = 0; time < seconds; time += 0.05f) {
      if (done()) return true;
      Frames(1, 0.05f);
    }
    return false;
  }
  static ActionReportManager& replay() { return ActionReportManager::GetInstance(); }

  const std::vector<int>& heard() const { return ears_.heard; }

 private:
  struct Ears : engine::Object {
    void Hear(const ClientEvent& event) { heard.push_back(event.eventId()); }
    std::vector<int> heard;
  };
  Ears ears_;
};

TEST_F(WholeFights, AreOpenedShownAndEndWithTheirResult) {
  Watch("Toll");
  ASSERT_TRUE(Until(20, [] { return replay().isFighting(); }));
  // The exact list also proves that nothing was announced twice and that the fight is not over
  // yet.
  EXPECT_EQ(heard(), (std::vector<int>{Common::GEFightPrepare, Common::GEFightStarted}));
  for (const auto* const entity : Entity::EntityManager::GetInstance().entityList()) {
    EXPECT_TRUE(entity->isVisible()) << entity->entityId();
  }

  auto* const texts = dynamic_cast<CHeadNamePanel*>(GameUIManager::GetInstance().GetPanel("head_name_panel"));
  ASSERT_TRUE(texts);
  std::size_t most = 0;
  EXPECT_TRUE(Until(60, [&] {
    // Texts come and go, so the condition itself, which runs before each frame, keeps the highest
    // number seen.
    most = std::max(most, texts->shownTexts().size());
    return heard().back() == Common::GEFightOver;
  }));
  EXPECT_GT(most, 2u);
  EXPECT_EQ(engine::Clock::timeScale, 1);
}

TEST_F(WholeFights, TellHowHardTheBlowWasThatKills) {
  Watch("Toll");
  std::string numbers;
  const auto note = engine::Delegate<const ClientEvent&>::While(
      &log, [&](const ClientEvent& event) { numbers += event.GetParameter<std::string>(2) + " "; });
  Common::ClientEventManager::GetInstance().RegisterEvent(Common::GEFloatText, note);
  // Nothing has been heard at first, and back() on an empty vector is undefined, so emptiness is
  // asked before.
  EXPECT_TRUE(Until(60, [&] { return !heard().empty() && heard().back() == Common::GEFightOver; }));
  // The space put behind each text keeps -1970 from passing for -197.
  EXPECT_NE(numbers.find("-197 "), numbers.npos) << numbers;
}

TEST_F(WholeFights, AreSeenAlsoWhileTheyAreTested) {
  Start();
  Run("Game.State.GameStateManager.GetInstance():TranslateTo('StateBattle')");
  // The same team fights on both sides. Watch is not used, so no events are heard; the proof of a
  // fight is a character with less than its full hp.
  const auto one = support::Battle::Team({1001}, 10);
  support::Battle::Send(PBProto::ID_FIGHT_START_TEST_BATTLE, PBProto::ChangeScene_C2S{{}, 3, one, one});
  EXPECT_TRUE(Until(30, [] {
    return std::ranges::any_of(Entity::EntityManager::GetInstance().characters(),
                               [](const auto* each) { return each->hp < each->maxHp; });
  }));
}

TEST_F(WholeFights, DoNotBeginAfterTheyWereAborted) {
  Watch("Toll");
  for (const int frames : {0, 20}) {  // while the map is still being loaded, and later
    SCOPED_TRACE(frames);
    Run("RecordedFight.Watch('Toll')");
    // Waits for the moment when both controller and report are there, which is when a start could
    // follow.
    ASSERT_TRUE(Until(20, [] { return FightStartController::current() && replay().isReceiveActionReport(); }));
    Frames(frames);
    Common::ClientEventManager::GetInstance().PushEvent(Common::GEFightAbort);
    Frames(400);
    // The list is not emptied between the rounds, so 0 covers the fights asked for so far, the one
    // from Watch included.
    EXPECT_EQ(std::ranges::count(heard(), Common::GEFightStarted), 0);
    EXPECT_FALSE(GameUIManager::GetInstance().IsPanelVisible("offline_panel"));
  }
}

/// Such as after two clicks.
TEST_F(WholeFights, GiveWayToTheNextOneAtAnyMoment) {
  Watch("Toll");
  // With 0 both recordings are asked for within the same frame; the larger numbers let the first
  // one get further. From the second round on, Toll itself has to replace a Milestone that is
  // being fought.
  for (const int frames : {0, 1, 3, 10, 20, 39}) {
    SCOPED_TRACE(frames);
    Run("RecordedFight.Watch('Toll')");
    Frames(frames);
    Run("RecordedFight.Watch('Milestone')");
    ASSERT_TRUE(Until(20, [] { return replay().isFighting(); }));
    // Fighters left over from Toll would raise the count above 4.
    EXPECT_EQ(Entity::EntityManager::GetInstance().entityList().size(), 4u);
    EXPECT_EQ(replay().fightReportId(), "Milestone");
  }
}

TEST_F(WholeFights, LeaveNothingBehindWhenThePlayerGoes) {
  Watch("Toll");
  ASSERT_TRUE(Until(20, [] { return replay().isFighting(); }));
  Frames(40, 0.05f);
  Common::MapManager::GetInstance().LoadSceneById(1, {});
  // Asked before another frame has run: leaving the map ends the fight at once.
  EXPECT_FALSE(replay().isFighting());
  Frames(60, 0.05f);
  // Leaving is not finishing, so no result may be announced in the three seconds after it.
  EXPECT_EQ(std::ranges::count(heard(), Common::GEFightOver), 0);
  EXPECT_EQ(engine::Clock::timeScale, 1);
  EXPECT_FALSE(FightStartController::current());
}

}  // namespace
}  // namespace Game::Logic::Fight
