-- Who sleeps beside the road: one boss in each place of ten miles, each with a wish of its own. Whoever has lost moves on by
-- a mile, and in the last one of a place it stays where it fell.
require("GameLogic/Common/Player")
Bosses = Bosses or {}

Bosses.places = {
  "The inn", "The old arch", "Mushroom wood", "Toll bridge", "The mill", "Growling cave", "Market town", "Quiet stones",
  "Bay of crabs", "The last lamp",
}
Bosses.kMiles = 10  -- of each place
local kMiles, kPlaces = Bosses.kMiles, #Bosses.places
local kFirst = 4    -- place with a boss of its own
local kTurns = 3    -- farewells, by turns

--- What is different in some miles: the first two are half asleep, who sleeps at somebody's door (Wayside) sleeps lightly, and
--- so does whoever lies on a prize.
local moods = { [36] = 0.75, [37] = 0.75, [52] = 1.05, [66] = 1.05 }
local kAwake = 1.08

--- Somebody who waits until called. `older` makes more of their level than there is.
local function Guard(name, x, z)
  return { hero = 2005, name = name, place = { x, z }, waits = true, older = 1.9 }
end

--- By their places: a hero (ConfHero), the `map` where it is met and the `road` that leads there (ConfScene), its `size`, the
--- `rage` it begins with, and `others`, who stand by it and fall with it; those who wait come when it calls. With its
--- `strength`, a line-up of its level that does as it asks wins nearly always, and a careless one every third time; 0.1 more
--- asks for another level. Whoever comes there reads its `welcome`. `calls` and `asks` stand on the button that wakes it,
--- `stays` and `helps` are what one reads after a defeat, `wins` what the heroes say otherwise, and `again` once they know it.
--- What it says when it loses stands in ConfCinemaLines. With a `limit`, it has won after so many seconds. The `prize`
--- (ConfHeroOutfit) stays with whoever beats it in the last mile of its place, and comes from nowhere else.
local bosses = {
  [4] = {
    hero = 2007, map = 51, road = 61, size = 1.8, strength = 1, welcome = "The river knows the way.",
    asks = "It collects from the last in line", stays = "The toll stays",
    wins = "Who had the small change?", prize = { outfit = 11, name = "a toll hat" },
    helps = "It goes for whoever stands last. Let that be Brannor.",
    calls = "Wake the Toll Master", again = "It gave us change.",
  },
  [5] = {
    hero = 2008, map = 52, road = 62, size = 1.5, strength = 1.35, welcome = "The mill. Smells of bread.",
    asks = "Sheaves bounce. Spread out.", stays = "The harvest stays out",
    wins = "So that was the harvest.", prize = { outfit = 12, name = "a harvest hat" },
    helps = "Sheaves bounce. Sirelle on one side, everybody else on the other.",
    calls = "Wake the Harvest King", again = "He saved us some bread.",
  },
  [6] = {
    hero = 2009, map = 53, road = 63, size = 1.6, strength = 0.95, welcome = "Old wood. Smells of boar.",
    asks = "He hates a crowd at his bed", stays = "The cave stays his",
    wins = "That was him awake?", prize = { outfit = 13, name = "a pair of tusks" },
    helps = "Each one close to him makes him angrier. One in front will do.",
    calls = "Wake Grandfather Boar", again = "This time we knocked.",
  },
  [7] = {
    hero = 2010, map = 54, road = 64, size = 1.5, strength = 1.08, rage = 100, welcome = "The town. Wipe your boots.",
    asks = "He will call the guard", stays = "The guard stays",
    wins = "Nobody saluted back.", prize = { outfit = 14, name = "an empty helmet" },
    helps = "Too many for single blows. Tallow and Linden reach them all.",
    calls = "Wake Captain Rust", again = "One of them saluted.",
    others = {
      Guard("First Guard", 5, -1.8), Guard("Second Guard", 5, 1.8), Guard("Third Guard", 5.8, -3.2),
      Guard("Fourth Guard", 5.8, 3.2),
    },
  },
  [8] = {
    hero = 2013, map = 55, road = 65, size = 1, strength = 1.15, welcome = "The quiet stones. Whisper.",
    asks = "It leaves nobody out", stays = "The stone stays",
    wins = "Who taught you to dodge?", prize = { outfit = 15, name = "a small milestone" },
    helps = "It hits everybody at once. Take Ulm and Linden, not just one.",
    calls = "Wake Old Milestone", again = "It greeted us by number.",
  },
  [9] = {
    hero = 2011, map = 56, road = 66, size = 1, strength = 0.9, welcome = "The sea. Mind the crabs.",
    asks = "Be done before the tide", stays = "The tide came in",
    wins = "It was good tea.", prize = { outfit = 16, name = "a full teapot" },
    helps = "Be quicker than its tea: Dally and Linden, not Ulm.",
    calls = "Wake Old Pinch", again = "It had kept our cups.", limit = 36,
  },
  [10] = {
    hero = 2012, map = 57, road = 67, size = 1, strength = 1.03, welcome = "Last lamps. Then stars.",
    asks = "He puts out the brightest", stays = "It stays dark",
    wins = "Shh. He is asleep.", prize = { outfit = 17, name = "a nightcap" },
    helps = "Nobody falls asleep under Gable's roof. Let Brannor rest today.",
    calls = "Wake the Snuffer",
  },
}

