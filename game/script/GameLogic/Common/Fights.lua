-- The fights that the player may ask for.
require("GameLogic/Common/Board")
require("GameLogic/Common/Bosses")
require("GameLogic/Common/FightResult")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/RecordedFight")
require("GameLogic/Common/Referee")
require("GameLogic/Common/IdleBattle")
Fights = Fights or { watched = 0, Leave = IdleBattle.Start }  -- Leave: back to where a fight began

local kMap = 5  -- map (ConfScene) of most fights
local kLead = 1.07  -- for each level more than the others have, so that one sees what a level brings
local kRecorded = { "Toll", "Milestone", "Neighbours" }

--- How much harder the line-up strikes against somebody of that level (Referee).
function Fights.Lead(level)
  return kLead ^ (Player.TeamLevel() - level)
end

--- Decides a fight (Referee) of the line-up, and shows it. What the player can do afterwards: Again may be missing, and Leave
--- leads back to the road unless it says otherwise.
function Fights.Begin(fight, Again, Leave)
  if RecordedFight.IsOn() then return end
  Fights.Again, Fights.Leave = Again, Leave or IdleBattle.Start
  fight.map, fight.heroes = fight.map or kMap, fight.heroes or Board.Fighters()
  RecordedFight.Show(Referee.Decide(fight))
end

--- The line-up against the boss of this mile.
function Fights.WakeBoss()
  local fight = Bosses.Fight(Player.mile)
  fight.lead = fight.lead * Fights.Lead(Bosses.Level(Player.mile))
  Fights.Begin(fight, Fights.WakeBoss)
end
--- Whether the line-up does as the boss of this mile asks.
local function IsPleased()
  return Bosses.IsPleased(Player.mile, Board.Fighters())
end
FightResult.kinds.Boss = {
  Gain = function(won)
    local boss = Bosses.Of(Player.mile)
    if not won then
      local says = not IsPleased() and Bosses.Helps(Player.mile) or nil  -- nobody reads what they have done
      return { title = boss.stays, says = says, learned = 0.03, coins = Player.Worth(120), gems = 0 }
    end
    local coins, says = Player.Worth(1100), Bosses.Wins(Player.mile)
    return { title = "The road is clear", says = says, learned = 0.12, coins = coins, gems = 2, perStar = 1 }
  end,
  Count = function(won)  -- the next mile is dark, and there is something in the chest again
    if not won then return end
    local prize = Bosses.Prize(Player.mile)
    Player.mile, Player.lamps, Player.rewards = Player.mile + 1, 0, Player.rewards + 1 + (prize and prize.chests or 0)
    Player.renown = Player.WholeLevel()
    if prize and prize.outfit then Outfits.TryOn(prize.outfit) end
    return prize
  end,
  Level = function() return Bosses.Level(Player.mile) end,
  Who = function() return Bosses.Of(Player.mile).calls, not IsPleased() and Bosses.Asks(Player.mile) or nil end,
}

function Fights.ReturnToArena()
  IdleBattle.Visit("peak_arena_panel")
end
--- Others have fought these.
function Fights.WatchArena()
  if RecordedFight.IsOn() then return end
  Fights.watched = Fights.watched % #kRecorded + 1
  Fights.Again, Fights.Leave = Fights.WatchArena, Fights.ReturnToArena
  RecordedFight.Watch(kRecorded[Fights.watched])
end

return Fights
