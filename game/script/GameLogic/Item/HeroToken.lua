-- A small card of a hero: it is tapped, or pulled out of its row. An entry is { hero, isChosen = function,
-- choose = function }, and may have pull = function(hero), drop = function().
require("GameLogic/Common/Finger")
require("GameLogic/Common/Player")
local HeroToken = {}

function HeroToken:Start()
  Finger.LetPull(self.frame.transform.parent.parent:Find("Token").object, self)
end

function HeroToken:OnInitItem(index, entry)
  self.index, self.entry = index, entry
  if not entry then return end
  local hero = entry.hero
  self.portrait.spriteName, self.job.spriteName = Player.Picture(hero), "job_" .. ConfHero[hero.id].job
  self.level.text = tostring(hero.level)
  self:SetSelect(entry.isChosen(hero))
end

function HeroToken:SetSelect(selected)
  self.frame.spriteName = selected and "card_on" or "card"
  self.chosen:SetActive(selected)
end

function HeroToken:OnClickToken()
  if self.entry then self.entry.choose(self.entry.hero) end
end

return HeroToken
