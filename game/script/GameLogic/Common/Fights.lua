-- The fights that the player may ask for.
require("GameLogic/Common/Board")
require("GameLogic/Common/Bosses")
require("GameLogic/Common/FightResult")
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
  local fight, boss = Bosses.Fight(Player.mile), Bosses.Of(Player.mile)
  fight.heroes, fight.lead = Board.Fighters(), fight.lead * Fights.Lead(Bosses.Level(Player.mile))
  local gains = FightResult.gains.Boss
  gains.victory.says, gains.defeat.title, gains.defeat.says = Bosses.Wins(Player.mile), boss.stays, boss.helps
  Fights.Again, Fights.Onward = Fights.WakeBoss, IdleBattle.Start
  RecordedFight.Show(Referee.Decide(fight))
end

--- The level of whoever is one place ahead in the peak arena. The first place is wanted by others, who are better each time.
function Fights.PeakLevel()
  return math.floor(kLowest + kSteep * (kPlaces - Player.rank)) + (Player.rank == 1 and Player.wins or 0)
end
FightResult.gains.Peak.Level = Fights.PeakLevel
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
  FightResult.gains.Peak.victory.title = Player.rank == 1 and "Still the first" or "One place higher"
  Fights.Again, Fights.Onward = Fights.Climb, IdleBattle.Start
  RecordedFight.Show(Referee.Decide {
    name = "Peak", map = kMap, heroes = Board.Fighters(), enemies = enemies, lead = Fights.Lead(level) / team.strength,
  })
end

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
