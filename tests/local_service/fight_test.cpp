/*
 * Plays whole fights to check that the seed alone decides their course, at three frame rates, and
 * that they log nothing worse than plain messages.
 */
#include "tests/local_service/fixture.h"

namespace Game::LocalService {
namespace {

const std::vector<int> kHeroes{1001, 1002, 1003, 1004, 1005}, kMonsters{2006, 2001, 2002, 2004, 2005};

/// All that the client hears of a fight of 5 against 5.
std::string Fight(std::uint64_t seed, float frame) {
  // The singletons go first so that no state of an earlier fight remains, and the seed is set
  // before Battle can draw from it.
  Common::Singletons::DestroyAll();
  engine::Random::Seed(seed);
  Battle battle;
  battle.Start(Battle::Team(kHeroes, 10), Battle::Team(kMonsters, 12));
  for (float time = 0; time < 100 && !battle.over(); time += frame) battle.Frame(frame);
  EXPECT_TRUE(battle.over());
  std::set<int> skills, buffs;
  for (const PBProto::FightAction& action : battle.actions) {
    if (action.action_type == PBProto::EFightActionType::FIGHT_ACTION_USE_SKILL) skills.insert(action.int_param[0]);
    if (action.action_type == PBProto::EFightActionType::FIGHT_ACTION_INSERT_BUFF) buffs.insert(action.int_param[1]);
  }
  EXPECT_GE(skills.size(), 12u);
  EXPECT_GE(buffs.size(), 8u);
  return battle.heard;
}

TEST_F(LocalFight, TheSameSeedTellsTheSameStory) {
  std::set<std::string> beginnings;
  for (const float rate : {15.0f, 30.0f, 60.0f}) {
    SCOPED_TRACE(rate);
    const std::string heard = Fight(7, 1 / rate);
    EXPECT_TRUE(Fight(7, 1 / rate) == heard);
    EXPECT_FALSE(Fight(8, 1 / rate) == heard);
    // Whole fights are compared only at equal rates; across rates just this beginning must agree,
    // so the set ends with one entry.
    beginnings.insert(heard.substr(0, heard.find("1102:")));  // up to the first report
  }
  EXPECT_EQ(beginnings.size(), 1u);
  for (const auto& line : log.lines) EXPECT_EQ(line.kind, engine::LogKind::Log) << line.text;
}

}  // namespace
}  // namespace Game::LocalService
