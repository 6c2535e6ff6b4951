-- The board on which fights are planned: sixteen places in rows of four, the first of which is in front.
require("GameLogic/Common/Bosses")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Player")
require("GameLogic/Common/Referee")
Board = Board or {}

local kFoes = { 2, 3, 5, 7, 10 }  -- places of those they meet
local kStep = 1.6                 -- metres between two places in a fight

--- Who stands where: 16 heroes or false.
function Board.Load()
  local places = {}
  for place = 1, 16 do places[place] = false end
  for slot, place in ipairs(Player.seats) do places[place] = Player.formation[slot] or false end
  return places
end
function Board.Save(places)
  Player.Arrange(places)
  Player.Save()
end

--- Warriors and thieves fight up close, and like to stand in front.
local function IsClose(id) return ConfHero[id].job < 2 end
local function Heals(id) return Player.kJobs[ConfHero[id].job] == "Healer" end
local function IsAlike(id, other) return ConfHero[id].job == ConfHero[other].job end

--- The seat that somebody would take: a free one, or that of another hero, who is returned as well. That is whoever has the
--- lowest level, and among equals who does the same work. The last healer stays in any case, and so do those of whom the
--- player has taken care last. Whoever guards the front only makes room for somebody who fights there, too.
function Board.SeatFor(hero)
  local line, isClose, guard, healers = Player.formation, IsClose(hero.id), nil, 0
  for i = 1, Player.kMost do
    local slot = isClose and i or Player.kMost + 1 - i
    local id = line[slot]
    if not id then return slot end
    if IsClose(id) and (not guard or ConfHero[id].job < ConfHero[guard].job) then guard = id end  -- warriors before thieves
    healers = healers + (Heals(id) and 1 or 0)
  end
  local seat, least = nil, math.huge
  for slot, id in ipairs(line) do
    local missed = Player.Find(id).level - (IsAlike(id, hero.id) and 0.5 or 0)
    local stays = id == guard and not isClose or Heals(id) and healers == 1 or Player.IsDear(id)
    if missed < least and not stays then seat, least = slot, missed end
  end
  return seat, Player.Find(line[seat])
end
--- Why the other one makes room.
function Board.Reason(hero, other)
  local words = IsAlike(hero.id, other.id) and "{0} stays at home. Same work." or "{0} stays at home. Level {1} so far."
  return Say(words, Player.NameOf(other.id), other.level)
end
--- Gives somebody a seat. Whoever has it takes theirs, or is returned and stays at home.
function Board.Sit(hero, seat)
  local line, other = Player.formation, Player.formation[seat]
  for slot = 1, Player.kMost do
    if line[slot] == hero.id then line[slot], other = other, false end
  end
  line[seat] = hero.id
  Player.Save()
  return other and Player.Find(other)
end

--- For the host: one of the player's heroes, or somebody like them.
function Board.Figure(hero, place)
  return {
    templateId = hero.id, modelId = Outfits.Model(hero), level = hero.level, pos = place - 1, scale = 1,
    creatureType = ConfHero[hero.id].character_type or 0, signatureEffLevel = -1, outfitId = hero.outfit or 0,
  }
end

--- For the host: the player's heroes, and the boss of this mile with those who stand by it.
function Board.Info(places)
  local info = { selfHeroes = {}, enemyHeroes = {}, selfBuffs = {}, enemyBuffs = {}, highBrights = {} }
  for place, id in ipairs(places) do
    if id then table.insert(info.selfHeroes, Board.Figure(Player.Find(id), place)) end
  end
  local enemies = Bosses.Fight(Player.mile).enemies
  for i, enemy in ipairs(enemies) do
    local figure = Board.Figure({ id = enemy.hero, level = math.min(enemy.level, enemies[1].level) }, kFoes[i])
    figure.scale = enemy.size and 1 + (enemy.size - 1) / 2 or 1  -- there is less room than on the road
    table.insert(info.enemyHeroes, figure)
  end
  return info
end

--- Where somebody on a place of the board stands in a fight; x and z.
local function InFight(place)
  return { -2.5 - (place - 1) // 4 * kStep, (1.5 - (place - 1) % 4) * kStep }
end
--- The line-up as fights are written down (RecordedFight).
function Board.Fighters()
  local fighters = {}
  for i, seat in ipairs(Player.LineUp()) do
    local slot, hero = table.unpack(seat)
    fighters[i] = { hero = hero.id, outfit = hero.outfit, level = hero.level, place = InFight(Player.seats[slot]) }
  end
  return fighters
end

--- Whom those of an Info go for as their fight begins: { from, to, isOwn }.
function Board.Aims(info)
  local fight, figures, aims = Bosses.Fight(Player.mile), {}, {}
  fight.heroes = {}
  for i, figure in ipairs(info.selfHeroes) do
    fight.heroes[i] = { hero = figure.templateId, level = figure.level, place = InFight(figure.pos + 1) }
    figures[fight.heroes[i]] = figure
  end
  for i, figure in ipairs(info.enemyHeroes) do figures[fight.enemies[i]] = figure end
  for i, aim in ipairs(Referee.Aims(fight)) do
    aims[i] = { from = figures[aim.from], to = figures[aim.to], isOwn = i <= #fight.heroes }
  end
  return aims
end

return Board
