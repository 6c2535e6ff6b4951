-- What the heroes have to say for themselves, and to somebody new.
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Wayside")
local GreetingPanel = {}

local ids = { 1005, 1001, 1002, 1003, 1004, 1006, 1007, 1008, 1009, 1010, 1011 }

--- Tallow has waited for whoever has never played before.
local welcome = {
  "Somebody has lit the road as far as this. Then they went home, and left you the inn. And us.",
  "We walk by ourselves. You say who comes along, who learns, and whom we wake.",
  "Eight lamps to a mile. When the last one is lit, there is something in the chest.",
  "{1} waits {0} miles on, with the post. Some of it is for you.",
}

function GreetingPanel:OnShow(isFirst)
  self.next.text, self.line = Say("Next hero"), isFirst and 0 or nil
  self:ShowHero(1)
  if isFirst then self:Welcome() end
end

--- With the next line, as long as there is one.
function GreetingPanel:Welcome()
  self.line = self.line + 1
  if self.line > #welcome then return Game.Common.GameUIManager.GetInstance():ShowPanel("greeting_panel", false) end
  local home = Wayside.homes[1]
  self.words.text = Say(welcome[self.line], home.mile - Player.mile, Player.NameOf(home.hero))
  self.next.text = Say(self.line < #welcome and "Go on" or "Off we go")
end

function GreetingPanel:ShowHero(place)
  self.place = place
  local hero = ConfHero[ids[place]]
  Outfits.Dress(self.heroes, hero.id)
  self.title.text, self.words.text = Say(hero.name), Say(hero.desc)
end

--- Whom the player has not met says nothing yet.
function GreetingPanel:OnClickNext()
  if self.line then return self:Welcome() end
  local place = self.place
  repeat place = place % #ids + 1 until place == 1 or Player.Find(ids[place])
  self:ShowHero(place)
end

return GreetingPanel
