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
local kPeak = 57  -- less the player's place, it is the level of whoever is ahead in the peak arena
--- Who they are (ConfHero), and where they stand; x and z.
local kRivals = { { 1001, 2.5, 1 }, { 1004, 2.5, -1 }, { 1005, 4.5, 2 }, { 1003, 4.5, 0 }, { 1002, 4.5, -2 } }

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

--- The line-up against whoever is one place ahead in the peak arena.
function Fights.Climb()
  if RecordedFight.IsOn() then return end
  local level, enemies = kPeak - Player.rank, {}
  for i, rival in ipairs(kRivals) do
    local hero, x, z = table.unpack(rival)
    enemies[i] = { hero = hero, name = "Rival " .. i, level = level, place = { x, z }, turn = 180 }
  end
  FightResult.gains.Peak.Level = function() return level end
  Fights.Again, Fights.Onward = Fights.Climb, IdleBattle.Start
  RecordedFight.Show(Referee.Decide {
    name = "Peak", map = kMap, heroes = Board.Fighters(), enemies = enemies, lead = Fights.Lead(level),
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
