-- The peak arena: whoever wins takes the place of the others, and each place pays more than the one below it.
require("GameLogic/Common/FightResult")
require("GameLogic/Common/Fights")
require("GameLogic/Common/Player")
Peak = Peak or {}

--- How many places there are, the level of whoever holds the last one, and how many more each place asks for. Who buys levels
--- for what the road pays climbs for two weeks.
local kPlaces, kLowest, kSteep = 41, 12, 3.5
local kLeast = 18  -- level of the first rivals, a little below that of a new player's line-up
local kFar = 5     -- levels: whoever is farther below the line-up sleeps on
local kWage = 4  -- gems a day for the last place, and one more for each one above it
--- Who holds them, in turn: heroes (ConfHero), and where they stand; x and z. With their `strength` they are as hard to beat.
local rivals = {
  { strength = 0.9, { 1001, 2.5, 1 }, { 1004, 2.5, -1 }, { 1005, 4.5, 2 }, { 1003, 4.5, 0 }, { 1002, 4.5, -2 } },
  { strength = 0.8, { 1008, 2.5, 0 }, { 1010, 2.5, -2 }, { 1006, 4.5, 2 }, { 1007, 4.5, 0 }, { 1002, 4.5, -2 } },
  { strength = 1.2, { 1001, 2.5, -1 }, { 1004, 2.5, 1 }, { 1002, 4.5, 2 }, { 1006, 4.5, 0 }, { 1003, 4.5, -2 } },
  { strength = 0.8, { 1004, 2.5, 1 }, { 1010, 2.5, -1 }, { 1008, 2.5, -3 }, { 1007, 4.5, 1 }, { 1009, 4.5, -1 } },
  { strength = 0.7, { 1001, 2.5, 0 }, { 1005, 4.5, 2 }, { 1009, 4.5, 0 }, { 1002, 4.5, -2 }, { 1007, 6, 0 } },
}

--- The level of whoever holds a place. The first one is wanted by others, who hold none and are better each time.
local function Level(place)
  local level = math.floor(kLowest + kSteep * (kPlaces - 1 - place))
  return math.max(level, kLeast) + (place == 0 and Player.wins or 0)
end
--- The place that is fought for: one ahead, unless they are no match there. 0 for whoever has the first one.
function Peak.Next()
  local place, own = Player.rank - 1, Player.WholeLevel()
  while place > 1 and Level(place) < own - kFar do place = place - 1 end
  return place
end
function Peak.Level()
  return Level(Peak.Next())
end
--- What a place pays each day, in gems.
function Peak.Wage(place)
  return kWage + math.max(kPlaces - place, 0)
end
--- Once a day.
function Peak.Pay()
  Player.Today()
  if Player.treats.rank then return end
  Player.treats.rank = Peak.Wage(Player.rank)
  Player.Receive(0, Player.treats.rank)
  Util.Tell(Say("Place {0} in the peak arena pays", Player.rank), "gem", Player.treats.rank)
end

--- The line-up against whoever holds the next place, or wants the first one.
function Peak.Climb()
  local level, team, enemies = Peak.Level(), rivals[(kPlaces - 1 - Peak.Next()) % #rivals + 1], {}
  for i, rival in ipairs(team) do
    local hero, x, z = table.unpack(rival)
    enemies[i] = { hero = hero, name = "Rival " .. i, level = level, place = { x, z } }
  end
  local fight = { name = "Peak", enemies = enemies, lead = Fights.Lead(level) / team.strength }
  Fights.Begin(fight, Peak.Climb, Fights.ReturnToArena)
end

local taken  -- the place that was fought for: those who have won it learn, and may be a match for others then
FightResult.kinds.Peak = {
  Gain = function(won)
    taken = Peak.Next()
    if not won then return { title = "They sleep on", learned = 0.02, coins = Player.Worth(40), gems = 0 } end
    local places = Player.rank - taken
    local title = taken == 0 and "Still the first" or places == 1 and "One place higher" or Say("{0} places higher", places)
    return { title = title, says = "They woke up lower down.", learned = 0.05, coins = Player.Worth(480), gems = 2 }
  end,
  Count = function(won)  -- the winner takes the place of the others
    Player.rank, Player.wins = won and math.max(taken, 1) or Player.rank, won and Player.wins + 1 or 0
  end,
  Level = Peak.Level,
  Who = function() return "Who is next?", "" end,
}

return Peak
