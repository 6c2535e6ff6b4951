-- Who sleeps beside the road: one boss in each place of ten miles, each with a wish of its own, and others by turns. Whoever has
-- lost moves on by a mile, and in the last one of a place it stays where it fell.
require("GameLogic/Common/Player")
require("GameLogic/Common/Wayside")
require("GameConfig/Data/ConfAction")
require("GameConfig/Data/ConfSkill")
Bosses = Bosses or {}

Bosses.places = {
  "The inn", "The old arch", "Mushroom wood", "Toll bridge", "The mill", "Growling cave", "Market town", "Quiet stones",
  "Bay of crabs", "The last lamp",
}
Bosses.kMiles = 10  -- of each place
local kMiles, kPlaces = Bosses.kMiles, #Bosses.places
local kFirst = 4      -- place with a boss of its own
local kFarewells = 3  -- by turns
local kLazy = 4       -- levels that most of them are behind whoever is stronger
local kHome = 3       -- metres from the middle of the field to where they sleep

--- The miles of a place in which it is the first, second or third of its `turns`, and those with company.
local kTurns, kCompany = { [3] = 1, [4] = 1, [5] = 2, [6] = 2, [7] = 2, [8] = 3, [9] = 3 }, { [2] = true, [5] = true }

--- What is different in some miles: the first two are half asleep, and who sleeps at somebody's door (Wayside) sleeps lightly.
local moods = { [36] = 0.75, [37] = 0.75, [52] = 1.05, [66] = 1.05 }
local kNew = 0.93  -- the same in the first mile of each place, where they still yawn

--- Somebody who waits until called, or `isUp` already. `older` makes more of their level than there is.
local function Guard(x, z, isUp)
  return { hero = 2005, place = { x, z }, waits = not isUp, older = 1.9 }
end
--- Two of a kind on either side of a boss.
local function Two(hero)
  return { { hero = hero, place = { 3.4, -2.2 } }, { hero = hero, place = { 3.4, 2.2 } } }
end

-- --- Whether a line-up does as it is asked: by their heroes (ConfHero), where they stand as a fight begins -------------------

local brannor, sirelle, ulm, wolf, tallow, dally, linden, gable = 1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008
local kBounce = ConfAction[33].tan_radius  -- metres from one whom sheaves hit to the next

local function Count(line, Is)
  local count = 0
  for id, place in pairs(line) do count = count + (Is(place, ConfHero[id].job) and 1 or 0) end
  return count
end
local function HasBrannorLast(line)
  return line[brannor] and Count(line, function(place) return place[1] <= line[brannor][1] end) == 1
end
--- Where somebody strikes from: up to the boss, unless they reach as far.
local function Post(line, id)
  local x, z = line[id][1] - kHome, line[id][2]
  local far, reach = math.sqrt(x ^ 2 + z ^ 2), ConfSkill[ConfHero[id].skill_normal].distance + 0.5
  local part = far > reach and 0.8 * reach / far or 1
  return x * part, z * part
end
local function HasSirelleAlone(line)
  if not line[sirelle] then return false end
  local x, z = Post(line, sirelle)
  for id in pairs(line) do
    local otherX, otherZ = Post(line, id)
    if id ~= sirelle and (x - otherX) ^ 2 + (z - otherZ) ^ 2 < kBounce ^ 2 then return false end
  end
  return true
end
local function HasOneInFront(line)
  return (line[brannor] or line[gable]) and Count(line, function(_, job) return job < 2 end) == 1
end
local function ReachesAll(line) return line[tallow] and line[linden] and line[brannor] end
local function HasTwoHealers(line) return Count(line, function(_, job) return job == 3 end) > 1 end
local function HelpsEverybody(line) return line[ulm] and line[dally] end
local function IsPatient(line) return HelpsEverybody(line) and line[linden] and line[brannor] and line[gable] end
local function IsQuick(line) return not line[ulm] end
local function IsQuickAtTea(line) return IsQuick(line) and line[dally] and line[linden] and HasOneInFront(line) end
local function HasRoof(line) return line[gable] and not line[brannor] end
local function IsQuickAtNight(line) return IsQuick(line) and line[wolf] and not line[brannor] end

