-- The great lamp: who sees its light comes to the inn, and new ones come before old friends. Every tenth time it is
-- somebody rare. Its oil comes from the road, from fights and from the fair.
require("GameLogic/Common/Player")
require("GameLogic/Common/Wayside")
Lamp = Lamp or {}

local kTenth = 10
local kDrops = { road = 4, fight = 4, fair = 3 }  -- oil that deeds bring, one each time, so often a day

--- Whether a hero, a row of ConfHero, is somebody rare.
function Lamp.IsRare(row)
  return row.star > 3
end
--- How often it is still lit until somebody rare comes.
function Lamp.Promise()
  return kTenth - Player.calls % kTenth
end

--- Returns the oil that a deed brings, which may be none.
function Lamp.Earn(deed)
  Player.Today()
  local drops = Player.treats[deed] or 0
  if drops == kDrops[deed] then return 0 end
  Player.treats[deed], Player.oil = drops + 1, Player.oil + 1
  Player.Save()
  return 1
end
--- The same, and says so.
function Lamp.Fill(deed)
  if Lamp.Earn(deed) > 0 then Util.Tell("Oil for the great lamp", "oil", 1) end
end

-- --- Who comes --------------------------------------------------------------------------------------------------------

--- Somebody new before old friends, and from that land before another. Only every tenth time it may be somebody new who
--- is rare, and then it is while there is one.
local function Choose(race, isTenth)
  local fitting, best = {}, -1
  for _, id in ipairs(ConfHero.keys) do
    local row, isNew = ConfHero[id], not Player.Find(id)
    local isRare = Lamp.IsRare(row)
    local fits = isRare == isTenth or isRare and not isNew
    if fits and not row.character_type and not Wayside.Lives(id) then
      local rank = (isNew and 2 or 0) + (row.race == race and 1 or 0)
      if rank > best then fitting, best = {}, rank end
      if rank == best then fitting[#fitting + 1] = id end
    end
  end
  return fitting[math.random(#fitting)]
end

--- Whoever of the line-up is farthest behind learns something.
local function Teach(friend, levels)
  local pupil
  for _, place in ipairs(Player.LineUp()) do
    if not pupil or place[2].level < pupil.level then pupil = place[2] end
  end
  pupil.level = pupil.level + levels
  local name = Say(ConfHero[pupil.id].short_name)
  return Player.Picture(pupil), Say("Level {0}", pupil.level),
    pupil == friend and Say("Has practised on the way.") or Say("Has shown {0} a trick.", name)
end
local function Pay(friend, times)
  local coins = times * Player.Price(friend)
  Player.coins = Player.coins + coins
  return "coin", "+" .. Player.Write(coins), Say("Found it. Nobody has asked where.")
end
local function Hide(_, times)
  Player.rewards = Player.rewards + 2 * times
  return "menu_chest", "+" .. 2 * times, Say("Has left something in the chest.")
end
--- What old friends bring, by their jobs; whoever is rare brings it twice.
local gifts = { [0] = Teach, Pay, Hide, Teach, Pay }

--- Those who come: { id, icon, news, words }; the last three say what they bring. Nil, and a notice, when there is too
--- little oil.
function Lamp.Light(race, times)
  if times > Player.oil then
    Util.Tell("The road, fights and the fair bring oil", "oil")
    return nil
  end
  Player.oil = Player.oil - times
  local guests = {}
  for i = 1, times do
    Player.calls = Player.calls + 1
    local id = Choose(race, Player.calls % kTenth == 0)
    local guest, friend = { id = id, icon = "star", news = Say("New!") }, Player.Find(id)
    if friend then
      guest.icon, guest.news, guest.words = gifts[ConfHero[id].job](friend, Lamp.IsRare(ConfHero[id]) and 2 or 1)
    else
      Player.Meet(id)
    end
    guests[i] = guest
  end
  Player.Save()
  return guests
end

return Lamp
