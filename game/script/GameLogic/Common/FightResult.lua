-- What a fight brings: the heroes and the player learn, and take what was found.
require("GameLogic/Common/Bosses")
require("GameLogic/Common/Lamp")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Player")
require("GameLogic/Common/RecordedFight")
require("GameLogic/Common/Wayside")
FightResult = FightResult or {}

local kLevel = 5  -- what each new level of the player's own puts into the chest; the main screen says so
local kFallen = { [0] = "{0} seconds. Nobody cried.", "{0} seconds. One needs a rest." }

--- By the names of fights. Gain(won) returns what one brings: its `title`, what somebody `says` (or asks of the line-up, after a
--- defeat), the part of a level that is `learned`, `coins`, `gems`, and gems besides for each star (`perStar`). Count(won) does
--- what else comes of it, and may return a prize (Bosses). Where levels decide, Level() is that of who waits there now, and Who()
--- returns what the button says that leads there, and what they ask for, unless it is done. Fights of others have no kind.
FightResult.kinds = FightResult.kinds or {}

local kEdge = 2     -- levels above an enemy's with which nearly everybody wins
local heard         -- the wish that somebody has read after the last defeat, if there was no victory since
local advised = {}  -- by the names of fights: the level that they have read of then

--- The words for a button that leads to the next of these fights. Below them stands how far the line-up is behind, or else
--- what it is asked for.
function FightResult.Ahead(name)
  local kind, words, asks = FightResult.kinds[name], "Again", ""
  if kind.Who then words, asks = kind.Who() end
  local needed, goal = kind.Level(), advised[name]
  local own = Player.Below(needed)
  if own then return Say(words), Say("Level {0} against {1}", own, needed) end
  if not asks and goal and Player.Below(goal) then return Say(words), Say("Bring all to level {0}", goal) end
  return Say(words), Say(asks or "Asks for nothing more")
end

--- What helps most against that level, the panel where it is done, and for whom. Who is not far below it reads by turns what is
--- `asked` of the line-up, and that more levels help as well; only the road helps those who cannot pay.
local function Advise(name, level, asked)
  local own, young = Player.WholeLevel(), Player.Youngest()
  local seats = name == "Boss" and "hero_formation_panel" or "formation_panel"  -- the road's boss stands on the table
  if asked and asked ~= heard and own + kEdge >= level then
    heard = asked
    return asked, seats
  end
  heard, advised[name] = nil, math.max(own, level) + kEdge
  if #Player.LineUp() < math.min(Player.kMost, #Player.heroes) then
    return Say("Level {0} was not enough.\nThere is room for more.", own), seats
  end
  if Player.coins < Player.Price(young) then return Say("Level {0} was not enough.\nThe road pays for more.", own) end
  local words = Say("Level {0} was not enough.\nBring all to {1}, {2} first.", own, advised[name], Player.NameOf(young.id))
  return words, "heroes_panel", young
end

--- The same for whoever has won: somebody who waits at the door, or has to learn for the next boss.
local function Invite(name, level)
  local waiting, young = Wayside.Waiting(), Player.Youngest()
  local guest = waiting[#waiting]
  if guest then return Say("{0} wants to come along", Player.NameOf(guest)), "heroes_panel", { id = guest } end
  if name == "Boss" and Player.Below(level) and Player.coins >= Player.Price(young) then
    return Say("{0} could do with a level", Player.NameOf(young.id)), "heroes_panel", young
  end
end

--- What fights of others bring.
local function Watch()
  return { title = "How others do it", says = "I would have ducked.", learned = 0, coins = Player.Worth(40), gems = 0 }
end

--- Everybody who was there learns. Returns their lines in the result: the `id` of the hero and its `outfit`, its `experience`,
--- its `level` when that is new, and how much it has `dealt` and `mended`.
local function Teach(course, part)
  local lines = {}
  for i, id in ipairs(course.heroes) do
    local hero = Player.Find(id)
    local level = hero and Player.Learn(hero, part)
    lines[i] = {
      id = id, outfit = course.outfits[i], experience = hero and hero.experience or 0, level = level,
      dealt = course.dealt[i], mended = course.mended[i],
    }
  end
  if Player.Learn(Player, part) then Player.rewards = Player.rewards + kLevel end
  return lines
end

--- How long it took, and who needs a rest.
local function Describe(course)
  local seconds, words = math.floor(course.seconds), kFallen[course.fallen] or "{0} seconds. {1} need a rest."
  if seconds == 1 then words = words:gsub("{0} seconds", "One second") end
  return Say(words, seconds, course.fallen)
end

--- Takes what was found. Returns pictures, and how many there are or whose it is.
local function Take(gain, stars, prize)
  local gems = gain.gems + (gain.perStar or 0) * stars
  Player.Receive(gain.coins, gems)
  local found = { { "coin", gain.coins } }
  if gems > 0 then found[#found + 1] = { "gem", gems } end
  local oil = gain.learned > 0 and stars > 0 and Lamp.Earn("fight") or 0
  if oil > 0 then found[#found + 1] = { "oil", oil } end
  if prize then found[#found + 1] = { Bosses.Picture(prize), prize.chests or Outfits.Owner(prize.outfit) } end
  return found
end

--- Counts what a fight has brought, and returns what the result panel shows. Fights of others only please.
function FightResult.Of(name, won)
  local course, kind = RecordedFight.course, FightResult.kinds[name] or {}
  local gain = (kind.Gain or Watch)(won)
  local result = {
    title = gain.title, says = gain.says, words = Describe(course), heroes = Teach(course, gain.learned),
    stars = won and math.max(3 - course.fallen, 1) or 0,
  }
  result.prize = kind.Count and kind.Count(won)
  result.found = Take(gain, result.stars, result.prize)
  if not kind.Level then return result end
  local level = kind.Level()  -- whoever has won is on the way to the next one
  if won then
    heard, advised[name] = nil, nil
    result.tip, result.panel, result.young = Invite(name, level)
  else
    result.says, result.panel, result.young = Advise(name, level, gain.says)
  end
  result.next, result.hint = FightResult.Ahead(name)
  if not won then result.next = Say("Again") end
  return result
end

return FightResult