--- By their places: a hero (ConfHero), the `map` where it is met and the `road` that leads there (ConfScene), its `size`, the
--- `rage` it begins with, and `others`, who stand by it and fall with it; those who wait come when it calls. With its
--- `strength`, a line-up of its level that does as it asks wins nearly always, and a careless one every third time; 0.1 more
--- asks for another level. `company` differs in its `others`, its `strength` and how it says what it `asks`. In its `turns`, the
--- `boss` of another place minds the road, as strong as it has to be there, or it wants something else itself. `IsDone` tells
--- whether the line-up does as it asks. Whoever comes there reads its `welcome`. `calls` and `asks` stand on the button that wakes
--- it, `stays` and `helps` are what one reads after a defeat, and `wins` what the heroes say otherwise: one for each mile of the
--- place, beginning with the last. What it says when it loses stands in ConfCinemaLines. With a `limit`, it has won after so many
--- seconds. The `prize` (ConfHeroOutfit) stays with whoever beats it in the last mile of its place, and comes from nowhere else.
local bosses = {
  [4] = {
    hero = 2007, map = 51, road = 61, size = 1.8, strength = 1, welcome = "The river knows the way.",
    asks = "It collects from the last in line", stays = "The toll stays",
    wins = {
      "The bridge says thank you.", "Does it take buttons?", "We asked for a receipt.", "The receipt wants a stamp.",
      "The stamp costs extra.", "It charges by the foot.", "Who had the small change?", "It gave us change.",
      "The change was a button.", "Regulars get a discount.",
    },
    prize = { outfit = 11, name = "a toll hat" },
    helps = "It goes for whoever stands last. Let that be Brannor.",
    calls = "Wake the Toll Master", IsDone = HasBrannorLast,
    turns = { { boss = 8, strength = 1.05 }, false, { boss = 5, strength = 1.37 } },
  },
  [5] = {
    hero = 2008, map = 52, road = 62, size = 1.5, strength = 1.39, welcome = "The mill. Smells of bread.",
    asks = "Sheaves bounce. Spread out.", stays = "The harvest stays out",
    wins = {
      "We found him a chair.", "So that was the harvest.", "His brother wants the crown.", "The toll was one turnip.",
      "I have straw in my boots.", "He saved us some bread.", "That crown is a basket.", "A king, and no chair?",
      "The crow was on our side.", "Straw again. The other boot.",
    },
    prize = { outfit = 12, name = "a harvest hat" },
    helps = "Sheaves bounce. Sirelle up front on one side, the rest on the other.",
    calls = "Wake the Harvest King", IsDone = HasSirelleAlone,
    company = { asks = "With a brother. Spread out.", strength = 1.53, others = { { hero = 2004, place = { 4.6, -2 } } } },
    turns = {
      { boss = 4, strength = 0.85 },
      { limit = 12, strength = 0.87, IsDone = IsQuick, asks = "Rain is coming. Be quick.",
        helps = "Rain in 12 seconds. Ulm stays in, the wolf and Dally run." },
      { boss = 8, strength = 1.03, IsDone = HelpsEverybody, helps = "It hits everybody at once. Take both Ulm and Dally." },
    },
  },
  [6] = {
    hero = 2009, map = 53, road = 63, size = 1.6, strength = 1.01, welcome = "Old wood. Smells of boar.",
    asks = "He hates a crowd at his bed", stays = "The cave stays his",
    wins = {
      "There goes our breakfast.", "That was him awake?", "Both grandsons have his nose.", "This time we knocked.",
      "He slept through the knocking.", "The grandsons want a story.", "He snores in two voices.", "Somebody tuck him in.",
      "The stone snores as well.", "He kicked the blanket off.",
    },
    prize = { outfit = 13, name = "a pair of tusks" },
    helps = "Each one close to him makes him angrier. Only Brannor up close.",
    calls = "Wake Grandfather Boar", IsDone = HasOneInFront,
    company = { asks = "Two grandsons. One up close.", strength = 1, others = Two(2003) },
    turns = { { boss = 5, strength = 1.38 }, false, { boss = 8, strength = 1.08 } },
  },
  [7] = {
    hero = 2010, map = 54, road = 64, size = 1.5, strength = 1.06, rage = 100, welcome = "Market town. Wipe your boots.",
    asks = "He will call the guard", stays = "The guard stays",
    wins = {
      "I miss the squeak already.", "Nobody saluted back.", "He squeaks when he bows.", "The king bought a chair.",
      "No squeak. Who gave him oil?", "One saluted. The arm fell off.", "His left boot has deserted.", "We brought the boot back.",
      "Has anybody got oil?", "The oil is for the lamps.",
    },
    prize = { outfit = 14, name = "an empty helmet" },
    helps = "Too many for single blows. Take Tallow, Linden and Brannor.",
    calls = "Wake Captain Rust", IsDone = ReachesAll,
    others = { Guard(5, -1.8), Guard(5, 1.8), Guard(5.8, -3.2), Guard(5.8, 3.2) },
    company = { asks = "Two guards are up. Hit them all.", strength = 1.05,
      others = { Guard(5, -1.8, true), Guard(5, 1.8, true), Guard(5.8, -3.2), Guard(5.8, 3.2) } },
    turns = { { boss = 5, strength = 1.5 }, false, { boss = 4, strength = 0.87 } },
  },
  [8] = {
    hero = 2013, map = 55, road = 65, size = 1, strength = 1.15, welcome = "The quiet stones. Whisper.",
    asks = "It leaves nobody out", stays = "The stone stays",
    wins = {
      "It was right. It is uphill.", "It greeted us by number.", "It counted my shadow, too.", "Who taught you to dodge?",
      "I am 312. And you?", "The moss got away. Slowly.", "I argued with a stone. I won.", "It wants a rematch. In a century.",
      "It was too quiet for him.", "It still owes me an answer.",
    },
    prize = { outfit = 15, name = "a small milestone" },
    helps = "It hits everybody at once. Take Ulm and Linden, not just one.",
    calls = "Wake Old Milestone", IsDone = HasTwoHealers,
    company = { asks = "With moss today. Two healers.", strength = 1.2, others = Two(2001) },
    turns = {
      { boss = 5, strength = 1.49 },
      { strength = 1.45, others = Two(2001), IsDone = IsPatient, asks = "It has all day. Be patient.",
        helps = "Brannor and Gable hold on. Ulm, Linden and Dally help them." },
      { boss = 6, strength = 0.84 },
    },
  },
  [9] = {
    hero = 2011, map = 56, road = 66, size = 1, strength = 0.9, welcome = "The sea. Mind the crabs.",
    asks = "Be done before the tide", stays = "The tide came in",
    wins = {
      "It was good tea.", "We only asked for tea.", "The toads slurp.", "Next time we bring biscuits.", "Who has the biscuits?",
      "The toads had the biscuits.", "Who pinched the sugar?", "The sugar left sideways.", "Somebody dry it, quickly.",
      "It had kept our cups.",
    },
    prize = { outfit = 16, name = "a full teapot" },
    helps = "Be quicker than its tea: Brannor, Dally, Linden. No wolf, no Ulm.",
    calls = "Wake Old Pinch", limit = 36, IsDone = IsQuickAtTea,
    company = { asks = "Two toads came for tea. Hurry.", strength = 0.96, others = Two(2002) },
    turns = { { boss = 4, strength = 0.84 }, false, { boss = 8, strength = 1.14 } },
  },
  [10] = {
    hero = 2012, map = 57, road = 67, size = 1, strength = 0.99, welcome = "Last lamps. Then stars.",
    asks = "He puts out the brightest", stays = "It stays dark",
    wins = {
      "We left one on for him.", "Who stepped on my foot?", "It was the squire's foot.", "Now I can see my feet again.",
      "He yawned. Now I have to.", "Even the wolf yawned.", "He counts lamps, not sheep.", "He is afraid of the dark.",
      "No change after dark.", "Shh. He is nearly asleep.",
    },
    prize = { outfit = 17, name = "a nightcap" },
    helps = "Nobody falls asleep under Gable's roof. Let Brannor rest today.",
    calls = "Wake the Snuffer", IsDone = HasRoof,
    company = { asks = "With a squire. Rest Brannor.", strength = 1.02, others = { { hero = 2005, place = { 3.4, -2.2 } } } },
    turns = {
      { boss = 9, strength = 0.91 },
      { limit = 18, strength = 0.77, IsDone = IsQuickAtNight, asks = "One match left. Be quick.",
        helps = "A match burns for 18 seconds. Take the wolf, rest Brannor and Ulm." },
      { boss = 4, strength = 0.86 },
    },
  },
}

