-- Who sleeps beside the road: one boss in each place of ten miles, each with a wish of its own. Whoever has lost moves on by
-- a mile, and in the last one of a place it stays where it fell.
require("GameLogic/Common/Player")
Bosses = Bosses or {}

local kMiles, kPlaces = 10, 10          -- of each place, and how many there are (WorldMapPanel)
local kTurns = 3                        -- farewells, by turns
local kStart, kSleepy, kWakes = 36, 14, 3  -- the first mile that anybody sees, the level there, and how it grows at first
local kLevel, kSteep = 24, 0.63         -- the same for whoever is awake

--- Somebody who waits until called. `older` makes more of their level than there is.
local function Guard(name, x, z)
  return { hero = 2005, name = name, place = { x, z }, waits = true, older = 1.9 }
end

--- By their places: a hero (ConfHero), its `size`, the `rage` it begins with, and `others`, who stand by it and fall with it;
--- those who wait come when it calls. `asks` stands where one wakes it, `stays` and `helps` are what one reads after a defeat, `wins` what the
--- heroes say otherwise. What it says itself when it loses stands in ConfCinemaLines.
local road = {
  [4] = {
    hero = 2007, size = 1.8, asks = "It collects from the last in line", stays = "The toll stays",
    wins = "Who had the small change?",
    helps = "It goes for whoever stands last. Let that be Brannor.",
  },
  [5] = {
    hero = 2008, size = 1.5, asks = "His sheaves bounce to neighbours", stays = "The harvest stays out",
    wins = "There is straw in my boots.",
    helps = "What he throws bounces on. Keep Sirelle and Tallow far apart.",
  },
  [6] = {
    hero = 2009, size = 1.9, asks = "He hates a crowd at his bed", stays = "The cave stays his", wins = "That was him awake?",
    helps = "Each one close to him makes him angrier. One in front will do.",
  },
  [7] = {
    hero = 2010, size = 1.5, rage = 100, asks = "He will call the guard", stays = "The guard stays",
    wins = "Nobody saluted back.",
    helps = "They are too many for single blows. Tallow's light reaches all.",
    others = {
      Guard("First Guard", 5, -1.8), Guard("Second Guard", 5, 1.8), Guard("Third Guard", 5.8, -3.2),
      Guard("Fourth Guard", 5.8, 3.2),
    },
  },
  [8] = {
    hero = 2013, size = 1, asks = "It has time. Have you?", stays = "The stone stays", wins = "Who taught you to dodge?",
    helps = "Somebody has to bear it. Shield and soup need more levels.",
  },
  [9] = {
    hero = 2011, size = 1, asks = "Be done before the tide", stays = "The tide came in", wins = "It was good tea.",
    helps = "Tea makes it well again. Who bites or shoots needs more levels.",
  },
  [10] = {
    hero = 2012, size = 1, asks = "He puts out the brightest", stays = "It stays dark", wins = "Leave one on for him.",
    helps = "He goes for the strongest. With two who heal, the light lasts.",
  },
}

--- The boss of a mile. Before the bridge they all sleep on, but for the stone.
function Bosses.Of(mile)
  return road[math.min((mile - 1) // kMiles + 1, kPlaces)] or road[8]
end

--- About as high as the heroes of those who spend what they find. At equal levels the right line-up wins, and a careless one
--- seldom does.
function Bosses.Level(mile)
  local miles = math.max(mile - kStart, 0)
  return math.floor(math.min(kSleepy + kWakes * miles, kLevel + kSteep * miles) + 0.5)
end

--- Its farewell is the film of that group (ConfBattleCinema).
local function Group(mile, boss)
  return boss.hero * 10 + (mile % kMiles == 0 and 0 or mile % kTurns + 1)
end

--- A fight against it, for the Referee.
function Bosses.Fight(mile)
  local boss, level = Bosses.Of(mile), Bosses.Level(mile)
  local enemies = { { hero = boss.hero, size = boss.size, rage = boss.rage, level = level, place = { 3, 0 }, turn = 180 } }
  for _, other in ipairs(boss.others or {}) do
    enemies[#enemies + 1] = {
      hero = other.hero, name = other.name, level = math.floor(level * (other.older or 1)), place = other.place, turn = 180,
      waits = other.waits, follows = true,
    }
  end
  return { name = "Boss", group = Group(mile, boss), enemies = enemies }
end

return Bosses
