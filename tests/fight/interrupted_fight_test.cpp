/*
 * Breaks off fights at awkward moments and checks that nothing of them goes on. Every moment is
 * combined with every way to end, fifteen runs in all, and each run begins with Start, which
 * clears what the last one left. Afterwards the clock, the pauses, the bullets, the report id and
 * the fighters' states must be back to normal. A second test covers a fight that was announced but
 * never begun.
 */
#include "common/settings/player_prefs_ex.h"
#include "entity/character_skills.h"
#include "entity/fsm/character_state_cast_skill.h"
#include "entity/skill/bullet_manager.h"
#include "entity/skill/freeze_frame_type.h"
#include "tests/fight/fixture.h"

namespace Game::Logic::Fight {
namespace {

/// Fights at twice the speed, of which something is always left to play.
class InterruptedFights : public Arena {
 protected:
  InterruptedFights() {
    PlayerPrefsEx::SetBattleSpeed(2);
    Row("ConfSkill", 50, "keep_time = 1, target = 4, freez = 1, frzeffect_time = 1, action_groups = {}");
    AddBullets();
    Run("GameDataMgr = {FightMgr = {GetCurFightArtifactStopTickTypeIsOpen = function() return true end}}"
        "package.preload['GameConfig/Data/ConfArtifact'] = function() ConfArtifact = {keys = {}} end");
    // The function is kept instead of called, so that the test can report the end of the
    // presentation after the fight has ended.
    Common::ClientEventManager::GetInstance().RegisterEvent(
        Common::GEArtifactEffect, [this](const Common::ClientEvent& event) { shown = event.GetParam(1).function(); });
  }
  // The speed is a setting that outlives the fixture, so later tests would run with it too.
  ~InterruptedFights() override { PlayerPrefsEx::SetBattleSpeed(1); }

  void Start() {
    Common::MapManager::GetInstance().LoadSceneByIdCoroutine(2, nullptr, false);
    entities().RemoveAllEntity();
    replay().Clear(true);
    Add(Record(1)).skills().Begin();
    Add(Record(3, Common::ECreatureType::Artifact)).skills().Begin();
    Add(Record(7, Common::ECreatureType::Monster, Common::EFightGroup::DEFENDER));
    Push(Common::GEFightPrepare);
    // Frames are a fifth of a second apart, so the second is due after 50 seconds and the fight
    // cannot end by itself during a run.
    Begin(Report({Frame(0, {}), Frame(250, {Act(FIGHT_SHIELD, {1})})}));
    Go(0.1f);
  }

  core::Function shown;  // tells that the artifact's presentation is over
};

TEST_F(InterruptedFights, LeaveNothingRunning) {
  const std::pair<const char*, std::function<void()>> moments[] = {
      {"in a cut-scene", [] { replay().Pause(EReplayPause::Cinema); }},
      {"in a freeze frame", [] { FreezeFrameManager::GetInstance().FreezeFrame(5); }},
      {"before a cast that waits for the end of a run",
       [] {
         // The cast has to wait until the run is over, and the replay is held for it meanwhile.
         Character(1).SetCurrentStateId(ID::RUN);
         Play(FIGHT_ACTION_USE_SKILL, {50, static_cast<int>(Skill::EFreezeFrameType::NORMAL), 1});
       }},
      {"while an artifact shows what it is",
       [] {
         Play(FIGHT_ACTION_USE_SKILL, {50, 0, 1}, 7, 3);
       }},
      {"with a bullet in the air",
       [] {
         Play(FIGHT_ACTION_ADD_BULLET, {91, 5});
       }},
  };
  const std::pair<const char*, std::function<void()>> ends[] = {
      {"aborted", [] { Push(Common::GEFightAbort); }},
      {"skipped", [] { Push(Common::GEFightStop); }},
      {"left", [] { Common::MapManager::GetInstance().LoadSceneByIdCoroutine(1, nullptr, false); }},
  };
  for (const auto& [moment, begin] : moments) {
    for (const auto& [how, end] : ends) {
      SCOPED_TRACE(std::string(how) + " " + moment);
      Start();
      EXPECT_EQ(engine::Clock::timeScale, 2);
      begin();
      // Makes sure that there is something to interrupt: a held replay or, in the last case,
      // bullet 5.
      EXPECT_TRUE(replay().isPaused() || Entity::BulletManager::GetInstance().GetBullet(5));
      end();
      Go(3);
      // The presentation may report its end long after the fight is gone, and that must not
      // disturb anything. The exchange empties shown first, so the next run cannot call this
      // function again.
      if (shown) std::exchange(shown, nullptr)->Call({});
      Go(0.5f);
      // The battle speed is still set to 2; only a running fight may apply it.
      EXPECT_EQ(engine::Clock::timeScale, 1);
      EXPECT_FALSE(replay().isFighting() || replay().isPaused() || FreezeFrameManager::GetInstance().IsFrozen());
      EXPECT_FALSE(Entity::BulletManager::GetInstance().GetBullet(5));
      EXPECT_EQ(replay().fightReportId(), "");
      for (const Entity::EntityBase* const each : entities().entityList()) {
        EXPECT_EQ(Character(each->entityId()).currentStateId(), ID::STAND) << each->entityId();
      }
    }
  }
}

TEST_F(InterruptedFights, AreForgottenWhenThePlayerGoesElsewhereBeforeTheyBegin) {
  Start();
  replay().Clear(true);
  replay().SetFightReportId("fight");
  replay().SetFightSceneId(2);
  // Entering the map of the fight keeps its id, as the fight is still to begin there. Any other
  // map drops it.
  Common::MapManager::GetInstance().LoadSceneByIdCoroutine(2, nullptr, false);
  EXPECT_EQ(replay().fightReportId(), "fight");
  Common::MapManager::GetInstance().LoadSceneByIdCoroutine(1, nullptr, false);
  EXPECT_EQ(replay().fightReportId(), "");
}

}  // namespace
}  // namespace Game::Logic::Fight
