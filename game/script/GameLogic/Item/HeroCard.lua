-- A card in a list of heroes. An entry is { hero, isChosen = function, choose = function }, and may have pull = function(hero),
-- drop = function(); or it is { mile = 40 } for somebody who joins once that mile lies behind the player, and {} for whom only the
-- great lamp brings.
require("GameLogic/Common/Finger")
require("GameLogic/Common/Lamp")
require("GameLogic/Common/Player")
local HeroCard = {}

function HeroCard:Start()
  Finger.LetPull(self.hero.transform.parent:Find("Card").object, self)
end

function HeroCard:OnInitItem(index, entry)
  self.index, self.entry = index, entry
  local hero = entry and entry.hero
  self.hero:SetActive(hero ~= nil)
  self.place:SetActive(hero == nil)
  if not entry then return end
  if not hero then
    self.words.text, self.mile.text = Say("Still dark"), entry.mile and Say("mile {0}", entry.mile) or Say("Great lamp")
    return
  end
  local row = ConfHero[hero.id]
  self.portrait.spriteName, self.job.spriteName = Player.Picture(hero), "job_" .. row.job
  self.name.text, self.level.text = Player.NameOf(hero.id), tostring(hero.level)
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
  if not entry.mile then return Lamp.Explain() end
  local left = entry.mile + 1 - Player.mile
  Util.Tell(Say(left == 1 and "One more mile, and somebody joins" or "{0} more miles, and somebody joins", left), "lamp_off")
end

return HeroCard
