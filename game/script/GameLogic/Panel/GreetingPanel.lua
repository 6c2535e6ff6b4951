-- What the heroes have to say for themselves.
require("GameConfig/Data/ConfModel")
require("GameLogic/Common/Outfits")
local GreetingPanel = {}

local ids = { 1005, 1001, 1002, 1003, 1004, 1006, 1007, 1008, 1009, 1010 }  -- in the order of the figures

function GreetingPanel:OnShow()
  self:ShowHero(1)
end

function GreetingPanel:ShowHero(place)
  self.place = place
  local hero, figures = ConfHero[ids[place]], self.heroes.transform
  local model = ConfModel[Outfits.ModelOf(hero.id)]
  local shown = (figures:Find(model.model_name) or figures:GetChild(place - 1)).object.name
  for i = 0, figures.childCount - 1 do
    local figure = figures:GetChild(i).object
    figure:SetActive(figure.name == shown)
  end
  self.title.text, self.words.text = Say(hero.name), Say(hero.desc)
end

--- Whom the player has not met says nothing yet.
function GreetingPanel:OnClickNext()
  local place = self.place
  repeat place = place % #ids + 1 until place == 1 or Player.Find(ids[place])
  self:ShowHero(place)
end

return GreetingPanel
