-- What heroes wear: ConfHeroOutfit lists what they have, and a hero's `outfit` is one of its ids, or none.
require("GameLogic/Common/Player")
require("GameLogic/Net/Message")
require("GameConfig/Data/ConfHeroOutfit")
Outfits = Outfits or {}

local kChangeOutfit = 1014  -- a message to the host, for heroes on the road

local function Wardrobe(hero)
  local all = {}
  for _, id in ipairs(ConfHeroOutfit.keys) do
    if ConfHeroOutfit[id].hero_root_id == ConfHero[hero.id].root_id then all[#all + 1] = id end
  end
  return all
end

--- The next one, and then their own clothes again. False when there is nothing else.
function Outfits.Next(hero)
  local all = Wardrobe(hero)
  if not all[1] then return false end
  local place = 0
  for i, id in ipairs(all) do place = id == hero.outfit and i or place end
  hero.outfit = all[place + 1]
  Player.Save()
  local change = Message.Write { { 1, hero.id }, { 2, hero.id }, { 3, hero.outfit or 0 } }
  Game.Common.Net.NetManager.GetInstance():Send(kChangeOutfit, change)
  return true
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

return Outfits
