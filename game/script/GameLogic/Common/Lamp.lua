-- The great lamp: who sees its light comes to the inn, and new ones come before old friends. Every tenth time it is
-- somebody rare, or one of them in new clothes. Its oil comes from the road, from fights and from the fair.
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Player")
require("GameLogic/Common/Wayside")
Lamp = Lamp or {}

local kTenth = 10
local kDrops = { road = 4, fight = 4, fair = 3 }  -- oil that deeds bring, one each time, so often a day

--- Whether a hero, a row of ConfHero, is somebody rare.
function Lamp.IsRare(row)
  return row.star > 3
end
--- How often it is still lit until somebody rare comes, and whether that one only has new clothes.
function Lamp.Promise()
  local isNew = false
  for _, id in ipairs(ConfHero.keys) do isNew = isNew or Lamp.IsRare(ConfHero[id]) and Lamp.IsNew(id) end
  return kTenth - Player.calls % kTenth, not isNew and Outfits.Missing()[1] ~= nil
end

--- Whether a hero (ConfHero) can come whom the player has not met. Whoever lives by the road waits there.
function Lamp.IsNew(id)
  return not ConfHero[id].character_type and not Player.Find(id) and not Wayside.Lives(id)
end

--- How much oil there still is to be earned today.
function Lamp.Waiting()
  Player.Today()
  local drops = 0
  for deed, most in pairs(kDrops) do drops = drops + most - (Player.treats[deed] or 0) end
  return drops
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
    local isRare, isNew = Lamp.IsRare(ConfHero[id]), Lamp.IsNew(id)
    if (isRare == isTenth or isRare and not isNew) and (isNew or Player.Find(id)) then
      local rank = (isNew and 2 or 0) + (ConfHero[id].race == race and 1 or 0)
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
  Player.Rise(pupil, levels)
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

--- The next one who comes: { id, icon, news, words, isNew }. Icon and news stand on the badge, the words below the name
--- unless it is a greeting; isNew is also who has new clothes.
local function Call(race)
  Player.calls = Player.calls + 1
  local isTenth = Player.calls % kTenth == 0
  local id = Choose(race, isTenth)
  local friend, missing = Player.Find(id), Outfits.Missing()
  local guest = { id = id, icon = "star", news = Say("New!"), isNew = true }
  if not friend then
    Player.Meet(id)
  elseif isTenth and missing[1] then
    guest.id, guest.icon = Outfits.Bring(missing[math.random(#missing)]).id, "coat"
    guest.words = Say("Has something new to wear.")
  else
    guest.icon, guest.news, guest.words = gifts[ConfHero[id].job](friend, Lamp.IsRare(ConfHero[id]) and 2 or 1)
    guest.isNew = false
  end
  return guest
end

--- Those who come, in their order. Nil, and a notice, when there is too little oil.
function Lamp.Light(race, times)
  if times > Player.oil then
    Util.Tell("Road, fights and fair bring oil", "oil")
    return nil
  end
  Player.oil = Player.oil - times
  local guests = {}
  for i = 1, times do guests[i] = Call(race) end
  Player.Save()
  return guests
end

return Lamp
