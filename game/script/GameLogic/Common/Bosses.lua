-- Who sleeps beside the road: one boss in each place of ten miles, each with a wish of its own. Whoever has lost moves on by
-- a mile, and in the last one of a place it stays where it fell.
require("GameLogic/Common/Player")
Bosses = Bosses or {}

local kMiles = 10  -- of each place (WorldMapPanel)
local kTurns = 3   -- farewells, by turns
local kBefore = 12 -- miles by which their levels lie behind

--- By their places: a hero (ConfHero) and its `size`; who else is there, and comes when called. `asks` stands where one wakes
--- it, `helps` is what one hears after a defeat, `stays` is its title. What they say when they lose stands in ConfCinemaLines.
local road = {
  [4] = {
    hero = 2007, size = 1.8, asks = "It collects from the last in line", stays = "The toll stays",
    helps = "It goes for whoever stands last. Let that be a thick one.",
  },
  [5] = {
    hero = 2008, size = 1.7, asks = "His sheaves bounce to neighbours", stays = "The harvest stays out",
    helps = "What he throws bounces on. Leave room between those behind.",
  },
  [6] = {
    hero = 2009, size = 1.9, asks = "He runs down whole queues", stays = "The cave stays his",
    helps = "He runs straight on. Nobody should stand behind another.",
  },
  [7] = {
    hero = 2010, size = 1.6, asks = "He will call the guard", stays = "The guard stays",
    helps = "Guards come in pairs. Bring those who hit several at once.",
    others = {
      { hero = 2005, name = "Left Guard", place = { 7, 3 } }, { hero = 2005, name = "Right Guard", place = { 7, -3 } },
    },
  },
  [8] = {
    hero = 2006, size = 1, asks = "It strikes whoever is close", stays = "The stone stays",
    helps = "Its fists reach two steps. Send few to the front.",
  },
}
road[9], road[10] = road[8], road[8]

--- The boss of a mile.
function Bosses.Of(mile)
  local place = math.min((mile - 1) // kMiles + 1, 10)
  return road[place] or road[8], place
end

--- What it says when it loses is the film of that group (ConfMonsterGroup, ConfBattleCinema).
local function Group(mile, boss)
  return boss.hero * 10 + (mile % kMiles == 0 and 0 or mile % kTurns + 1)
end

--- A fight against it, for the Referee.
function Bosses.Fight(mile)
  local boss = Bosses.Of(mile)
  local level = mile - kBefore
  local enemies = { { hero = boss.hero, size = boss.size, level = level, place = { 3, 0 }, turn = 180 } }
  for _, other in ipairs(boss.others or {}) do
    enemies[#enemies + 1] = {
      hero = other.hero, name = other.name, level = level, place = other.place, turn = 180, waits = true, follows = true,
    }
  end
  return { name = "Boss", group = Group(mile, boss), enemies = enemies }
end

return Bosses
