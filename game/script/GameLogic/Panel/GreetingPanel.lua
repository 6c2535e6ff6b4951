-- What the heroes have to say for themselves.
require("GameConfig/Data/ConfHero")
local GreetingPanel = {}

local ids = { 1005, 1001, 1002, 1003, 1004 }  -- in the order of the figures

function GreetingPanel:OnShow()
  self:ShowHero(1)
end

function GreetingPanel:ShowHero(place)
  self.place = place
  for i = 1, #ids do self.heroes.transform:GetChild(i - 1).object:SetActive(i == place) end
  local hero = ConfHero[ids[place]]
  self.title.text, self.words.text = Say(hero.name), Say(hero.desc)
end

function GreetingPanel:OnClickNext()
  self:ShowHero(self.place % #ids + 1)
end

return GreetingPanel
