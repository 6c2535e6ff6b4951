-- Three wishes are offered at a shrine. One is granted, until the journey ends.
require("GameLogic/Common/Exploration")
local JourneyWishPanel = {}

local kWishes = 3

function JourneyWishPanel:OnShow(place)
  self.map, self.node = place.map, place.node
  self:Choose(2)
end

function JourneyWishPanel:Choose(wish)
  self.wish = wish
  for i = 1, kWishes do
    self["wish" .. i]:GetComponent(Engine.UI.Sprite).spriteName = i == wish and "card_on" or "card"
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
