-- The fights that the player may ask for.
require("GameLogic/Common/Board")
require("GameLogic/Common/Bosses")
require("GameLogic/Common/FightResult")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/RecordedFight")
require("GameLogic/Common/Referee")
require("GameLogic/Common/IdleBattle")
Fights = Fights or { watched = 0, Onward = IdleBattle.Start }  -- Onward: where the player goes afterwards

local kMap = 5  -- map (ConfScene)
local kLead = 1.07  -- for each level more than the others have, so that one sees what a level brings
local kRecorded = { "Toll", "Milestone", "Neighbours" }
--- The peak arena: how many places there are, the level of whoever holds the last one, and how many more each place asks
--- for. Who buys levels for what the road pays climbs for two weeks.
local kPlaces, kLowest, kSteep = 41, 12, 3.5
local kWage = 4  -- gems a day for the last place, and one more for each one above it
--- Who holds them, in turn: heroes (ConfHero), and where they stand; x and z. With their `strength` they are as hard to beat.
local rivals = {
  { strength = 0.9, { 1001, 2.5, 1 }, { 1004, 2.5, -1 }, { 1005, 4.5, 2 }, { 1003, 4.5, 0 }, { 1002, 4.5, -2 } },
  { strength = 0.8, { 1008, 2.5, 0 }, { 1010, 2.5, -2 }, { 1006, 4.5, 2 }, { 1007, 4.5, 0 }, { 1002, 4.5, -2 } },
  { strength = 1.2, { 1001, 2.5, -1 }, { 1004, 2.5, 1 }, { 1002, 4.5, 2 }, { 1006, 4.5, 0 }, { 1003, 4.5, -2 } },
  { strength = 0.8, { 1004, 2.5, 1 }, { 1010, 2.5, -1 }, { 1008, 2.5, -3 }, { 1007, 4.5, 1 }, { 1009, 4.5, -1 } },
  { strength = 0.7, { 1001, 2.5, 0 }, { 1005, 4.5, 2 }, { 1009, 4.5, 0 }, { 1002, 4.5, -2 }, { 1007, 6, 0 } },
}

--- How much harder the line-up strikes against somebody of that level (Referee).
function Fights.Lead(level)
  return kLead ^ (Player.TeamLevel() - level)
end

--- The line-up against the boss of this mile.
function Fights.WakeBoss()
  if RecordedFight.IsOn() then return end
  local fight = Bosses.Fight(Player.mile)
  fight.heroes, fight.lead = Board.Fighters(), fight.lead * Fights.Lead(Bosses.Level(Player.mile))
  Fights.Again, Fights.Onward = Fights.WakeBoss, IdleBattle.Start
  RecordedFight.Show(Referee.Decide(fight))
end
FightResult.kinds.Boss = {
  Gain = function(won)
    local boss = Bosses.Of(Player.mile)
    if not won then return { title = boss.stays, says = boss.helps, learned = 0.03, coins = 120, gems = 0 } end
    local coins, says = Player.Worth(1400), Bosses.Wins(Player.mile)
    return { title = "The road is clear", says = says, learned = 0.12, coins = coins, gems = 2, perStar = 1 }
  end,
  Count = function(won)  -- the next mile is dark, and there is something in the chest again
    if not won then return end
    local prize = Bosses.Prize(Player.mile)
    Player.mile, Player.lamps, Player.rewards = Player.mile + 1, 0, Player.rewards + 1 + (prize and prize.chests or 0)
    if prize and prize.outfit then Outfits.TryOn(prize.outfit) end
    return prize
  end,
  Level = function() return Bosses.Level(Player.mile) end,
  Who = function() return Bosses.Of(Player.mile).calls, Bosses.Of(Player.mile).asks end,
}

--- The level of whoever is one place ahead in the peak arena. The first place is wanted by others, who are better each time.
function Fights.PeakLevel()
  return math.floor(kLowest + kSteep * (kPlaces - Player.rank)) + (Player.rank == 1 and Player.wins or 0)
end
--- What a place there pays each day, in gems.
function Fights.Wage(place)
  return kWage + math.max(kPlaces - place, 0)
end
--- Once a day, from the second one on.
function Fights.PayRank()
  local isFirst = Player.day == ""
  Player.Today()
  if Player.treats.rank then return end
  Player.treats.rank = isFirst and 0 or Fights.Wage(Player.rank)
  if isFirst then return end
  Player.Receive(0, Player.treats.rank)
  Util.Tell(Say("Place {0} in the peak arena pays", Player.rank), "gem", Player.treats.rank)
end

--- The line-up against whoever is one place ahead there, or wants the first one.
function Fights.Climb()
  if RecordedFight.IsOn() then return end
  local level, team, enemies = Fights.PeakLevel(), rivals[(kPlaces - Player.rank) % #rivals + 1], {}
  for i, rival in ipairs(team) do
    local hero, x, z = table.unpack(rival)
    enemies[i] = { hero = hero, name = "Rival " .. i, level = level, place = { x, z } }
  end
  Fights.Again, Fights.Onward = Fights.Climb, IdleBattle.Start
  RecordedFight.Show(Referee.Decide {
    name = "Peak", map = kMap, heroes = Board.Fighters(), enemies = enemies, lead = Fights.Lead(level) / team.strength,
  })
end

FightResult.kinds.Peak = {
  Gain = function(won)
    if not won then return { title = "They sleep on", says = "We were too loud.", learned = 0.02, coins = 40, gems = 0 } end
    local title = Player.rank == 1 and "Still the first" or "One place higher"
    return { title = title, says = "They woke up lower down.", learned = 0.05, coins = 480, gems = 2 }
  end,
  Count = function(won)  -- the winner takes the place of the others
    Player.rank, Player.wins = math.max(Player.rank - (won and 1 or 0), 1), won and Player.wins + 1 or 0
  end,
  Level = Fights.PeakLevel,
}

--- Others have fought these.
function Fights.WatchArena()
  if RecordedFight.IsOn() then return end
  Fights.watched = Fights.watched % #kRecorded + 1
  Fights.Again = function()
    if not RecordedFight.IsOn() then RecordedFight.Watch(kRecorded[Fights.watched]) end
  end
  Fights.Onward = IdleBattle.Start
  Fights.Again()
end

return Fights
