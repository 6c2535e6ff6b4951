-- What a fight brings: the heroes and the player learn, and take what was found.
require("GameLogic/Common/Board")
require("GameLogic/Common/Bosses")
require("GameLogic/Common/Lamp")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Player")
require("GameLogic/Common/RecordedFight")
FightResult = FightResult or {}

local kLevel = 5  -- what each new level of the player's own puts into the chest; the main screen says so
--- `perStar`: gems besides, for each star.
local kVictory = { title = "The road is clear", says = "Who taught you to dodge?", learned = 0.12, coins = 1400, gems = 2, perStar = 1 }
local kMeadow = { title = "It is yours now", says = "Nobody has seen the papers.", learned = 0.05, coins = 240, gems = 0 }
local kStay = { title = "They stay", says = "We did ask nicely.", learned = 0.03, coins = 120, gems = 0 }
local kHigher = { title = "One place higher", says = "They woke up lower down.", learned = 0.05, coins = 480, gems = 2 }
local kSleep = { title = "They sleep on", says = "We were too loud.", learned = 0.02, coins = 40, gems = 0 }
local kDefeat = { title = "The stone stays", says = "It has time. We had none.", learned = 0.03, coins = 120, gems = 0 }
--- By the names of fights. Where levels decide, Level returns the one of who waits there now; what it `says` after a defeat is
--- for those who had enough of them. Who returns what the button says that leads there, and what they ask for.
FightResult.gains = {
  Boss = {
    victory = kVictory, defeat = kDefeat, Level = function() return Bosses.Level(Player.mile) end,
    Who = function() return Bosses.Of(Player.mile).calls, Bosses.Of(Player.mile).asks end,
  },
  Map = { victory = kMeadow, defeat = kStay },
  Peak = { victory = kHigher, defeat = kSleep },
}
--- What else comes of them, by the same names: called with whether the player has won. Returns a prize (Bosses), or none.
FightResult.more = {}
local kWatched = { title = "How others do it", says = "I would have ducked.", learned = 0, coins = 40, gems = 0 }
local kFallen = { [0] = "{0} seconds. Nobody cried.", "{0} seconds. One needs a rest." }

--- The boss is behind them, the next mile is dark, and there is something in the chest again.
function FightResult.more.Boss(won)
  if not won then return end
  local prize = Bosses.Prize(Player.mile)
  Player.mile, Player.lamps, Player.rewards = Player.mile + 1, 0, Player.rewards + 1 + (prize and prize.chests or 0)
  if prize and prize.outfit then Outfits.TryOn(prize.outfit) end
  return prize
end

--- The words for a button that leads to the next of these fights. Below them stands how far the line-up is behind, or else
--- what it is asked for.
function FightResult.Ahead(name)
  local gains = FightResult.gains[name]
  local words, asks = "Again", ""
  if gains.Who then words, asks = gains.Who() end
  local needed = gains.Level()
  local own = Player.Below(needed)
  return Say(words), own and Say("Level {0} against {1}", own, needed) or Say(asks)
end

--- What helps most against that level, and the panel where it is done: `asked` of those who have enough of them. Levels are for
--- whoever has the fewest, and only the road helps those who cannot pay.
local function Advise(needed, asked)
  local own, line, young = Player.Below(needed), Player.LineUp(), nil
  if not own then return asked, "formation_panel" end
  if #line < math.min(Board.kMost, #Player.heroes) then
    return Say("Level {0} against {1}. There is room for more.", own, needed), "formation_panel"
  end
  for _, place in ipairs(line) do
    if not young or place[2].level < young.level then young = place[2] end
  end
  local words = Say("Level {0} against {1}. {2} is furthest behind.", own, needed, Say(ConfHero[young.id].short_name))
  return words, Player.coins >= Player.Price(young) and "heroes_panel" or nil, young
end

--- Whoever wins in the peak arena takes the place of the others.
function FightResult.more.Peak(won)
  Player.rank, Player.wins = math.max(Player.rank - (won and 1 or 0), 1), won and Player.wins + 1 or 0
end

--- Counts what a fight has brought, and returns what the result panel shows. Fights of others only please.
function FightResult.Of(name, won)
  local course, gains = RecordedFight.course, FightResult.gains[name]
  local gain = not gains and kWatched or won and gains.victory or gains.defeat
  local result = { title = gain.title, says = gain.says, heroes = {} }
  local coins = name == "Boss" and won and Player.Worth(gain.coins) or gain.coins
  for i, id in ipairs(course.heroes) do
    local hero = Player.Find(id)
    local newLevel = hero and Player.Learn(hero, gain.learned)
    result.heroes[i] = { id, hero and hero.experience or 0, math.floor(gain.learned * 1000), newLevel, outfit = course.outfits[i] }
  end
  if Player.Learn(Player, gain.learned) then Player.rewards = Player.rewards + kLevel end
  result.prize = FightResult.more[name] and FightResult.more[name](won)
  result.stars = won and math.max(3 - course.fallen, 1) or 0
  local gems = gain.gems + (gain.perStar or 0) * result.stars
  Player.Receive(coins, gems)
  local seconds, words = math.floor(course.seconds), kFallen[course.fallen] or "{0} seconds. {1} need a rest."
  if seconds == 1 then words = words:gsub("{0} seconds", "One second") end
  result.words = Say(words, seconds, course.fallen)
  if gains and gains.Level then
    local advice, panel, young = Advise(gains.Level(), gain.says)
    result.isReady = won and not Player.Below(gains.Level())
    result.says, result.panel, result.young = won and gain.says or advice, panel, young
  end
  result.found = { { "coin", coins } }
  if gems > 0 then table.insert(result.found, { "gem", gems }) end
  local oil = gains and won and Lamp.Earn("fight") or 0
  if oil > 0 then table.insert(result.found, { "oil", oil }) end
  local prize = result.prize
  if prize then table.insert(result.found, { Bosses.Picture(prize), prize.chests or Outfits.Owner(prize.outfit) }) end
  return result
end

return FightResult
