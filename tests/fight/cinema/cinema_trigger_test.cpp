/*
 * Checks when a cut-scene breaks into a fight and how the fight gets going again. A test writes a
 * ConfBattleCinema row, builds a trigger on it, then changes a character's life and looks at how
 * often the callback came. The row has to stand before the trigger is built, and so have the
 * enemies it is to watch. The language test stands apart: it asks the static path lookup and needs
 * no trigger.
 */
#include "fight/cinema/cinema_trigger.h"

#include "common/settings/player_prefs_ex.h"
#include "entity/skill/bullet_manager.h"
#include "fight/cinema/cinema_manager.h"
#include "resources/assets/asset_manager.h"
#include "resources/downloads/auto_load_manager.h"
#include "tests/fight/fixture.h"
#include "tests/support/stored_assets.h"

namespace Game::Logic::Fight {
namespace {

class CinemaTriggers : public Arena {
 protected:
  /// One for group 60, whose cut-scene cannot be had: it is over at once.
  std::unique_ptr<CinemaTrigger> Set(const std::string& fields) {
    Row("ConfBattleCinema", 60, fields);
    return std::make_unique<CinemaTrigger>(60, [this] { ++finished; });
  }
  // Lets 0.15 s pass after the change, so that a cut-scene set off by it can end and report back
  // before the test looks at finished.
  static void HurtTo(int hp) {
    Character(7).UpdateHp(hp, 0);
    Live(0.15f);
  }

  int finished = 0;
};

// Each part of the string is a pair of language number and ConfTimeline row. The player's language
// 1 wins wherever it stands, so "2:10,1:11" gives row 11; without it language 2 steps in, and of
// two equal languages the later pair counts. A string with a part that is no pair gives no path at
// all and is logged, which makes the two log lines.
TEST_F(CinemaTriggers, ChooseTheCutSceneByTheLanguage) {
  PlayerPrefsEx::SetLanguage("en");  // number 1
  Row("ConfTimeline", 10, "path = 'ten'");
  Row("ConfTimeline", 11, "path = 'eleven'");
  const struct {
    const char *timeline, *path;
  } cases[] = {
      {"2:10,1:11", "eleven"},
      {"2:10,5:11", "ten"},
      {"1:11,2:10", "eleven"},
      {"2:10,2:11", "eleven"},
      {"5:10", ""},
      {"1:12", ""},
      {"", ""},
      {"2:10,11", ""},
      {"2:10:11", ""},
  };
  for (const auto& each : cases) EXPECT_EQ(CinemaTrigger::GetCinemaPath(each.timeline), each.path) << each.timeline;
  EXPECT_EQ(log.Count("ConfTimeLine配置错误，timeline字符串："), 2);
}

// The param is a share of the full life of 1000: 501 is still above one half, 500 is not. Rising
// to 800 and falling to 100 afterwards must not set it off again.
TEST_F(CinemaTriggers, WaitForAnEnemyToBecomeWeak) {
  const auto trigger = Set("path = 'Cinema/none', trigger_type = 1, monster_template = 2001, param = 0.5");
  HurtTo(501);
  EXPECT_EQ(finished, 0);
  for (const int hp : {500, 800, 100}) HurtTo(hp);
  EXPECT_EQ(finished, 1);
  EXPECT_FALSE(replay().isPaused());
  EXPECT_FALSE(Cinema::CinemaManager::GetInstance().isPlaying());
}

// The trigger is built while 7 and 8 stand. The deaths of 1, 8 and 9 leave it waiting because 7
// still lives.
TEST_F(CinemaTriggers, WaitForTheLastEnemy) {
  Add(Record(8, ECreatureType::Monster, EFightGroup::DEFENDER));
  const auto trigger = Set("path = 'Cinema/none', trigger_type = 0");
  Add(Record(9, ECreatureType::Monster, EFightGroup::DEFENDER));  // too late
  for (const int id : {1, 8, 9}) Character(id).SetDeath();
  Live(0.2f);
  EXPECT_EQ(finished, 0);
  Character(7).SetDeath();
  Live(0.2f);
  EXPECT_EQ(finished, 1);
}

// No time passes after the blow, so the cut-scene is still pending when the trigger is destroyed.
// That must end it and the pause, without calling back.
TEST_F(CinemaTriggers, TakeTheirCutSceneAlongWhenTheFightIsLeft) {
  auto trigger = Set("path = 'Cinema/none', trigger_type = 1, monster_template = 2001, param = 0.5");
  Character(7).UpdateHp(100, 0);
  ASSERT_TRUE(Cinema::CinemaManager::GetInstance().isPlaying()) << "it is on its way";
  trigger = nullptr;
  EXPECT_FALSE(Cinema::CinemaManager::GetInstance().isPlaying());
  EXPECT_FALSE(replay().isPaused());
  EXPECT_EQ(finished, 0);
}

struct CinemasInFights : CinemaTriggers, support::StoredAssets {};

TEST_F(CinemasInFights, AreSeenWithoutWhatWasStillFlying) {
  Install({{"Cinema/words",
            "return Object 'words' { CinemaData { languageDirector = 'film' }, Object 'film' { Director {} }, "
            "Director { timeline = Timeline { length = 9 } } }"}});
  Row("ConfLanguage", 1, "short_name = 'en', open_timeline_path = 'Cinema', open_timeline = 'none'");
  AddBullets();
  const auto trigger = Set("path = 'Cinema/words', trigger_type = 1, monster_template = 2001, param = 0.5");
  EXPECT_TRUE(Play(FIGHT_ACTION_ADD_BULLET, {91, 5}));
  Character(7).UpdateHp(100, 0);
  EXPECT_TRUE(Entity::BulletManager::GetInstance().GetBullet(5));
  // The asset managers need frames of their own to deliver the scene. 100 frames of 0.05 s are 5
  // s, less than the timeline's 9, so it must still be playing below.
  for (int frame = 0; frame < 100; ++frame) {
    Live(0.05f);
    Common::AutoLoadManager::GetInstance().UpdateFrame(0);
    Common::AssetManager::GetInstance().UpdateFrame(0);
  }
  EXPECT_TRUE(log.Has("PlayCinema path"));
  EXPECT_FALSE(Entity::BulletManager::GetInstance().GetBullet(5));
  EXPECT_TRUE(Cinema::CinemaManager::GetInstance().isPlaying()) << "also without a film in this language";
}

// Without a path the callback comes inside UpdateHp itself, with no frame in between. A template
// that nobody in the arena has is reported while the trigger is being built.
TEST_F(CinemaTriggers, NeverKeepAFightWithoutCutSceneWaiting) {
  auto trigger = Set("trigger_type = 1, monster_template = 2001, param = 0.5");
  Character(7).UpdateHp(1, 0);
  EXPECT_EQ(finished, 1);
  Run("ConfBattleCinema[61] = {id = 61, path = 'Cinema/none', trigger_type = 1, monster_template = 4, param = 1}");
  trigger = std::make_unique<CinemaTrigger>(61, [this] { ++finished; });
  EXPECT_TRUE(log.Has("monster not found. monsterGroup:61, templateId:4"));
}

}  // namespace
}  // namespace Game::Logic::Fight
