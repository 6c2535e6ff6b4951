-- Crosses on a chart. Most of them are mistakes.
require("GameLogic/Common/Stage")
local TreasureBayPanel = {}

local places = {
  { "The pier", "The ship is not for sale" }, { "Nut island", "Mind your head" }, { "Old wreck", "The other half is elsewhere" },
  { "Skull rock", "It only looks at you like that" }, { "Fire isle", "Warm feet, all year" },
  { "Lost lamp", "Found it. Lost the way" }, { "Turtle", "Do not dig here" }, { "Treasure", "Here. Really" },
}

--- On the day after the last cross, the sea has filled all holes.
function TreasureBayPanel:OnShow()
  Player.Today()
  if Player.dug >= #places and not Player.treats.bay then Player.dug = 0 end
  Stage.Enter()
  self:Choose(Player.dug + 1)
  Stage.WhenThere(self.map, function() self:ShowMap() end)
end
function TreasureBayPanel:OnClose()
  self.isDigging = false  -- whoever comes back finds the next cross
  Stage.Leave()
end

function TreasureBayPanel:ShowMap()
  self.scene = Stage.OpenMap(self.map, #places, Player.dug + 1)
  self.map:OnShow(self.place)
end

function TreasureBayPanel:Choose(place)
  self.place = math.min(place, #places)
  local isDug = self.place <= Player.dug
  self.name.text, self.words.text = Say(places[self.place][1]), Say(isDug and "Only a hole is left" or places[self.place][2])
end

--- In the order of the chart.
function TreasureBayPanel:OnClickDig()
  if self.isDigging then return end
  if not self.scene then return Util.Notice("That did not arrive") end  -- the chart
  if self.place <= Player.dug then
    return Util.Tell(Player.dug >= #places and "Tomorrow again" or "Only a hole is left", "shell")
  end
  if self.place > Player.dug + 1 then return Util.Tell("First things first", "shell") end
  Player.dug, Player.treats.bay = self.place, true
  local coins = Player.Worth(100 * self.place)
  Player.Receive(coins)
  Util.Tell("Treasure", "coin", coins)
  if self.place == #places then return self:Choose(self.place) end
  self.isDigging = true
  Stage.ShowWay(self.scene, self.place, true)
  self.scene:MoveToNextMap(self.place, function()
    if not self.isDigging then return end
    self.isDigging = false
    Stage.ShowColors(self.scene, Player.dug + 1, true)  -- another place may have been touched meanwhile
    self:Choose(Player.dug + 1)
  end)
end

return TreasureBayPanel
