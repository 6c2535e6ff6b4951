/*
 * Sends a character into its cast state and checks when it leaves again: when the skill's time is
 * up, when the target dies, after a freeze, or when the model or the skills change. The Casting
 * fixture writes the rows, begins the hero's skills and lets a little time pass, so a test can
 * cast straight away. Artifacts adds a third entity whose cast stops the clock and pauses the
 * action reports. There a script answers whether the stop is still wanted, and an event hands the
 * test a function, kept in show, with which the presentation goes on.
 */
#include "common/settings/player_prefs_ex.h"
#include "entity/character_animations.h"
#include "entity/character_skills.h"
#include "entity/fsm/character_state_cast_skill.h"
#include "entity/fsm/character_state_last_cast.h"
#include "entity/skill/artifact_skill_info.h"
#include "entity/skill/skill_manager.h"
#include "fight/action_report_manager.h"
#include "fight/cinema/cinema_manager.h"
#include "net/proto/enumerations.h"
#include "tests/entity/fixture.h"

namespace Game::Logic::Skill {
namespace {

using Entity::CharacterEntity;
using Entity::ECreatureType;
using Entity::FSM::CharacterStateCastSkill;

/// A hero whose skill 7 lasts a second.
struct Casting : Entity::Map {
  Casting() {
    Row("ConfSkill", 7,
        "keep_time = 1, target = 4, distance = 2, end_type = 1, freez = 1, frzeffect_time = 0.75, "
        "action_groups = {{animation_id = 7, single_action = {3}}, {animation_id = 8}}");
    Row("ConfSkillAnimation", 7, "skill_action = 'attack'");
    hero.skills().Begin();
    Live(0.05f);
  }
  // The state must be entered first, since the skill is given to whatever state object is current
  // then. The cast to a reference throws if the hero did not get into CAST_SKILL, so a refused
  // change of state cannot pass unnoticed. The target is entity 2, the enemy below.
  CharacterStateCastSkill& Cast(int skillId, EFreezeFrameType freeze = EFreezeFrameType::NONE) {
    hero.SetCurrentStateId(ID::CAST_SKILL);
    auto& state = dynamic_cast<CharacterStateCastSkill&>(*hero.characterStateManager().GetCurrentState());
    state.CastSkill(skillId, 2, skillId, {}, freeze);
    return state;
  }
  // Members are built before the body of the constructor runs, in the order of their declaration.
  // That is why the constructor may already use hero although it stands further down.
  CharacterEntity& hero = Add(Record(1));
  CharacterEntity& enemy = Add(Record(2, ECreatureType::Monster, Common::EFightGroup::DEFENDER));
};

TEST_F(Casting, ACastLastsAsLongAsItsSkill) {
  EXPECT_EQ(Cast(7).GetSkillID(), 7);
  EXPECT_EQ(View(hero).played.back(), "then " + hero.animations().NameOf(ID::STAND_BATTLE));
  // 0.95 seconds are just short of keep_time = 1, and the 0.1 that follow bring the sum to 1.05,
  // just past it.
  Live(0.95f);
  EXPECT_EQ(hero.currentStateId(), ID::CAST_SKILL);
  Live(0.1f);
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
}

TEST_F(Casting, ACastMayEndWithItsTarget) {
  Cast(7);
  // Only a twentieth of the second passes after this, so it must be the target's death that ends
  // the cast, not the skill's own time.
  enemy.SetCurrentStateId(ID::DEATH);
  Live(0.05f);
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
}

TEST_F(Casting, TheTimeOfAFreezeCanBeLeftOut) {
  // CUTOFF takes frzeffect_time off the cast: 1 - 0.75 leaves 0.25 seconds. At 0.2 the hero still
  // casts, at 0.3 he stands.
  Cast(7, EFreezeFrameType::CUTOFF);
  Live(0.2f);
  EXPECT_EQ(hero.currentStateId(), ID::CAST_SKILL);
  Live(0.1f);
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
}

TEST_F(Casting, AnotherModelEndsTheCastAndKeepsTheSkills) {
  hero.skills().AddAll({7, 100103});
  SkillManager& skills = *hero.skills().manager();
  // Kept as a pointer, because the passive skill has to remain the very same object when the model
  // changes. Of skill 7 only its presence and the distance from its row are asked, so it may be
  // made anew.
  const SkillBase* const passive = skills.GetSkill(100103);
  const CharacterStateCastSkill& state = Cast(7);
  skills.OnEntityModelChanged();
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
  // The state must let go of its skill as the cast ends, or it would go on pointing at one that
  // the manager may have replaced.
  EXPECT_EQ(state.skill(), nullptr);
  EXPECT_EQ(skills.GetSkill(100103), passive);
  ASSERT_NE(skills.GetSkill(7), nullptr);
  EXPECT_FLOAT_EQ(skills.GetSkill(7)->distance(), 2);

  Cast(7);
  hero.skills().Begin();  // with other skills
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
}

TEST_F(Casting, TheLastingAnimationOfABuffIsEachOnesOwn) {
  Row("ConfBuff", 50, "lasting_animation = 'dance'");
  const auto state = [](CharacterEntity& character) -> Entity::FSM::CharacterStateLastCast& {
    return dynamic_cast<Entity::FSM::CharacterStateLastCast&>(*character.characterStateManager().Create(ID::LAST_CAST));
  };
  // Create hands out the object that the hero enters on the next line, so the buffId set here is
  // in force on entry. The enemy's state has its own buffId, still zero, and reports that in the
  // log.
  state(hero).buffId = 50;
  hero.SetCurrentStateId(ID::LAST_CAST);
  EXPECT_EQ(View(hero).played.back(), "dance");
  EXPECT_FALSE(hero.SetDirection(engine::kRight, 0, false));
  enemy.SetCurrentStateId(ID::LAST_CAST);
  EXPECT_TRUE(log.Has("CharacterStateLastCast buffid is zero."));
  Live(0.05f);  // nobody has such a buff
  EXPECT_EQ(hero.currentStateId(), ID::STAND);
}

/// An artifact with skill 7 whose presentation a script shows.
struct Artifacts : Casting {
  Artifacts() {
    artifact.skills().Begin();
    // The function reads the global stops each time it is called, so a test changes the answer
    // with a plain assignment.
    Run("GameDataMgr = {FightMgr = {GetCurFightArtifactStopTickTypeIsOpen = function() return stops end}} stops = "
        "true");
    // With a loader in package.preload, require finds this empty table without looking for a file.
    // Tests then add the row they need.
    Run("package.preload['GameConfig/Data/ConfArtifact'] = function() ConfArtifact = {keys = {}} end");
    Common::ClientEventManager::GetInstance().RegisterEvent(
        Common::GEArtifactEffect, [this](const Common::ClientEvent& event) { show = event.GetParam(1).function(); });
  }
  void Present() {
    artifact.SetCurrentStateId(ID::CAST_SKILL);
    dynamic_cast<CharacterStateCastSkill&>(*artifact.characterStateManager().GetCurrentState())
        .CastSkill(7, 2, 0, {2}, EFreezeFrameType::NONE);
  }
  static bool IsPaused() { return Fight::ActionReportManager::GetInstance().isPaused(); }