--- The place of a mile. Behind the last one, whose boss has come along (Wayside), those from the bridge on come again by turns.
local function Place(mile)
  local place = (mile - 1) // kMiles + 1
  return place <= kPlaces and place or kFirst + (place - kPlaces - 1) % (kPlaces - kFirst)
end
--- The boss of a mile. Before the bridge they all sleep on, but for the stone.
function Bosses.Of(mile)
  return bosses[Place(mile)] or bosses[8]
end
--- The map (ConfScene) of the road at that mile; 0 where it looks as it always has.
function Bosses.Road(mile)
  local place = bosses[Place(mile)]
  return place and place.road or 0
end

--- What the heroes say when they have won there.
function Bosses.Wins(mile)
  local boss = Bosses.Of(mile)
  return mile > kMiles * kPlaces and boss.again or boss.wins
end

--- Where the road goes on, there is no more to wear.
local kLater = { icon = "menu_chest", chests = 3, name = "three full chests" }

--- What the boss of a mile leaves when it stays there: { outfit, name } or { chests, name }. Nil when it will move on.
function Bosses.Prize(mile)
  if mile % kMiles > 0 then return end
  local boss = bosses[mile // kMiles]
  return boss and boss.prize or kLater
end
function Bosses.Picture(prize)
  return prize.icon or Player.Picture(prize)
end
--- The mile where it leaves that outfit; nil for those that come otherwise.
function Bosses.Leaves(outfit)
  for place, boss in pairs(bosses) do
    if boss.prize.outfit == outfit then return place * kMiles end
  end
end
--- A mile as signs have it, and what one goes there for.
function Bosses.Sign(mile)
  local prize = Bosses.Prize(mile)
  if prize then return Say("Mile {0}, for {1}", mile, Say(prize.name)) end
  return Say("{0}, mile {1}", Say(Bosses.places[Place(mile)]), mile)
end

--- Whoever buys levels for what the road pays keeps up: three of them in four miles.
function Bosses.Level(mile)
  return math.max((3 * mile - 30) // 4, 1)
end

--- Its farewell is the film of that group (ConfBattleCinema). Nobody stays twice.
local function Group(mile, boss)
  local stays = mile % kMiles == 0 and mile <= kMiles * kPlaces
  return boss.hero * 10 + (stays and 0 or mile % kTurns + 1)
end

--- A fight against it, for the Referee.
function Bosses.Fight(mile)
  local boss, level = Bosses.Of(mile), Bosses.Level(mile)
  local enemies = { { hero = boss.hero, size = boss.size, rage = boss.rage, level = level, place = { 3, 0 } } }
  for _, other in ipairs(boss.others or {}) do
    enemies[#enemies + 1] = {
      hero = other.hero, name = other.name, level = math.floor(level * (other.older or 1)), place = other.place, waits = other.waits,
      follows = true,
    }
  end
  local lead = 1 / (boss.strength * (moods[mile] or mile % kMiles == 0 and kAwake or 1))
  return {
    name = "Boss", map = boss.map, group = Group(mile, boss), enemies = enemies, lead = lead, limit = boss.limit,
  }
end

return Bosses