--- The place of a mile. Behind the last one, whose boss has come along (Wayside), those from the bridge on come again by turns.
local function Place(mile)
  local place = (mile - 1) // kMiles + 1
  return place <= kPlaces and place or kFirst + (place - kPlaces - 1) % (kPlaces - kFirst)
end
--- Who is at home there. Before the bridge they all sleep on, but for the stone.
local function Home(mile)
  return bosses[Place(mile)] or bosses[8]
end
--- What is different at a mile, if anything is.
local function Turn(mile)
  local day, place = mile % kMiles, bosses[Place(mile)]
  return place and (place.turns[kTurns[day]] or kCompany[day] and place.company) or nil
end
--- The boss of a mile.
function Bosses.Of(mile)
  local turn = Turn(mile)
  return turn and bosses[turn.boss] or Home(mile)
end
--- The map (ConfScene) of the road at that mile; 0 where it looks as it always has.
function Bosses.Road(mile)
  local place = bosses[Place(mile)]
  return place and place.road or 0
end

--- A column of the row of a boss, or of that mile where it differs.
local function Today(mile, column)
  local turn = Turn(mile)
  return turn and turn[column] or Bosses.Of(mile)[column]
end
--- What the boss of a mile asks for.
function Bosses.Asks(mile)
  return Today(mile, "asks")
