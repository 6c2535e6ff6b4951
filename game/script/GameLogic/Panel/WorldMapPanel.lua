-- Where one could go, and what waits there. What nobody has reached has no colours yet.
require("GameLogic/Common/Stage")
require("GameLogic/Common/Bosses")
require("GameLogic/Common/IdleBattle")
require("GameLogic/Common/Town")
local WorldMapPanel = {}

local places, kMiles = Bosses.places, Bosses.kMiles

local function Reached()
  return math.min((Player.mile - 1) // kMiles + 1, #places)
end
--- In the first mile of a place, the way there has yet to be drawn, once.
local function IsNew()
  return Player.mile > 1 and Player.mile == (Reached() - 1) * kMiles + 1 and Player.maps.walked ~= Reached()
end

function WorldMapPanel:OnShow()
  Stage.Enter()
  self:Choose(Reached())
  Stage.WhenThere(self.map, function() self:ShowMap() end)
end
function WorldMapPanel:OnClose()
  self.isWalking = false  -- whoever turns back stays where they were
  Stage.Leave()
end

function WorldMapPanel:ShowMap()
  self.scene = Stage.OpenMap(self.map, #places, Reached())
  if IsNew() then Stage.ShowWay(self.scene, Reached() - 1, false) end
  self.map:OnShow(Reached(), Player.site, ConfSite[Player.site].next_id or 0)
end

function WorldMapPanel:Choose(place)
  self.place = place
  self.name.text = Say(places[place])
  local first, words = (place - 1) * kMiles + 1, "Mile {0} to {1}"
  if place == #places then  -- the road goes on
    first, words = math.max(first, Player.mile - (Player.mile - 1) % kMiles), "Mile {0} and more"
  end
  self.words.text = Say(words, first, first + kMiles - 1)
  local mile = math.max(first, place == Reached() and Player.mile or 1)
  self.level.text = Say("{0}, level {1}", Say(ConfHero[Bosses.Of(mile).hero].name), Bosses.Level(mile))
  self.coins.text = Say("{0} a monster", Player.Worth(IdleBattle.coins))
  local prize = Bosses.Prize(first + kMiles - 1)
  self.prize.spriteName, self.prizeName.text = Bosses.Picture(prize), Say(prize.name)
  local lamps = self.lamps.transform
  local lit = Player.mile - first  -- one for each mile that lies behind the player
  for i = 0, kMiles - 1 do
    lamps:GetChild(i).object:GetComponent(Engine.UI.Sprite).spriteName = i < lit and "lamp_on" or "lamp_off"
  end
end

function WorldMapPanel:OnClickHome()
  self.map:OnShow(1, Player.site, 0)
  self:Choose(1)
end

--- Only bosses who fall lead on to the next place. The way to a new one is drawn, and then everybody walks it.
function WorldMapPanel:OnClickGo()
  local reached = Reached()
  if self.isWalking then return end
  if self.place > reached then return Util.Tell("Nobody knows the way yet", "lamp_off") end
  if self.place < reached then return Util.Tell("Those lamps are lit", "lamp_on") end
  if not IsNew() or not self.scene then return Town.SetOut() end
  self.isWalking = true
  Stage.ShowWay(self.scene, reached - 1, true)
  self.scene:MoveToNextMap(reached - 1, function()
    if not self.isWalking then return end
    self.isWalking, Player.maps.walked = false, reached
    Town.SetOut()
  end)
end

return WorldMapPanel
