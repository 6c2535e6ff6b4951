/*
 * Checks fights that are written down as Lua stories. RecordedFight.Read turns such a story into a
 * start message, a report and a summary of its course, while Referee.Decide makes up a story of
 * its own from two teams. Scripts leave their results in globals, from which Text brings them to
 * C++. The first test plays whole reports at several frame rates and speeds; the others look only
 * at what the scripts produced.
 */
#include "entity/character_skills.h"
#include "net/proto/fight_start_messages.h"
#include "tests/fight/fixture.h"

namespace Game::Logic::Fight {
namespace {

/// The fights that the sample game has as text.
class RecordedFights : public Arena {
 protected:
  struct Fight {
    PBProto::FightStart_S2C start;
    PBProto::FightReport_S2C report;
  };
  // Both messages leave Lua as encoded strings in the globals start and report, so a later Read
  // overwrites them; the result holds decoded copies.
  static Fight Read(const std::string& name) {
    Run("require 'GameLogic/Common/RecordedFight' start, report = RecordedFight.Read(require('Fights/" + name + "'))");
    return {PBProto::Decode<PBProto::FightStart_S2C>(Text("start")),
            PBProto::Decode<PBProto::FightReport_S2C>(Text("report"))};
  }
  static std::string Text(const char* global) {
    script::LuaState& state = *script::LuaInstance::Instance().Get();
    state.GetGlobal(global);
    // The text is copied before its value leaves the Lua stack, and the Pop brings the stack back
    // to its former height.
    std::string text = state.ToString(-1);
    state.Pop(1);
    return text;
  }

  /// What is left of everybody, and who died when.
  std::string Watch(const Fight& fight, float frame, float speed) {
    entities().RemoveAllEntity();
    for (const auto& team : {fight.start.attacker_team, fight.start.defender_team}) {
      for (const PBProto::Actor& actor : team->actor) {
        PBProto::PBEntity record = Record(actor.actor_id);
        record.template_id = actor.hero_tid;
        // The first capability is the health in thousandths, so 500000 becomes 500. A fighter
        // without capabilities makes at throw.
        record.max_hp = record.hp = actor.capability.at(0).value / 1000;
        record.position = PBProto::PBPosition{{}, static_cast<float>(actor.posx) * 0.001f, 0, 0};
        Add(record).skills().Begin();
      }
    }
    std::string seen;
    // The handler writes to a local variable, so it must be unregistered before Watch returns. It
    // is kept under a name because the same delegate has to be handed over for that.
    const auto note = engine::Delegate<const Common::ClientEvent&>::While(
        &heard,
        [&](const Common::ClientEvent& event) { seen += std::to_string(event.GetParameter<int>(1)) + " dies, "; });
    Common::ClientEventManager::GetInstance().RegisterEvent(Common::GENoticeFightKill, note);
    engine::Clock::timeScale = speed;
    replay().Clear(true);
    Begin(fight.report);
    // The limit turns a fight that never ends into a failed comparison instead of a test that
    // hangs.
    for (int i = 0; replay().isFighting() && i < 10000; ++i) {
      entities().Foreach([&](Entity::EntityBase* each) {
        auto* const character = dynamic_cast<Entity::CharacterEntity*>(each);
        // Entries are overwritten but not erased, so somebody who leaves the fight early stays in
        // the summary with the last health seen.
        hp_[character->entityId()] = character->hp;
        return true;
      });
      Go(frame, frame);
    }
    // The exchange leaves hp_ empty, so the next fight does not inherit anybody from this one.
    for (const auto& [id, hp] : std::exchange(hp_, {})) seen += std::to_string(id) + ": " + std::to_string(hp) + ", ";
    Common::ClientEventManager::GetInstance().UnRegisterEvent(Common::GENoticeFightKill, note);
    return seen;
  }