end
--- Whether heroes who stand like that (Board.Fighters) do so.
function Bosses.IsPleased(mile, heroes)
  local line = {}
  for _, hero in ipairs(heroes) do line[hero.hero] = hero.place end
  return Today(mile, "IsDone")(line) and true or false
end
--- What one reads after a defeat.
function Bosses.Helps(mile)
  return Today(mile, "helps")
end
--- What one reads who comes to the place of a mile.
function Bosses.Welcome(mile)
  return Home(mile).welcome
end
--- What the heroes say when they have won there.
function Bosses.Wins(mile)
  local wins = Home(mile).wins
  return wins[mile % #wins + 1]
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
  if Wayside.At(mile) then return Say("Mile {0}, for somebody new", mile) end
  return Say("{0}, mile {1}", Say(Bosses.places[Place(mile)]), mile)
end

--- Whoever buys levels for what the road pays keeps up: three of them in four miles. Against whoever has more, bosses practise
--- until the heroes are there (Player.renown): those with a new wish, company or a prize as much as they have, so that the wish
--- decides.
function Bosses.Level(mile)
  local isProud = mile % kMiles == 0 or Turn(mile) and Turn(mile) ~= Turn(mile - 1)
  return math.max((3 * mile - 30) // 4, Player.renown - (isProud and 0 or kLazy), 1)
end

--- Its farewell is the film of that group (ConfBattleCinema). Nobody stays twice.
local function Group(mile, boss)
  local stays = mile % kMiles == 0 and mile <= kMiles * kPlaces
  return boss.hero * 10 + (stays and 0 or mile % kFarewells + 1)
end

--- A fight against it, for the Referee.
function Bosses.Fight(mile)
  local boss, level = Bosses.Of(mile), Bosses.Level(mile)
  local enemies = { { hero = boss.hero, size = boss.size, rage = boss.rage, level = level, place = { kHome, 0 } } }
  for i, other in ipairs(Today(mile, "others") or {}) do
    enemies[#enemies + 1] = {
      hero = other.hero, name = "other " .. i, size = other.size, level = math.floor(level * (other.older or 1)),
      place = other.place, waits = other.waits, follows = true,
    }
  end
  local lead = 1 / (Today(mile, "strength") * (moods[mile] or mile % kMiles == 1 and kNew or 1))
  return {
    name = "Boss", map = boss.map, group = Group(mile, boss), enemies = enemies, lead = lead, limit = Today(mile, "limit"),
  }
end

return Bosses
