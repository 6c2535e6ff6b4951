-- Who shall see the great lamp? The land in front of the wheel.
require("GameLogic/Common/Stage")
require("GameLogic/Common/Lamp")
local assets, panels = Game.Common.Load.AssetManager.GetInstance(), Game.Common.GameUIManager.GetInstance()
local HeroSummonRacePanel = {}

local GEUpdateHeroSummonRace, GEUpdateHeroSummonRaceType = 1282, 1283
local lands = {
  { "The road", "Landlords, healers, wanderers" }, { "The forest", "Archers and lamplighters" },
  { "The wild", "They bite. Some of them nicely" }, { "The stones", "Nobody has the key" },
}
local kLocked = 4
local kMiddle = 100  -- units to each side, where a tap means the land in front

function HeroSummonRacePanel:OnStart()
  self.land, self.touches = 1, Engine.UI.EventListener.Get(self.wheel.object)
  self.touches.onClick:Add(function()
    local aside = (Engine.Input.mousePosition.x - Engine.Screen.width / 2) * Engine.UI.Root.pixelScale
    if math.abs(aside) <= kMiddle then return end
    Util.Click()
    self:Turn(aside < 0)
  end)
end

function HeroSummonRacePanel:OnRegisterEvent()
  local always = Game.Common.EUIEventType.Event_Show
  self.panel:RegisterEvent(always, GEUpdateHeroSummonRaceType, function(event)
    self.isTold = true
    self:ShowLand(event:GetParam(0))
  end)
  self.panel:RegisterEvent(always, GEUpdateHeroSummonRace, function() self:ShowLand(self.land) end)
end

function HeroSummonRacePanel:OnShow()
  Stage.Enter()
  self:ShowLand(self.land)
  self:ShowOil()
  Stage.WhenThere(self.wheel, function()
    self.wheel:SetLockEnable(true)  -- the stones
    self.wheel:SetRace(self.land)
    self.wheel:HideAvatar()
  end)
end
function HeroSummonRacePanel:OnClose()
  self:StopLight()
  Stage.Leave()
end

function HeroSummonRacePanel:ShowLand(land)
  if not lands[land] then return end
  self.land = land
  self.title.text, self.words.text = Say(lands[land][1]), Say(lands[land][2])
  self.race.spriteName = "race_" .. land
end

function HeroSummonRacePanel:ShowOil()
  self.oil.text, self.one.text, self.ten.text = tostring(Player.oil), "1", "10"
  local today = Lamp.Waiting()
  self.today.text = today > 0 and Say("{0} more today", today) or Say("Tomorrow again")
  local left, isDressed = Lamp.Promise()
  local soon, later = "The next one is somebody rare", "{0} more, and it is somebody rare"
  if isDressed then soon, later = "The next one has new clothes", "{0} more, and one has new clothes" end
  self.promise.text = Say(left == 1 and soon or later, left)
  local lamps = self.lamps.transform
  for i = 0, 9 do
    lamps:GetChild(i).object:GetComponent(Engine.UI.Sprite).spriteName = i < 10 - left and "lamp_on" or "lamp_off"
  end
end

function HeroSummonRacePanel:Light(times)
  if self.lit or Util.IsDoubled("lamp") then return end
  if self.land == kLocked then return Util.Tell(lands[kLocked][2], "lamp_off") end
  local guests = Lamp.Light(self.land, times)
  if not guests then return end
  for _, guest in ipairs(guests) do  -- the houses that they step out of arrive while the lamp shines
    assets:LoadAsync("Prefab/AvatarScene/sce_summon_bg_race_" .. ConfHero[guest.id].race, nil)
  end
  self:ShowOil()
  self.wheel:PlaySummonCamera()
  self.touches.enabled = false  -- the guests come from the land in front
  self.lit = Util.Later(1.6, function()  -- it shines until the guests cover it, or a little longer when they do not
    self.lit = Util.Later(1, function() self:StopLight() end)
    panels:ShowPanel("hero_summon_panel", true, "", "", guests, self.land)
  end)
end
--- Whoever leaves before that finds the guests among the heroes.
function HeroSummonRacePanel:StopLight()
  Util.Forget(self.lit)
  self.lit, self.touches.enabled = nil, true
  self.wheel:StopSummonCamera()
end

--- Brings what lies on that side. The wheel tells what it is, unless that is locked.
function HeroSummonRacePanel:Turn(isLeft)
  if self.lit then return end
  self.isTold = false
  self.wheel:GetRaceType()  -- it remembers the land in front, and leads back there from the locked one
  self.wheel:OnClickLeft(not isLeft)  -- the front goes to the other side
  if not self.isTold then self:ShowLand(kLocked) end
end
function HeroSummonRacePanel:OnClickLeft() self:Turn(true) end
function HeroSummonRacePanel:OnClickRight() self:Turn(false) end
function HeroSummonRacePanel:OnClickOne() self:Light(1) end
function HeroSummonRacePanel:OnClickTen() self:Light(10) end

return HeroSummonRacePanel
