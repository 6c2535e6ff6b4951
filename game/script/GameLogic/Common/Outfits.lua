-- What heroes wear: ConfHeroOutfit lists what they have, and a hero's `outfit` is one of its ids, or none.
require("GameLogic/Common/Bosses")
require("GameLogic/Common/Player")
require("GameLogic/Net/Message")
require("GameConfig/Data/ConfHeroOutfit")
require("GameConfig/Data/ConfModel")
Outfits = Outfits or {}

local kChangeOutfit = 1014  -- a message to the host, for heroes on the road
--- What Odo wants for clothes: coins of the first mile (Player.Worth) or gems, and so many more for each that somebody has.
local kPrices = { coin = { 3000, 1500 }, gem = { 50, 10 } }

--- What a boss leaves hangs there as soon as its mile lies behind the player.
local function Hangs(id)
  local mile = Bosses.Leaves(id)
  return Player.wardrobe[id] or mile and mile < Player.mile
end
local function Wardrobe(hero)
  local all = {}
  for _, id in ipairs(ConfHeroOutfit.keys) do
    local isTheirs = ConfHeroOutfit[id].hero_root_id == ConfHero[hero.id].root_id
    if isTheirs and Hangs(id) then all[#all + 1] = id end
  end
  return all
end

--- Whoever stands on the map under that number wears what that hero (ConfHero) does.
function Outfits.Wear(number, id)
  local hero = Player.Find(id)
  local change = Message.Write { { 1, number }, { 2, id }, { 3, hero and hero.outfit or 0 } }
  Game.Common.Net.NetManager.GetInstance():Send(kChangeOutfit, change)
end
--- Puts one on, or their own clothes.
local function PutOn(hero, outfit)
  hero.outfit = outfit
  Player.Save()
  Outfits.Wear(hero.id, hero.id)
end

--- Those that nobody has brought yet, for heroes who are here, or for that one (ConfHero). What bosses leave is not brought.
function Outfits.Missing(hero)
  local missing = {}
  for _, id in ipairs(ConfHeroOutfit.keys) do
    local owner = ConfHeroOutfit[id].hero_root_id
    local isBrought = not Bosses.Leaves(id) and Player.Find(owner) and owner == (hero or owner)
    if isBrought and not Player.wardrobe[id] then missing[#missing + 1] = id end
  end
  return missing
end
--- Whose it is, by name.
function Outfits.Owner(outfit)
  return Player.NameOf(ConfHeroOutfit[outfit].hero_root_id)
end
--- Hangs one of these into the wardrobe, at once on its hero. Returns that hero.
function Outfits.Bring(outfit)
  local hero = Player.Find(ConfHeroOutfit[outfit].hero_root_id)
  Player.wardrobe[outfit], Player.dear.dressed = true, hero.id
  PutOn(hero, outfit)
  return hero
end
--- What Odo has for a hero (ConfHero), if there is anything; and what he wants for it: "coin" or, for the last one, "gem", and
--- how many. Somebody saves for it, so he stands by what he has asked first.
function Outfits.Offer(hero)
  local missing, has = Outfits.Missing(hero), 0
  if not missing[1] then return end
  for _ in pairs(Player.wardrobe) do has = has + 1 end
  local money = missing[2] and "coin" or "gem"
  local price, offer = kPrices[money][1] + kPrices[money][2] * has, money .. missing[1]
  Player.asked[offer] = Player.asked[offer] or money == "coin" and Player.Worth(price) or price
  return missing[1], money, Player.asked[offer]
end
--- Its hero wears it at once, unless they have something on that somebody has chosen, or have yet to come.
function Outfits.TryOn(outfit)
  local hero = Player.Find(ConfHeroOutfit[outfit].hero_root_id)
  if hero and not hero.outfit then PutOn(hero, outfit) end
end

--- Whether there is anything but their own clothes.
function Outfits.HasAny(hero)
  return Wardrobe(hero)[1] ~= nil
end
--- The next one, and then their own clothes again.
function Outfits.Next(hero)
  local all, place = Wardrobe(hero), 0
  for i, id in ipairs(all) do place = id == hero.outfit and i or place end
  Player.dear.dressed = hero.id
  PutOn(hero, all[place + 1])
end

--- A ConfModel id.
function Outfits.Model(hero)
  local worn = ConfHeroOutfit[hero.outfit or 0]
  return worn and worn.model_id or ConfHero[hero.id].model_id
end
--- The same by a ConfHero id, also of whom the player has not met.
function Outfits.ModelOf(id)
  return Outfits.Model(Player.Find(id) or ConfHero[id])
end
--- Of the figures below an object, which are named like models, only what that hero wears is seen.
function Outfits.Dress(figures, id)
  local worn, looks = ConfModel[Outfits.ModelOf(id)].model_name, figures.transform
  for i = 0, looks.childCount - 1 do
    local look = looks:GetChild(i).object
    look:SetActive(look.name == worn)
  end
end
--- The heroes of a scene (scene/guests) change into what they wear now.
function Outfits.DressGuests(path)
  local heroes = Engine.Scene.Find(path)
  if not heroes then return end
  local guests = heroes:GetComponent(LuaBehaviour)
  guests:DelayInitLua()
  guests:CallFunction("OnEnable")
end

return Outfits
