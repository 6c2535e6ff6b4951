-- The board on which fights are planned: sixteen places in rows of four, the first of which is in front.
require("GameLogic/Common/Bosses")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Player")
require("GameConfig/Data/ConfSkill")
Board = Board or {}

Board.kMost = 5
local kPlaces = { 2, 3, 5, 7, 10 }  -- for a line-up that was not made on the board, and for those they meet
local kStep = 1.6                   -- metres between two places in a fight

--- Who stands where: 16 heroes or false. The line-up may have changed elsewhere, also who leads or stands behind.
function Board.Load()
  local places, line, isSame = {}, {}, true
  for place = 1, 16 do
    places[place] = Player.board[place] or false
    line[#line + 1] = places[place] or nil
  end
  for slot = 1, Board.kMost do isSame = isSame and (line[slot] or false) == (Player.formation[slot] or false) end
  if isSame then return places end
  for place = 1, 16 do places[place] = false end
  for slot, id in ipairs(Player.formation) do places[kPlaces[slot]] = id end
  return places
end

-- Warriors and thieves like to stand in front, where 1 and 2 are.
local ahead, behind = { 1, 2, 3, 4, 5 }, { 3, 4, 5, 2, 1 }

--- Where in the line-up somebody would stand: on a free place, or on that of whoever is farthest behind, who is returned
--- as well.
function Board.PlaceFor(hero)
  for _, slot in ipairs(ConfHero[hero.id].job < 2 and ahead or behind) do
    if not Player.formation[slot] then return slot end
  end
  local last, least = 1, nil
  for slot, id in ipairs(Player.formation) do
    local other = Player.Find(id)
    if not least or other.level < least.level then last, least = slot, other end
  end
  return last, least
end
local function Reach(id) return ConfSkill[ConfHero[id].skill_normal].distance end
--- Who strikes less far than somebody new in front of them steps forward.
function Board.Join(hero)
  local slot, line = Board.PlaceFor(hero), Player.formation
  line[slot] = hero.id
  local nearest = slot
  for other = slot + 1, slot < 3 and Board.kMost or 0 do
    if line[other] and Reach(line[other]) < Reach(line[nearest]) then nearest = other end
  end
  line[slot], line[nearest] = line[nearest], line[slot]
  Player.Save()
end

--- The road knows five places; whoever stands in front on the board leads there.
function Board.Save(places)
  Player.board, Player.formation = places, {}
  for _, id in ipairs(places) do
    if id then table.insert(Player.formation, id) end
  end
  for slot = #Player.formation + 1, Board.kMost do Player.formation[slot] = false end
  Player.Save()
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
    local hero = id and Player.Find(id)
    if hero then table.insert(info.selfHeroes, Board.Figure(hero, place)) end
  end
  for i, enemy in ipairs(Bosses.Fight(Player.mile).enemies) do
    local figure = Board.Figure({ id = enemy.hero, level = enemy.level }, kPlaces[i])
    figure.scale = enemy.size and 1 + (enemy.size - 1) / 2 or 1  -- there is less room than on the road
    table.insert(info.enemyHeroes, figure)
  end
  return info
end

--- Where a hero stands in a fight; x and z. Whoever goes because nobody else does is in front.
local function PlaceInFight(id)
  for place, other in ipairs(Board.Load()) do
    if other == id then return { -2.5 - (place - 1) // 4 * kStep, (1.5 - (place - 1) % 4) * kStep } end
  end
  return { -2.5, 0 }
end
--- The line-up as fights are written down (RecordedFight).
function Board.Fighters()
  local fighters = {}
  for i, place in ipairs(Player.LineUp()) do
    local hero = place[2]
    fighters[i] = { hero = hero.id, outfit = hero.outfit, level = hero.level, place = PlaceInFight(hero.id) }
  end
  return fighters
end

return Board
