/*
 * Runs the game's Lua rules headlessly and checks them from inside: a test starts the client, then
 * hands Run a Lua chunk whose own asserts are the checks. The chunks share one Lua state, so the
 * global Player and whatever it holds carry over from one step to the next, while a chunk's locals
 * end with it. Most steps therefore depend on those before them and cannot be reordered freely.
 * What is saved goes through the settings store under "PLAYER", which Player.Save and Player.Load
 * use. Where time, chance or a dialog would get in the way, a chunk replaces os.time, os.date,
 * Referee.Decide or Util.Ask, or seeds math.random.
 */
#include "engine/files/settings_store.h"
#include "tests/support/client.h"

namespace Game::Common {
namespace {

/// Whoever plays the sample game, by its rules alone: nobody looks.
class Player : public support::Client {};

// A save may be damaged in several ways, and Load must still come up with a playable game. The
// second half checks the opposite: a sound save comes back as it was, even where it differs from
// the beginning.
TEST_F(Player, BeginsWithWhateverWasSaved) {
  Start();
  // Loaded in a chunk of its own, since Player is a global that the later chunks find again
  // without requiring it.
  Run("require('GameLogic/Common/Player')");
  // Among these are text that does not compile, a chunk that returns a number, one that raises an
  // error and one without any hero. The last is a valid table with bad entries: a hero with id 7,
  // one with an id and no level, and a bare number where a record belongs.
  for (const char* saved : {"", "return {", "return 5", "return {heroes = {}}", "error('x')",
                            "return {heroes = {{id = 7, level = 1, experience = 0}, {id = 1001}, 5}, site = 1}"}) {
    // The same asserts run for each text, so a failure has to name the one it belongs to.
    SCOPED_TRACE(saved);
    // Written before Player.Load runs, as Load takes its text from here.
    engine::SettingsStore::SetText("PLAYER", saved);
    // The outcome is the same for each of the texts: five heroes, all five in the line-up, 2480
    // coins, and a site that is a key of ConfSite whatever number was saved. The Lua code sits in
    // a raw string that ends at the first closing bracket directly followed by a double quote, so
    // no Lua line may contain that pair.
    Run(R"(
      Player.Load()
      assert(#Player.heroes == 5 and #Player.LineUp() == 5 and Player.coins == 2480 and ConfSite[Player.site]))");
  }
  // The values differ from the defaults on purpose. A saved false must come back as false, which a
  // plain "saved or default" in Lua would lose. With one hero left the line-up shrinks to one, and
  // the second formation entry must be empty instead of pointing to a hero who is no longer in the
  // list.
  Run(R"(
    Player.coins, Player.isRemembered, Player.heroes = 7, false, {{id = 1001, level = 3, experience = 0.5}}
    Player.Save()
    Player.Load()
    assert(Player.coins == 7 and not Player.isRemembered and #Player.LineUp() == 1)
    assert(not Player.formation[2], "somebody who is gone keeps a place"))");
  // Replaces the save with 7 coins and one hero that the chunk above has left, so that the next
  // Load does not continue from it.
  engine::SettingsStore::SetText("PLAYER", "");
  // Saving by itself must not count as having played: isNew has to survive a Save and a second
  // Load. The two literals are joined into a single Lua chunk.
  Run("Player.Load() Player.Save() Player.Load() assert(Player.isNew, 'whoever has only watched is still to be "
      "greeted')");
}

// Somebody outside the line-up of five is kept at the level of its weakest member, so that a hero
// left at home never falls behind.
TEST_F(Player, KeepsUpAlsoWithWhoeverStaysAtHome) {
  Start();
  // The newcomer joins at 9, the lowest level there is. Raising the fifth hero to 10 with LevelUp
  // and to 11 with Learn takes the sixth along both times, so both ways of gaining levels must
  // pass the rise on. The last step sets her back to 3 behind the rules' back; Load has to lift
  // her to 11 again. The 9000 coins are there so that the price does not decide whether LevelUp
  // succeeds.
  Run(R"(
    require("GameLogic/Common/Player")
    local function Levels()
      local levels = {}
      for i, hero in ipairs(Player.heroes) do levels[i] = hero.level end
      return table.concat(levels, " ")
    end
    Player.coins = 9000
    Player.Meet(1006)
    assert(Levels() == "24 22 22 18 9 9", Levels())
    assert(Player.LevelUp(Player.heroes[5]) and Levels() == "24 22 22 18 10 10", Levels())
    Player.Learn(Player.heroes[5], 1)
    assert(Levels() == "24 22 22 18 11 11", Levels())
    Player.Find(1006).level = 3  -- as an older game left her
    Player.Save()
    Player.Load()
    assert(Levels() == "24 22 22 18 11 11", Levels()))");
}

// Board.SeatFor picks who gives way and Board.Reason puts it into words. The checks build on each
// other, because what the player has just done for a hero protects that hero from being picked.
TEST_F(Player, KnowsWhyWhoMakesRoomForANewcomer) {
  Start();
  // Wolf goes first at level 9. Once taught, Wolf is passed over although still the lowest, and
  // Tallow at 18 is named; the Save and Load between show that this memory is stored. A change of
  // outfit for Tallow (1005) moves the choice to Sirelle, and outfit 19 for Sirelle moves it back
  // to Tallow. Emptying Player.dear and levelling everybody to 20 clears the earlier favours, so
  // that the last two checks depend on the newcomer's work: Linden replaces Wolf, Gable replaces
  // Brannor.
  Run(R"(
    require("GameLogic/Common/Board")
    local dally, linden, gable = { id = 1006 }, { id = 1007 }, { id = 1008 }
    local function Check(newcomer, name, why)
      local _, other = Board.SeatFor(newcomer)
      local reason = Board.Reason(newcomer, other)
      assert(reason == name .. " stays at home. " .. why, reason)
    end
    Player.coins = 9000
    Check(dally, "Wolf", "Level 9 so far.")
    Player.LevelUp(Player.Find(1004))
    Player.Save()
    Player.Load()
    Check(dally, "Tallow", "Level 18 so far.")  -- the player has just taught the wolf
    Outfits.Next(Player.Find(1005))
    Check(dally, "Sirelle", "Same work.")
    Outfits.Bring(19)
    Check(dally, "Tallow", "Level 18 so far.")  -- Sirelle has just got a new coat
    for _, hero in ipairs(Player.heroes) do hero.level = 20 end
    Player.dear = {}
    Check(linden, "Wolf", "Level 20 so far.")  -- a second healer does no harm, nobody in front does
    Check(gable, "Brannor", "Same work."))");
}

// Daily things come back when the date moves forward, not whenever it differs from the stored one.
TEST_F(Player, BringsBackTomorrowWhatThereIsOnceADay) {
  Start();
  // Two hits are allowed a day, so the third is refused, and loading on the same day gives nothing
  // back. A date in the past gives nothing either, but it becomes the day to count from:
  // 2000-01-02 is still long past, yet it is one day later than the date set back, so the tries
  // return and the cake can be had again. One hit that day leaves raidTries at 1.
  Run(R"(
    require("GameLogic/Common/Raid")
    Player.raidHealth = 0.1
    assert(Raid.Hit() and Raid.Hit() and not Raid.Hit())
    Player.treats.cake = true
    Player.Save()
    Player.Load()
    Player.Today()
    assert(Player.raidWon == 5 and Player.raidTries == 0 and Player.treats.cake)
    os.date = function() return "2000-01-01" end  -- somebody has put the clock back
    assert(not Raid.Hit() and Player.treats.cake)
    os.date = function() return "2000-01-02" end
    assert(Raid.Hit() and Player.raidTries == 1 and not Player.treats.cake))");
}

// The road pays by elapsed time, whether the game was open, closed or elsewhere meanwhile. Each
// stretch must be paid once, and neither saving nor loading may swallow it.
TEST_F(Player, FindsWhatTheRoadHasPaidMeanwhile) {
  Start();
  // The clock stands still unless now is moved. One payment falls due every 50 seconds: 30 seconds
  // give 0, 3600 give 72, 250 give 5. The 99 hours stop at 576 payments, which is 8 hours.
  // Player.elsewhere marks when the player left, and 150 seconds there plus 100 with the game
  // closed still make 250. The last two cases save again between the wait and Collect, so a Save
  // must not move the start of an unpaid stretch. The baseline coins is taken anew before each new
  // sum.
  Run(R"(
    require("GameLogic/Common/IdleBattle")
    local now, coins = os.time(), Player.coins
    os.time = function() return now end
    local function Return(seconds)
      Player.Save()
      now = now + seconds
      Player.Load()
      IdleBattle.Collect()
      return Player.coins - coins
    end
    assert(Return(30) == 0)
    assert(Return(3600) == 72 * Player.Worth(IdleBattle.coins))
    IdleBattle.Collect()  -- once
    coins = Player.coins
    assert(Return(-3600) == 0)  -- somebody has put the clock back
    assert(Return(99 * 3600) == 576 * Player.Worth(IdleBattle.coins))
    coins, Player.elsewhere = Player.coins, now  -- at the fair
    now = now + 250
    IdleBattle.Collect()
    assert(Player.coins - coins == 5 * Player.Worth(IdleBattle.coins))
    coins, Player.elsewhere = Player.coins, now
    now = now + 150
    assert(Return(100) == 5 * Player.Worth(IdleBattle.coins), "the game was closed there")
    coins = Player.coins
    Player.Save()
    now = now + 3600
    Player.Load()
    assert(Return(0) == 72 * Player.Worth(IdleBattle.coins), "the game was closed on the way to the road")
    coins = Player.coins
    Player.Save()
    Player.Load()
    now = now + 3600
    Player.Save()  -- whoever enters is saved
    IdleBattle.Collect()
    assert(Player.coins - coins == 72 * Player.Worth(IdleBattle.coins), "an hour at the door"))");
}

// Follows the bosses over miles 36 to 180, far enough for them to return, and checks that
// neighbouring miles do not repeat themselves.
TEST_F(Player, MeetsAnotherBossInEachPlaceWhoSaysGoodbyeInItsOwnWay) {
  Start();
  // Decide hands back the undecided fight and Show records it, so WakeBoss runs without a battle
  // or a film. Mile 36 has no predecessor, hence the film comparison starts at 37. Each map must
  // belong to a single boss, with seven bosses in all. The words in Bosses.Wins must differ from
  // those of the three miles before, for which the loop starts at 41. Past mile 100 the bosses
  // return: 101 and 170 bring the one of mile 40, 111 the one of mile 50.
  Run(R"(
    require("GameLogic/Common/Fights")
    require("GameConfig/Data/ConfBattleCinema")
    local decide, films, bosses, known, places = Referee.Decide, {}, 0, {}, {}
    function Referee.Decide(fight) return fight end
    function RecordedFight.Show(fight)
      local film, boss = ConfBattleCinema[fight.group].path, fight.enemies[1].hero
      if Player.mile > 36 then assert(film ~= films[Player.mile - 1], film .. " again in mile " .. Player.mile) end
      films[Player.mile] = film
      if not known[boss] then known[boss], bosses = true, bosses + 1 end
      assert((places[fight.map] or boss) == boss, "two bosses share map " .. fight.map)
      places[fight.map] = boss
    end
    for mile = 36, 180 do  -- all of them come again
      Player.mile = mile
      Fights.WakeBoss()
    end
    assert(bosses == 7, bosses .. " bosses")
    for mile = 41, 180 do
      for before = mile - 3, mile - 1 do assert(Bosses.Wins(mile) ~= Bosses.Wins(before), "the same joke in mile " .. mile) end
    end
    assert(#Bosses.Fight(41).enemies == 1 and #Bosses.Fight(42).enemies == 2 and Bosses.Asks(41) ~= Bosses.Asks(42))
    assert(Bosses.Of(101) == Bosses.Of(40) and Bosses.Of(170) == Bosses.Of(40) and Bosses.Of(111) == Bosses.Of(50))
    Referee.Decide = decide)");
}

TEST_F(Player, IsAskedForSomethingElseAfterThreeMilesAtMost) {
  Start();
  // The variable since holds the first mile of the current advice. If the advice changes at mile
  // 40, miles 41 and 42 may repeat it, but at 43 the difference is 3 and the assert fails.
  Run(R"(
    require("GameLogic/Common/Bosses")
    local since = 36
    for mile = 37, 180 do
      if Bosses.Helps(mile) ~= Bosses.Helps(mile - 1) then since = mile end
      assert(mile - since < 3, Bosses.Helps(mile) .. " still in mile " .. mile)
    end)");
}

/// What the board shows is what happens.
TEST_F(Player, SeesOnTheBoardWhomEachBossGoesFor) {
  Start();
  // Prey returns the target of the first aim that is not the player's own, so it reads the same
  // lines that the board draws. An empty place is false, not nil. Moving Brannor from place 2 to
  // place 14 puts him behind Sirelle and makes him the last one; he stays there for the later
  // miles. Tallow (1005) gets level 90 just before mile 95, as that boss looks for strength.
  Run(R"(
    require("GameLogic/Common/Board")
    local function Prey(mile)
      Player.mile = mile
      for _, aim in ipairs(Board.Aims(Board.Info(Board.Load()))) do
        if not aim.isOwn then return ConfHero[aim.to.templateId].short_name end
      end
    end
    assert(Prey(40) == "Sirelle")  -- who stands last
    local places = Board.Load()
    places[14], places[2] = places[2], false
    Board.Save(places)
    assert(Prey(40) == "Brannor")
    assert(Prey(45) == "Sirelle")  -- who strikes farthest
    assert(Prey(55) == "Wolf")     -- who is near
    Player.Find(1005).level = 90
    assert(Prey(95) == "Tallow")   -- who is strongest
  )");
}

/// At the same level, with 16 places on the board.
TEST_F(Player, BeatsEachBossByDoingAsItAsks) {
  Start();
  // Places are numbered in rows of four, front row first: place 2 lies at x -2.5, z 0.8 and place
  // 14 three rows behind it at x -7.3, same z. A case holds a mile, a board that ignores the boss
  // and one that does as asked. Both fight with seeds 1 to 20, so the counts are repeatable; the
  // first must win fewer than 15 and the second more than 15. Changing the referee's rules, a
  // hero's numbers or the order of random calls can shift these counts. Bosses.IsPleased must
  // agree with the outcome.
  Run(R"(
    require("GameLogic/Common/Fights")
    local brannor, sirelle, ulm, wolf, tallow, dally, linden, gable = 1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008
    local function Won(mile, board)
      local won, heroes = 0, nil
      for seed = 1, 20 do
        math.randomseed(seed)
        local fight = Bosses.Fight(mile)
        fight.heroes = {}
        for place = 1, 16 do
          local x, z = -2.5 - (place - 1) // 4 * 1.6, (1.5 - (place - 1) % 4) * 1.6
          if board[place] then
            table.insert(fight.heroes, { hero = board[place], level = Bosses.Level(mile), place = { x, z } })
          end
        end
        won, heroes = won + (Referee.Decide(fight).won and 1 or 0), fight.heroes
      end
      return won, Bosses.IsPleased(mile, heroes)
    end
    local function Line(...)
      local board = {}
      for i, place in ipairs { 2, 3, 5, 7, 10 } do board[place] = select(i, ...) end
      return board
    end
    local function Last(...)
      local board = Line(...)
      board[2], board[14] = nil, board[2]
      return board
    end
    local function Apart(front, second, third, fourth, alone)
      return { [2] = front, [3] = second, [7] = third, [8] = fourth, [9] = alone }
    end
    for _, case in ipairs {
      { 40, Line(brannor, wolf, tallow, ulm, sirelle), Last(brannor, wolf, tallow, ulm, sirelle) },
      { 50, Line(brannor, dally, tallow, ulm, sirelle), Apart(brannor, dally, ulm, tallow, sirelle) },
      { 55, Line(brannor, wolf, tallow, ulm, sirelle), Line(brannor, dally, tallow, ulm, sirelle) },
      { 65, Line(brannor, dally, tallow, ulm, sirelle), Line(brannor, linden, tallow, ulm, sirelle) },
      { 80, Line(brannor, gable, tallow, ulm, sirelle), Line(brannor, linden, tallow, ulm, sirelle) },
      { 85, Line(brannor, linden, tallow, ulm, sirelle), Line(brannor, linden, tallow, dally, sirelle) },
      { 100, Line(brannor, dally, tallow, ulm, sirelle), Line(gable, dally, tallow, ulm, sirelle) },
      -- And what beats one of them does not do for the next.
      { 38, Last(brannor, wolf, tallow, ulm, sirelle), Apart(brannor, wolf, ulm, tallow, sirelle) },
      { 43, Apart(brannor, dally, ulm, tallow, sirelle), Last(brannor, dally, tallow, ulm, sirelle) },
      { 45, Last(brannor, dally, tallow, ulm, sirelle), Line(brannor, wolf, tallow, dally, sirelle) },
      { 48, Line(brannor, wolf, tallow, dally, sirelle), Line(brannor, dally, tallow, ulm, sirelle) },
      { 53, Line(brannor, dally, tallow, ulm, sirelle), Apart(brannor, dally, ulm, tallow, sirelle) },
      { 58, Line(brannor, wolf, tallow, ulm, sirelle), Line(brannor, linden, tallow, ulm, sirelle) },
      { 63, Line(brannor, linden, tallow, ulm, sirelle), Apart(brannor, linden, ulm, tallow, sirelle) },
      { 68, Line(brannor, linden, tallow, ulm, sirelle), Last(brannor, linden, tallow, ulm, sirelle) },
      { 73, Line(brannor, linden, tallow, ulm, sirelle), Apart(brannor, linden, ulm, tallow, sirelle) },
      { 75, Apart(brannor, linden, ulm, tallow, sirelle), Line(brannor, gable, dally, ulm, linden) },
      { 78, Line(brannor, gable, dally, ulm, linden), Line(gable, linden, tallow, ulm, sirelle) },
      { 83, Line(brannor, linden, tallow, dally, sirelle), Last(brannor, linden, tallow, dally, sirelle) },
      { 88, Line(brannor, linden, tallow, dally, sirelle), Line(brannor, dally, tallow, ulm, linden) },
      { 93, Line(gable, linden, tallow, ulm, sirelle), Line(gable, linden, tallow, dally, sirelle) },
      { 95, Line(gable, linden, tallow, dally, sirelle), Line(wolf, linden, tallow, dally, sirelle) },
      { 98, Line(wolf, linden, tallow, dally, sirelle), Last(brannor, linden, tallow, ulm, sirelle) },
    } do
      local careless, isDone = Won(case[1], case[2])
      local fitting, isDoneThen = Won(case[1], case[3])
      assert(careless < 15 and fitting > 15, case[1] .. ": " .. careless .. " and " .. fitting .. " of 20")
      assert(not isDone and isDoneThen, "the boss of mile " .. case[1] .. " is pleased with the wrong one")
    end)");
}

// A boss leaves an outfit when the last mile of its place is won, and its hero puts it on at once
// unless the player has chosen another.
TEST_F(Player, WearsWhatABossLeavesInTheLastMileOfItsPlace) {
  Start();
  // The loop ends because each victory moves Player.mile on. A prize is due when the new mile ends
  // in 1, as after winning mile 40 or 50, and seven different heroes get one by mile 100. At mile
  // 110 the prize is 3 chests instead, and rewards grow by 4 in total. The end covers a save whose
  // wardrobe lacks the prizes: at mile 41 the one of mile 40 counts as owned, so Brannor can
  // change to 11, while Sirelle finds nothing further and goes back to none.
  Run(R"(
    require("GameLogic/Common/Fights")
    Player.Meet(1006)
    Player.Meet(1007)
    local winners, count = {}, 0
    while Player.mile <= 100 do
      local prize = FightResult.Of("Boss", true).prize
      assert((prize ~= nil) == (Player.mile % 10 == 1), Player.mile)
      if prize then
        local hero = Player.Find(ConfHeroOutfit[prize.outfit].hero_root_id)
        assert(hero.outfit == prize.outfit and not winners[hero], prize.name)
        winners[hero], count = true, count + 1
      end
    end
    assert(count == 7)
    for _, id in ipairs(Outfits.Missing()) do assert(not Bosses.Leaves(id), "the lamp brings it as well") end
    Player.mile = 110  -- the road goes on
    local chests = Player.rewards
    assert(FightResult.Of("Boss", true).prize.chests == 3 and Player.rewards == chests + 4)
    local brannor, sirelle = Player.Find(1001), Player.Find(1002)
    Player.mile, brannor.outfit = 40, 5
    FightResult.Of("Boss", true)
    assert(brannor.outfit == 5, "nobody takes off what somebody has chosen")
    Player.mile, Player.wardrobe = 41, { true }  -- a saved game from before there were any
    brannor.outfit, sirelle.outfit = nil, 1
    Outfits.Next(brannor)
    Outfits.Next(sirelle)
    assert(brannor.outfit == 11 and not sirelle.outfit, "the mill is still to come"))");
}

TEST_F(Player, ReadsAnotherAdviceWhenTheFirstHasNotHelped) {
  Start();
  // The cases run in order, since the advice depends on what was read before. A first defeat gives
  // the boss's own hint, the next one names a level: 40 plus 2 at mile 42, with Wolf first because
  // he stands at 39. Without coins there is no panel to open. A victory makes the hint count as
  // unread again. Once Brannor stands last, the boss of mile 40 has what it asks for, so a defeat
  // goes straight to the heroes and Ahead then asks for level 42.
  Run(R"(
    require("GameLogic/Common/Peak")
    for _, hero in ipairs(Player.heroes) do hero.level = 40 end
    local wolf = Player.Find(1004)
    wolf.level = 39
    for i, case in ipairs {  -- fight, mile, coins, and what one reads and does then
      { "Boss", 42, 9000, Bosses.Helps(42), "hero_formation_panel" },
      { "Boss", 42, 9000, "Level 40 was not enough.\nBring all to 42, Wolf first.", "heroes_panel" },
      { "Boss", 50, 0, Bosses.Helps(50), "hero_formation_panel" },
      { "Boss", 50, 0, "Level 40 was not enough.\nThe road pays for more." },
      { "Boss", 66, 9000, Bosses.Helps(66), "hero_formation_panel" },  -- two levels above them
      { "Boss", 69, 9000, "Level 40 was not enough.\nBring all to 46, Wolf first.", "heroes_panel" },
      { "Peak", 69, 9000, "Level 40 was not enough.\nBring all to 42, Wolf first.", "heroes_panel" },
    } do
      local fight, mile, coins, says, panel = table.unpack(case)
      Player.mile, Player.coins = mile, coins
      local result = FightResult.Of(fight, false)
      assert(result.says == says and result.panel == panel, i .. ": " .. result.says)
      assert(panel ~= "heroes_panel" or result.young == wolf)
    end
    Player.mile, Player.coins = 40, 9000
    for _ = 1, 2 do  -- a victory between them
      assert(FightResult.Of("Boss", false).says == Bosses.Helps(40))
      FightResult.Of("Boss", true)
      Player.mile = 40
    end
    local _, asks = FightResult.Ahead("Boss")
    assert(asks == Bosses.Asks(40))
    local places = Board.Load()
    places[2], places[14] = false, places[2]  -- Brannor last, as the boss asks
    Board.Save(places)
    _, asks = FightResult.Ahead("Boss")
    assert(asks == "Asks for nothing more" and FightResult.Of("Boss", false).panel == "heroes_panel")
    _, asks = FightResult.Ahead("Boss")
    assert(asks == "Bring all to level 42", asks))");
}

TEST_F(Player, SeesAfterAVictoryWhoIsNewAndThenWhoIsBehind) {
  Start();
  // Hero 1007 is named while still unmet, ahead of anybody who lags in level; after Meet the same
  // result points to Player.Youngest. The Gate victory carries no tip, although the levels are the
  // same, and neither does the Boss once everybody is at 90.
  Run(R"(
    require("GameLogic/Common/EndlessRaid")
    for _, hero in ipairs(Player.heroes) do hero.level = 20 end
    Player.Meet(1006)
    Player.mile, Player.coins = 52, 9000
    local result = FightResult.Of("Boss", true)
    assert(result.panel == "heroes_panel" and result.young.id == 1007, result.tip)
    Player.Meet(1007)
    assert(FightResult.Of("Boss", true).young == Player.Youngest(), "she has come in")
    Player.maps.gate = 40
    assert(not FightResult.Of("Gate", true).tip, "one against all is weaker than the level says")
    for _, hero in ipairs(Player.heroes) do hero.level = 90 end
    assert(not FightResult.Of("Boss", true).tip))");
}

// The order of guests is a promise to the player: new ones first but once a day, a rare one at
// every tenth call, and nobody twice within a round.
TEST_F(Player, MeetsSomebodyNewByTheGreatLampBeforeOldFriends) {
  Start();
  // Light sets the oil to exactly what it burns and reads guests straight after, so the callback
  // must run before Lamp.Light returns. With calls at 4, place 6 is the tenth call and, in the
  // next ten, the twentieth. Days then pass until no outfit is missing, with 50 as a stop against
  // an endless loop. In a land with three neighbours a round would be 4, and places 4, 8, 12 and
  // 16 would bring travellers. The last Light(1) leaves no oil, so 27 calls of Earn that drop 11
  // must leave exactly 11.
  Run(R"(
    require("GameLogic/Common/Lamp")
    local day, guests = 1, nil
    os.date = function() return string.format("9999-01-%02d", day) end
    local function Light(times, land)
      Player.oil = times
      Lamp.Light(land or 1, times, function(all) guests = all end)
      return guests
    end
    Player.heroes, Player.calls = { Player.Find(1001), Player.Find(1002) }, 4
    local new = {}
    for place, guest in ipairs(Light(10)) do
      if guest.isNew then new[#new + 1] = place end
      assert(not Wayside.Lives(guest.id), "whoever lives by the road comes by the road")
    end
    assert(#new == 3 and new[1] == 1 and new[2] == 2 and new[3] == 6 and Lamp.IsRare(ConfHero[guests[6].id]))
    for place, guest in ipairs(Light(10)) do
      assert(not guest.isNew, "something new comes once a day")
      assert((guest.words:find("The large bag") ~= nil) == (place == 6), guest.words)
    end
    repeat  -- those who are rare, then what all of them wear
      day = day + 1
      assert(Light(10) and day < 50)
    until not Outfits.Missing()[1]
    for _, id in ipairs(ConfHero.keys) do assert(not Lamp.IsNew(id), id) end

    for land = 1, 3 do
      for _, hero in ipairs(Player.heroes) do Player.guests[hero.id] = true end  -- as an older game has saved them
      local round, seen = #Lamp.Neighbours(land) + 1, {}
      for place, guest in ipairs(Light(4 * round, land)) do
        assert((ConfHero[guest.id].race == land) == (place % round > 0), "a traveller comes after those from there")
        assert(not seen[guest.id], "nobody comes twice before the others")
        seen = place % round > 0 and seen or {}
        seen[guest.id] = true
      end
    end
    local before, all = Player.TeamLevel(), Light(10)
    all[11] = Light(1)[1]
    local levels = math.floor((Player.TeamLevel() - before) * Player.kMost + 0.5)
    assert(Lamp.Together(all):find(levels .. " levels"), "who is called once more counts, too")
    local drops = 0
    for _ = 1, 9 do drops = drops + Lamp.Earn("fair") + Lamp.Earn("fight") + Lamp.Earn("road") end
    assert(drops == 11 and Player.oil == 11))");
}

TEST_F(Player, GivesGemsForOilOnlyWhenAsked) {
  Start();
  // Two oil for three calls leaves one missing, which costs 10 gems. Nothing may be spent before
  // the answer comes, then 35 gems become 25. The next three calls lack three oil, 30 gems against
  // 25, so no question is asked at all.
  Run(R"(
    require("GameLogic/Common/Lamp")
    local question, answer, came = nil, nil, 0
    Util.Ask = function(asked, onSure) question, answer = asked, onSure end
    local function Light(times) Lamp.Light(1, times, function(guests) came = came + #guests end) end
    Player.oil, Player.gems = 2, 35
    Light(3)
    assert(came == 0 and Player.oil == 2 and Player.gems == 35 and question.text:find("10 gems"))
    answer()
    assert(came == 3 and Player.oil == 0 and Player.gems == 25)
    question = nil
    Light(3)
    assert(not question and came == 3, "nobody is asked for gems that they do not have"))");
}

TEST_F(Player, BeginsTheRaidAnewOnTheDayAfterItIsWon) {
  Start();
  // Player.Today settles the date first, so that the day's refresh does not overwrite the values
  // set next. The hit that takes the last post leaves one try unused, yet another hit is refused
  // because nothing is left to fight. On the next day the raid starts from 4 posts won, with both
  // tries back.
  Run(R"(
    require("GameLogic/Common/Raid")
    Player.Today()
    Player.raidWon, Player.raidHealth = #Raid.posts - 1, 0.1
    assert(Raid.Hit() and not Raid.Hit() and Player.raidWon == #Raid.posts and Player.raidTries == 1)
    os.date = function() return "9999-01-01" end
    Raid.Today()
    assert(Player.raidWon == 4 and Player.raidHits == 0 and Player.raidTries == 2)
    assert(Raid.Hit()))");
}

TEST_F(Player, TakesThePlaceOfWhoeverIsBeatenInThePeakArena) {
  Start();
  // At level 20 a victory moves one place, from 41 to 40, and a defeat moves nothing. A strong
  // team skips those it outclasses: at level 52 it goes from 41 to 30, but from 30 only to 29.
  // Place 1 is the end, where a victory still counts although the place stays. Wins are set to 0
  // for each case, so the last column is what that one fight adds.
  Run(R"(
    require("GameLogic/Common/Peak")
    for i, case in ipairs {  -- place, level, whether the fight is won, and the place and victories then
      { 41, 20, true, 40, 1 }, { 40, 20, false, 40, 0 },
      { 41, 52, true, 30, 1 }, { 30, 52, true, 29, 1 },  -- up to somebody who is a match
      { 3, 999, true, 1, 1 }, { 1, 999, true, 1, 1 },
    } do
      local rank, level, won, now, wins = table.unpack(case)
      for _, hero in ipairs(Player.heroes) do hero.level, hero.experience = level, 0.99 end
      Player.rank, Player.wins = rank, 0
      FightResult.Of("Peak", won)
      assert(Player.rank == now and Player.wins == wins, i .. ": " .. Player.rank)
    end)");
}

TEST_F(Player, HasASecondHelpingAlsoForWhoeverLiesDown) {
  Start();
  // Hero 1001 comes out of the lost fight with 0.5, and that is recorded before the helping of
  // 0.25 is added, which makes 0.75. Hero 1004 took no part and lies at 0, but gets the same
  // helping and rises to 0.25.
  Run(R"(
    require("GameLogic/Common/Journey")
    local record = Journey:Record()
    record.wish, record.health = 3, { [1004] = 0 }
    Exploration.fight = { map = Journey, heroes = { { hero = 1001, left = 0.5 } } }
    FightResult.Of("Map", false)
    assert(record.health[1001] == 0.75 and record.health[1004] == 0.25, record.health[1004]))");
}

}  // namespace
}  // namespace Game::Common