  CharacterEntity& artifact = Add(Record(3, ECreatureType::Artifact));
  core::Function show;
};

TEST_F(Artifacts, TheFightStandsStillWhileAnArtifactActs) {
  Row("ConfArtifact", artifact.templateId(), "artifact_skill_effect_time = 0.5");
  Present();
  EXPECT_EQ(engine::Clock::timeScale, 0);
  EXPECT_TRUE(IsPaused());
  ASSERT_TRUE(show);
  show->Call({});
  // Counted from the call of show, 0.4 seconds fall short of the row's 0.5 and 0.6 exceed it.
  Live(0.4f);
  EXPECT_EQ(artifact.currentStateId(), ID::CAST_SKILL);
  Live(0.2f);
  EXPECT_EQ(artifact.currentStateId(), ID::STAND);
  EXPECT_EQ(engine::Clock::timeScale, 1);
  EXPECT_FALSE(IsPaused());
}

TEST_F(Artifacts, TheFightGoesOnAtTheSpeedThatWasChosenMeanwhile) {
  Fight::ActionReportManager::CreateInstance();
  Common::ClientEventManager::GetInstance().PushEvent(Common::GEFightStarted);
  Present();
  // A speed chosen during the stop must neither start the clock at once nor be lost: timeScale
  // stays 0 until the artifact leaves its cast, then becomes 2 and not the 1 it had before.
  PlayerPrefsEx::SetBattleSpeed(2);
  EXPECT_EQ(engine::Clock::timeScale, 0);
  artifact.characterStateManager().SetCurrentID(ID::STAND, true);
  EXPECT_EQ(engine::Clock::timeScale, 2);
  PlayerPrefsEx::SetBattleSpeed(1);
}

TEST_F(Artifacts, TheFightGoesOnWhateverBecomesOfThem) {
  // Removal has to come last. Each turn of the loop begins by setting the artifact's state, and
  // after RemoveEntity(3) there is no artifact left to set it on.
  const std::function<void()> kEnds[] = {
      [&] {
        Run("stops = false");
        show->Call({});
      },
      [&] { artifact.characterStateManager().SetCurrentID(ID::STAND, true); },
      [&] { entities().RemoveEntity(3); },
  };
  for (const auto& end : kEnds) {
    Run("stops = true");
    artifact.characterStateManager().SetCurrentID(ID::STAND, true);
    Present();
    EXPECT_TRUE(IsPaused());
    end();
    EXPECT_EQ(engine::Clock::timeScale, 1);
    EXPECT_FALSE(IsPaused());
  }
  // The function still belongs to the last turn, whose artifact has been removed. Calling it must
  // not reach for that entity or pause anything again.
  show->Call({});  // too late
  EXPECT_FALSE(IsPaused());
}

TEST_F(Artifacts, AChargedOneAndACutSceneStopNothing) {
  Cinema::CinemaManager::GetInstance().PlayCinema("Cinema/none", {}, {});
  Present();
  EXPECT_TRUE(log.Has("Use Artifact Skill when playing cinema. id:7"));
  // Ends the cinema, so that the second cast is held back by if_charge alone.
  Cinema::CinemaManager::DestroyInstance();
  Row("ConfArtifact", artifact.templateId(), "if_charge = 1");
  Present();
  EXPECT_FALSE(show);
  EXPECT_FALSE(IsPaused());
}

}  // namespace
}  // namespace Game::Logic::Skill
