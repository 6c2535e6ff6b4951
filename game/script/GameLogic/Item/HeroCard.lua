-- A card in a list of heroes. An entry is { hero, isChosen = function, choose = function }, or { mile = 40 } for a lamp
-- that is lit once that mile lies behind the player.
require("GameLogic/Common/Player")
local HeroCard = {}

function HeroCard:OnInitItem(index, entry)
  self.index, self.entry = index, entry
  local hero = entry and entry.hero
  self.hero:SetActive(hero ~= nil)
  self.place:SetActive(hero == nil)
  if not entry then return end
  if not hero then
    local isLit = entry.mile < Player.mile
    self.lamp.spriteName = isLit and "lamp_on" or "lamp_off"
    self.words.text, self.mile.text = Say(isLit and "Nobody home" or "Still dark"), Say("mile {0}", entry.mile)
    return
  end
  local row = ConfHero[hero.id]
  self.portrait.spriteName, self.job.spriteName = Player.Picture(hero), "job_" .. row.job
  self.name.text, self.level.text = Say(row.short_name), tostring(hero.level)
  self.experience.value = hero.experience
  local stars = self.stars.transform
  for i = 0, 4 do stars:GetChild(i).object:SetActive(i < row.star) end
  self:SetSelect(entry.isChosen(hero))
end

function HeroCard:SetSelect(selected)
  self.frame.spriteName = selected and "card_on" or "card"
end

function HeroCard:OnClickCard()
  local entry = self.entry
  if not entry then return end
  if entry.hero then return entry.choose(entry.hero) end
  Util.Tell(entry.mile < Player.mile and "Nobody home" or "Nobody knows the way yet", self.lamp.spriteName)
end

return HeroCard