  // Last health seen of each fighter. The map is ordered by id, so equal fights give equal text.
  std::map<int, std::int64_t> hp_;
};

TEST_F(RecordedFights, EndTheSameHoweverFastTheyAreShown) {
  for (const auto* name : {"Toll", "Milestone", "Neighbours"}) {
    const Fight fight = Read(name);
    const std::string expected = Watch(fight, 1 / 30.0f, 1);
    // Without a death the comparisons below would say little about the course of the fight.
    EXPECT_NE(expected.find("dies"), expected.npos);
    // At 15 frames a second and speed 4 an update covers 4/15, about 0.27 seconds of the fight,
    // which is longer than the 0.2 between two report frames. At 60 and speed 1 it covers about
    // 0.017.
    for (const auto& [rate, speed] : {std::pair(15, 1), {60, 1}, {15, 4}, {60, 2}}) {
      EXPECT_EQ(Watch(fight, 1.0f / static_cast<float>(rate), static_cast<float>(speed)), expected)
          << name << " at " << rate << " frames a second, speed " << speed;
    }
  }
}

TEST_F(RecordedFights, TellTheirCourseEvenToWhoeverSkipsThem) {
  for (const auto& [name, course] : {std::pair("Milestone", "3 of 3 in 19.52"), {"Toll", "0 of 3 in 7.87"}}) {
    Read(name);
    // require hands back the table it loaded for the first Read, so a second Read of the same
    // table must still work. Here only the third result, the course, is wanted.
    Run("_, _, course = RecordedFight.Read(require('Fights/" + std::string(name) + "'))");
    // Gives the fallen heroes, the number of heroes and the length in seconds: nobody falls in
    // Toll, all three do in Milestone.
    Run("course = course.fallen .. ' of ' .. #course.heroes .. ' in ' .. course.seconds");
    EXPECT_EQ(Text("course"), course);
  }
}

TEST_F(RecordedFights, CountOnlyWhatWasThereToTakeAndToMend) {
  Run(R"(require 'GameLogic/Common/RecordedFight'
    _, report, course = RecordedFight.Read { name = 'Toll', map = 2, won = true,
      heroes = { { hero = 1001, level = 1, health = 500, place = { 0, 0 } }, { hero = 1003, level = 1, place = { -2, 0 } } },
      enemies = { { hero = 2001, level = 1, health = 80, place = { 2, 0 } } },
      story = { { 1, 'Ulm', 'heals', 'Brannor', 90, 6 }, { 2, 'Mossling', 'hits', 'Brannor', 70, 21 },
        { 3, 'Ulm', 'heals', 'Brannor', 90, 6 }, { 4, 'Ulm', 'hits', 'Mossling', 20, 5 },
        { 5, 'Brannor', 'hits', 'Mossling', 900, 1 } } }
    course = table.concat(course.dealt, ', ') .. ' dealt, ' .. table.concat(course.mended, ', ') .. ' mended')");
  // The first heal meets full health and mends 0. After the hit of 70 the second heal of 90 finds
  // only 70 to mend. Ulm's 20 leaves Mossling 60 of 80, so Brannor's blow of 900 counts as 60. The
  // numbers stand in the order of the heroes.
  EXPECT_EQ(Text("course"), "60, 20 dealt, 0, 70 mended");
  const auto report = PBProto::Decode<PBProto::FightReport_S2C>(Text("report"));
  EXPECT_EQ(report.attacker_damage_stat.at(0).total_damage_dps, 60) << "which says who stands first among the winners";
}

TEST_F(RecordedFights, RenewABuffThatSomebodyHasUntilTheyFall) {
  Run(R"(require 'GameLogic/Common/RecordedFight'
    _, report = RecordedFight.Read { name = 'Toll', map = 2, won = true,
      heroes = { { hero = 1001, level = 1, place = { 0, 0 } }, { hero = 1003, level = 1, place = { -2, 0 } } },
      enemies = { { hero = 2001, level = 1, place = { 2, 0 } } },
      story = { { 1, 'Brannor', 'gets', 7, 2 }, { 2, 'Brannor', 'gets', 7, 2 }, { 2, 'Brannor', 'gets', 8, 2 },
        { 3, 'Brannor', 'gets', 8, 2 }, { 4, 'Ulm', 'gets', 2, 5, 'Brannor' },
        { 4.5, 'Mossling', 'hits', 'Brannor', 9000, 21 }, { 6, 'Mossling', 'runs', 0, 0 } } })");
  std::string seen;
  for (const PBProto::Frame& frame : PBProto::Decode<PBProto::FightReport_S2C>(Text("report")).frame) {
    for (const PBProto::FightAction& action : frame.action) {
      // Deletions and deaths are noted before the check for insertions, because only insertions
      // are read for a buff id and a count of layers.
      if (action.action_type == PBProto::EFightActionType::FIGHT_ACTION_DELETE_BUFF) seen += "ends ";
      if (action.action_type == PBProto::EFightActionType::FIGHT_ACTION_DEAD) seen += "dies";
      if (action.action_type != PBProto::EFightActionType::FIGHT_ACTION_INSERT_BUFF) continue;
      seen += std::to_string(action.int_param.at(0)) + " x" + std::to_string(action.int_param.at(3)) + " ";
    }
  }
  // Buff 7 is renewed under id 1 with a second layer, buff 8 under id 2 with a single one. The
  // first end is buff 7 at second 4, two seconds after its renewal. Ulm then gets id 3 from
  // Brannor, whose fall at 4.5 ends both his own buff 8 and that shield before his death is told.
  EXPECT_EQ(seen, "1 x1 1 x2 2 x1 2 x1 ends 3 x1 ends ends dies")
      << "moss adds up, a toll does not, and Ulm has no shield without Brannor";
}

TEST_F(RecordedFights, KeepWhatIsSaidOfBuffsWhenTheyAreDecidedHere) {
  // A story line holds time, who, does, what, amount and action. While buff 1 protects Brannor,
  // the strongest blow of action 26 must stay below three quarters of the weakest one without it,
  // so that mere scatter cannot pass for protection. Reading the decided fight back also proves
  // that its story keeps to the rules of a recorded one.
  Run(R"(require "GameLogic/Common/RecordedFight" require "GameLogic/Common/Referee"
    local fight = Referee.Decide { name = "Boss", map = 2,
      heroes = { { hero = 1001, level = 40, place = { -2, 0 } }, { hero = 1003, level = 40, place = { -2, 1 } } },
      enemies = { { hero = 2006, level = 40, place = { 2, 0 } } } }
    RecordedFight.Read(fight)  -- nobody does anything after their fall
    local door, weakest, strongest, soup, shared = 0, math.huge, 0, {}, false
    for _, line in ipairs(fight.story) do
      local time, who, does, what, amount, action = table.unpack(line)
      if who == "Brannor" and does == "gets" and what == 1 then door = time + amount end
      if who == "Old Milestone" and what == "Brannor" and action == 26 then
        if time < door then strongest = math.max(strongest, amount) else weakest = math.min(weakest, amount) end
      end
      if does == "heals" and action == 0 then soup[amount] = true end
      shared = shared or who == "Old Milestone" and what == "Brannor" and action == 0
    end
    seen = (strongest > 0 and strongest < 0.75 * weakest and "less behind the door, " or "") ..
      (shared and "some for Ulm, " or "") .. "soup " .. tostring(next(soup)))");
  EXPECT_EQ(Text("seen"), "less behind the door, some for Ulm, soup 160");
}

TEST_F(RecordedFights, LetNobodyStrikeWhoIsInIceInABubbleOrDazzled) {
  // Each controlling buff notes until when its owner is held, and a hit or heal by that owner
  // before then is written down by name and time. Lines with action 0 do not count as acting.
  // Twenty seeds give twenty different courses.
  Run(R"(require "GameLogic/Common/Referee"
    seen, held = "", 0
    for seed = 1, 20 do
      math.randomseed(seed)
      local fight = Referee.Decide { enemies = { { hero = 2006, level = 40, place = { 3, 0 } } },
        heroes = { { hero = 1001, level = 30, place = { -2, 0 } }, { hero = 1003, level = 30, place = { -2, 2 } },
          { hero = 1005, level = 30, place = { -4, 1 } } } }
      local untilThen = {}
      for _, line in ipairs(fight.story) do
        local time, who, does, what, amount, action = table.unpack(line)
        if does == "gets" and ConfBuff[what].iscontrol then held, untilThen[who] = held + 1, time + amount end
        local acts = (does == "hits" or does == "heals") and action ~= 0
        if acts and time < (untilThen[who] or 0) then seen = seen .. who .. " at " .. time .. ", " end
      end
    end
    seen = seen .. (held > 20 and "many held" or "hardly anybody held"))");
  // More than 20 such buffs must have been dealt out. Otherwise a clean list could mean that
  // nobody was ever held.
  EXPECT_EQ(Text("seen"), "many held");
}

TEST_F(RecordedFights, HaveGreatSkillsSoonerWithLettersAndLaterWithBees) {
  // Count runs a fight with another energy_send for one action and counts the casts of one skill.
  // The seed is the same each time, so only that value differs between two counts. The usual value
  // is put back before returning, or the next count would start from a changed sheet.
  Run(R"(require "GameLogic/Common/Referee"
    local function Count(skill, action, rage)
      local usual, count = ConfAction[action].energy_send, 0
      ConfAction[action].energy_send = rage
      math.randomseed(1)
      local fight = Referee.Decide { enemies = { { hero = 2006, level = 40, health = 90000, place = { 3, 0 } } },
        heroes = { { hero = 1001, level = 30, health = 90000, place = { -2, 0 } }, { hero = 1006, level = 30, place = { -4, 0 } },
          { hero = 1007, level = 30, place = { -4, 2 } } } }
      for _, line in ipairs(fight.story) do count = count + (line[3] == "casts" and line[4] == skill and 1 or 0) end
      ConfAction[action].energy_send = usual
      return count
    end
    seen = (Count(100102, 602, 30) > Count(100102, 602, 0) and "sooner, " or "") ..
      (Count(200602, 702, -20) < Count(200602, 702, 20) and "later" or ""))");
  // Sending 30 instead of 0 must bring more casts of 100102, and sending -20 instead of 20 fewer
  // of 200602.
  EXPECT_EQ(Text("seen"), "sooner, later");
}

TEST_F(RecordedFights, LetNothingBadInUnderARoof) {
  // Each buff 801 sets the time until which the roof holds, and every buff 8 is sorted by whether
  // it comes before that. The toads get names of their own because the story tells fighters apart
  // by name.
  Run(R"(require "GameLogic/Common/Referee"
    math.randomseed(1)
    local toads = {}
    for i = 1, 3 do toads[i] = { hero = 2002, name = "Toad " .. i, level = 40, health = 90000, place = { 2, i - 2 } } end
    local fight = Referee.Decide { enemies = toads, heroes = { { hero = 1008, level = 40, health = 90000, place = { -2, 0 } } } }
    local roof, inside, outside = 0, 0, 0
    for _, line in ipairs(fight.story) do
      local time, who, does, buff, seconds = table.unpack(line)
      if does == "gets" and buff == 801 then roof = time + seconds end
      if does == "gets" and buff == 8 and time < roof then inside = inside + 1 end
      if does == "gets" and buff == 8 and time >= roof then outside = outside + 1 end
    end
    seen = inside .. " inside, " .. (outside > 0 and "some" or "none") .. " outside")");
  // Some must arrive outside, else the 0 inside would prove nothing.
  EXPECT_EQ(Text("seen"), "0 inside, some outside");
}

TEST_F(RecordedFights, LetBlowsMeetNobodyWhoIsStillFarOff) {
  // The heroes start between x = -2.5 and x = -5.5, the wolf at 2.5, so even the nearest are 5
  // apart. The loop stops at the first hit on the wolf, which must come later than second 1.
  Run(R"(require "GameLogic/Common/Referee"
    local heroes = {}
    for i, hero in ipairs { 1001, 1002, 1004, 1005 } do
      heroes[i] = { hero = hero, level = 9, place = { -1.5 - i, 1 - i } }
    end
    local fight = Referee.Decide { heroes = heroes, enemies = { { hero = 2002, level = 9, place = { 2.5, -1 } } } }
    for _, line in ipairs(fight.story) do
      if line[3] == "hits" and line[4] == "Wolf" then seen = line[1] break end
    end
    seen = seen > 1 and "near" or "hit at " .. seen)");
  EXPECT_EQ(Text("seen"), "near") << "it has seven metres to run";
}

TEST_F(RecordedFights, LetASparkJumpToANeighbour) {
  Run(R"(require "GameLogic/Common/RecordedFight" require "GameLogic/Common/Referee"
    local function Foe(name, z) return { hero = 2001, name = name, level = 40, place = { 2, z } } end
    local fight = Referee.Decide { name = "Map", map = 2, heroes = { { hero = 1005, level = 9, place = { -2, 0 } } },
      enemies = { Foe("Near", 0), Foe("Beside", 1.5) } }
    RecordedFight.Read(fight)
    seen = ""
    for _, line in ipairs(fight.story) do seen = seen .. (line[6] == 10 and line[4] .. " " or "") end)");
  // Action 10 must strike Beside right after Near, before it strikes Near again. Only the
  // beginning is compared, since the fight goes on.
  EXPECT_TRUE(Text("seen").starts_with("Near Beside ")) << Text("seen");
}

TEST_F(RecordedFights, GiveBuffsToWhomTheSheetSaysAlsoWithAnArrow) {
  // The sheet is changed so that target 1 sends buff 7 to Squire and target 0 sends buff 1 to
  // Sirelle. Collecting stops at 20 characters: the first entry has 10, the second brings it to
  // 21.
  Run(R"(require "GameLogic/Common/Referee"
    ConfAction[3].bufflist = { { buff_target = 1, buff_pro = 1, buffid = "7" }, { buff_target = 0, buff_pro = 1, buffid = "1" } }
    local fight = Referee.Decide { heroes = { { hero = 1002, level = 9, place = { -2, 0 } } },
      enemies = { { hero = 2005, level = 40, place = { 3, 0 } } } }
    seen = ""
    for _, line in ipairs(fight.story) do
      if line[3] == "gets" and #seen < 20 then seen = seen .. line[2] .. " " .. line[4] .. ", " end
    end)");
  EXPECT_TRUE(Text("seen").starts_with("Squire 7, Sirelle 1, ")) << Text("seen");
}

TEST_F(RecordedFights, HurtNobodyBeyondTheReachOfABlow) {
  // Each victim of Old Milestone is noted once, at the first hit. Brannor is 2 away from it and
  // Tallow 7.
  Run(R"(require "GameLogic/Common/Referee"
    local fight = Referee.Decide { name = "Map", map = 2, enemies = { { hero = 2006, level = 40, place = { 2, 0 } } },
      heroes = { { hero = 1001, level = 90, place = { 0, 0 } }, { hero = 1005, level = 9, place = { -5, 0 } } } }
    seen = ""
    for _, line in ipairs(fight.story) do
      local isNew = line[2] == "Old Milestone" and line[3] == "hits" and not seen:find(line[4])
      if isNew then seen = seen .. line[4] end
    end)");
  EXPECT_EQ(Text("seen"), "Brannor") << "and not Tallow, who stands far behind him";
}

TEST_F(RecordedFights, SayWhereTheyCannotBeRead) {
  Run("require 'GameLogic/Common/RecordedFight'");
  for (const auto& [hero, line, problem] :
       {std::tuple{"1001", "'Brannor', 'sings'", "Toll at second 1: there is no word sings"},
        {"1001", "'Branor', 'dodges'", "Toll at second 1: nobody in this fight is called Branor"},
        {"1001", "'Brannor', 'casts', 7", "Toll at second 1: there is no skill 7"},
        {"7", "'Brannor', 'dodges'", "Toll: there is no hero 7"}}) {
    // pcall turns the error into a value, and its whole text is compared, so it must come without
    // the script position that Lua's error puts in front by default.
    Run("_, problem = pcall(RecordedFight.Read, {name = 'Toll', map = 2, won = true, heroes = {{hero = " +
        std::string(hero) + ", level = 1, place = {0, 0}}}, enemies = {}, story = {{1, " + line + "}}})");
    // An unknown hero is found before the story is read, so that message names no second.
    EXPECT_EQ(Text("problem"), problem);
  }
}

}  // namespace
}  // namespace Game::Logic::Fight
