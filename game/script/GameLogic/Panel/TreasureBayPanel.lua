-- Crosses on a chart. One of them is right, each day another one: the captain's note narrows them down, and the parrot
-- counts from each hole how far it still is.
require("GameLogic/Common/Stage")
local TreasureBayPanel = {}

local kLight, kPalms, kSun = "The captain's note: too bright to sleep", "The captain's note: palms, and a sore head",
  "The captain's note: sunburn, and not one palm"
local places = {
  { "The pier", "The ship is not for sale", kLight }, { "Nut island", "Mind your head", kPalms },
  { "Old wreck", "The other half is elsewhere", kSun }, { "Skull rock", "It only looks at you like that", kPalms },
  { "Fire isle", "Warm feet, all year", kLight }, { "Lost lamp", "Found it. Lost the way", kLight },
  { "Turtle", "Do not dig here", kSun }, { "Treasure", "Here. Really", kPalms },
}
local kMost, kLess, kLeast = 3600, 900, 900  -- coins for the first guess, less for each hole, and what there is at least

--- The holes of today, by their places. On another day, another cross is right.
local function Holes()
  Player.Today()
  if type(Player.treats.bay) ~= "table" then  -- older games have only noted that somebody was here
    local cross = math.random(#places - 1)
    Player.dug, Player.treats.bay = cross < Player.dug and cross or cross + 1, {}
  end
  return Player.treats.bay
end

local function IsFound()
  return Holes()[Player.dug] == true
end
--- What there is under the right cross.
local function Prize()
  local coins = kMost
  for _ in pairs(Holes()) do coins = coins - kLess end
  return Player.Worth(math.max(coins, kLeast))
end

--- What is known of a place.
local function Words(place)
  if not Holes()[place] then return Say(places[place][2]) end
  local steps = math.abs(place - Player.dug)
  if steps == 0 then return Say("Only a hole is left") end
  return steps == 1 and Say("The parrot says: the next cross") or Say("The parrot says: {0} crosses from here", steps)
end

function TreasureBayPanel:OnShow()
  Stage.Enter()
  self:ShowToday()
end
function TreasureBayPanel:OnClose()
  self.scene = nil  -- the next time it may have to be fetched again
  Stage.Leave()
end

function TreasureBayPanel:ShowToday()
  self.holes = Holes()
  self:Choose(IsFound() and Player.dug or next(self.holes) or 1)
  Stage.WhenThere(self.map, function() self:ShowMap() end)
end
--- Midnight may come while somebody looks. Whoever pulls the chart means the cross that comes before their eyes.
function TreasureBayPanel:Update()
  if Holes() ~= self.holes then self:ShowToday() end
  local near = self.scene and self:Near()
  if near and near ~= self.near then self:Choose(near) end
  self.near = near
end
function TreasureBayPanel:Near()
  local chart, near, least = self.scene.transform, nil, math.huge
  local eye = chart:Find("eye").position.x
  for place = 1, #places do
    local far = math.abs(chart:Find("items/" .. place).position.x - eye)
    if far < least then near, least = place, far end
  end
  return near
end

function TreasureBayPanel:ShowMap()
  self.scene = Stage.OpenMap(self.map, #places, #places)
  for place in pairs(Holes()) do Stage.ShowColors(self.scene, place, place == Player.dug) end
  self.map:OnShow(self.place)
  self.near = self.place
end

function TreasureBayPanel:Choose(place)
  self.place = place
  self.name.text, self.words.text = Say(places[place][1]), Words(place)
  self.note.text = Say(IsFound() and "The captain has another chart for tomorrow" or places[Player.dug][3])
  self.prize.text = IsFound() and Say("Tomorrow again") or Say("{0} coins, if it is right", Player.Write(Prize()))
end

function TreasureBayPanel:OnClickDig()
  if not self.scene then return Util.Notice("That did not arrive") end  -- the chart
  if IsFound() then return Util.Tell("Tomorrow again", "shell") end
  if Holes()[self.place] then return Util.Tell("Touch another cross", "shell") end
  local coins = Prize()
  Holes()[self.place] = true
  self:Choose(self.place)
  if not IsFound() then
    Stage.ShowColors(self.scene, self.place, false)
    Player.Save()
    return Util.Tell(Words(self.place), "shell")
  end
  Player.Receive(coins)
  Util.Tell("Treasure", "coin", coins)
end

return TreasureBayPanel
