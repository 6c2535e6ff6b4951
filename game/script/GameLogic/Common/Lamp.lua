-- The great lamp: who sees its light comes to the inn. Every tenth time it is somebody rare.
require("GameLogic/Common/Player")
Lamp = Lamp or {}

local kTenth = 10
local wanderers = { 1001, 1002, 1003, 1004, 1005 }

--- Whether a hero, a row of ConfHero, is somebody rare.
function Lamp.IsRare(row)
  return row.star > 3
end
--- How often it is still lit until somebody rare comes.
function Lamp.Promise()
  return kTenth - Player.calls % kTenth
end

--- Where nobody rare lives, they come from another land.
local function Choose(race, isRare)
  local fitting = {}
  for _, id in ipairs(wanderers) do
    local row = ConfHero[id]
    if (race == 0 or row.race == race) and (not isRare or Lamp.IsRare(row)) then fitting[#fitting + 1] = id end
  end
  return fitting[1] and fitting[math.random(#fitting)] or Choose(0, isRare)
end

--- Those who come: { id, news }, the latter in words. Nil, and a notice, when there is too little oil.
function Lamp.Light(race, times)
  if times > Player.oil then
    Util.Tell("That takes more oil", "oil")
    return nil
  end
  Player.oil = Player.oil - times
  local guests = {}
  for i = 1, times do
    Player.calls = Player.calls + 1
    local id = Choose(race, Player.calls % kTenth == 0)
    local known = Player.Find(id)
    if not known then table.insert(Player.heroes, { id = id, level = 1, experience = 0 }) end
    local level = known and Player.Learn(known, 0.25)  -- old friends bring news
    guests[i] = { id = id, news = not known and Say("New!") or level and Say("Level {0}", level) or "+250" }
  end
  Player.Save()
  return guests
end

return Lamp
