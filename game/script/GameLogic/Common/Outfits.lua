-- What heroes wear: ConfHeroOutfit lists what they have.
require("GameConfig/Data/ConfHero")
require("GameConfig/Data/ConfHeroOutfit")
Outfits = Outfits or { worn = {} }  -- ids of ConfHeroOutfit, by hero

local function Wardrobe(hero)
  local all = {}
  for _, id in ipairs(ConfHeroOutfit.keys) do
    if ConfHeroOutfit[id].hero_root_id == ConfHero[hero].root_id then all[#all + 1] = id end
  end
  return all
end

--- The next one, and then their own clothes again. False when there is nothing else.
function Outfits.Next(hero)
  local all = Wardrobe(hero)
  if not all[1] then return false end
  local place = 0
  for i, id in ipairs(all) do place = id == Outfits.worn[hero] and i or place end
  Outfits.worn[hero] = all[place + 1]
  return true
end

--- A ConfModel id.
function Outfits.Model(hero)
  local worn = ConfHeroOutfit[Outfits.worn[hero] or 0]
  return worn and worn.model_id or ConfHero[hero].model_id
end

return Outfits
