-- A card of the fair. An entry is { game = a row of ConfFairGame, isChosen = function, choose = function }.
require("GameLogic/Common/Fair")
local FairCard = {}

function FairCard:OnInitItem(index, entry)
  self.index, self.entry = index, entry
  if not entry then return end
  local game, isDone = entry.game, true
  for level = 1, #game.levels do isDone = isDone and Fair.Best(game.id, level).lamps > 0 end
  self.poster.spriteName, self.name.text = game.picture, Say(game.name)
  self.lamp.spriteName = isDone and "lamp_on" or "lamp_off"
  self:SetSelect(entry.isChosen(game.id))
end

function FairCard:SetSelect(selected)
  self.frame.spriteName = selected and "card_on" or "card"
end

function FairCard:OnClickCard()
  if self.entry then self.entry.choose(self.entry.game.id) end
end

return FairCard
