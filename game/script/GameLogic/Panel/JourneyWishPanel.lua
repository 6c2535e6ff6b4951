-- Three wishes are offered at a shrine. One is granted, until the journey ends.
require("GameLogic/Common/Exploration")
local JourneyWishPanel = {}

local kWishes = 3
local kHigh, kLow = -19, -35  -- where cards lie

function JourneyWishPanel:OnShow(place)
  self.map, self.node = place.map, place.node
  self:Choose(2)
end

function JourneyWishPanel:Choose(wish)
  self.wish = wish
  for i = 1, kWishes do
    local card, isChosen = self["wish" .. i], i == wish
    card:GetComponent(Engine.UI.Sprite).spriteName = isChosen and "card_on" or "card"
    card:SetLocalPositionY(isChosen and kHigh or kLow)
  end
end
for i = 1, kWishes do
  JourneyWishPanel["OnClickWish" .. i] = function(self) self:Choose(i) end
end

function JourneyWishPanel:OnClickWish()
  Game.Common.GameUIManager.GetInstance():ShowPanel("journey_wish_panel", false)
  if self.map:IsDone(self.node.Id) then return end
  self.map:Record().wish = self.wish
  self.map:Finish(self.node.Id)
end

return JourneyWishPanel
