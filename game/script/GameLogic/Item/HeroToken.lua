-- A small card of a hero: it is tapped, or pulled out of its row. An entry is { hero, isChosen = function,
-- choose = function }, and may have pull = function(hero), drop = function().
require("GameLogic/Common/Player")
local HeroToken = {}

local kPull = 24  -- pixels upwards, and it leaves the row

function HeroToken:Start()
  local token = self.frame.transform.parent.parent:Find("Token").object
  local touches, row = Engine.UI.EventListener.Get(token), token:GetComponent(Engine.UI.DragScrollView)
  touches.onPress:Add(function(_, isPressed)  -- nobody tells of the end when the panel closes under a finger
    if not isPressed then return end
    if self.isPulled then self.entry.drop() end  -- another finger still holds the hero
    self.way, self.isPulled, row.enabled = 0, false, true
  end)
  touches.onDrag:Add(function(_, way)
    self.way = self.way + way.y
    if self.isPulled or self.way < kPull or not self.entry.pull then return end
    self.isPulled, row.enabled = true, false
    self.entry.pull(self.entry.hero)
  end)
  touches.onDragEnd:Add(function()
    if self.isPulled then self.entry.drop() end
    self.isPulled, row.enabled = false, true
  end)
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
