-- Who shall see the great lamp? The land in front of the wheel.
require("GameLogic/Common/Stage")
require("GameLogic/Common/Lamp")
local assets, panels = Game.Common.Load.AssetManager.GetInstance(), Game.Common.GameUIManager.GetInstance()
local HeroSummonRacePanel = {}

local GEUpdateMoney, GEUpdateHeroSummonRace, GEUpdateHeroSummonRaceType = 5, 1282, 1283
local lands = {
  { "The road", "Landlords, healers, wanderers" }, { "The forest", "Archers and lamplighters" },
  { "The wild", "They bite. Some of them nicely" }, { "The stones", "Nobody lives here" },
}
--- What the tenth time brings (Lamp.Promise), when it is the next one and before.
local promises = {
  hero = { "The next one is somebody new", "{0} more, and it is somebody new" },
  clothes = { "The next one has new clothes", "{0} more, and one has new clothes" },
  gift = { "The next one has a large bag", "{0} more, and one has a large bag" },
  tomorrow = { "Somebody new comes tomorrow", "Somebody new comes tomorrow" },
}
local kLocked = 4
local light, dark = { r = 1, g = 1, b = 1, a = 1 }, { r = 0.24, g = 0.2, b = 0.28, a = 1 }  -- who is here, and who is still to come
local kMiddle = 100  -- units to each side, where a tap means the land in front

--- It begins where somebody lives who has yet to come.
function HeroSummonRacePanel:OnStart()
  local awaited = ConfHero[Lamp.Rare()[1]]
  self.land, self.touches = awaited and awaited.race or 1, Engine.UI.EventListener.Get(self.wheel.object)
  self.touches.onClick:Add(function()
    local aside = (Engine.Input.mousePosition.x - Engine.Screen.width / 2) * Engine.UI.Root.pixelScale
    if math.abs(aside) <= kMiddle then return end
    Util.Click()
    self:Turn(aside < 0)
  end)
  local heads = self.heads.transform
  for i = 0, heads.childCount - 1 do
    Engine.UI.EventListener.Get(heads:GetChild(i):Find("card").object).onClick:Add(function()
      if not Player.Find(Lamp.Neighbours(self.land)[i + 1]) then Lamp.Explain() end
    end)
  end
end

function HeroSummonRacePanel:OnRegisterEvent()
  local always = Game.Common.EUIEventType.Event_Show
  self.panel:RegisterEvent(always, GEUpdateHeroSummonRaceType, function(event)
    self.isTold = true
    self:ShowLand(event:GetParam(0))
  end)
  self.panel:RegisterEvent(always, GEUpdateHeroSummonRace, function() self:ShowLand(self.land) end)
  self.panel:RegisterEvent(always, GEUpdateMoney, function() self:ShowOil() end)  -- the road may bring some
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
  self:LetIn()  -- who came when nobody was here
end
--- After the last guest the lamp rests a moment, and looks so: "Ten times" lies where they were welcomed.
function HeroSummonRacePanel:OnRollBack()
  self.rest = Util.Later(1.5, function()
    self.rest = nil
    self:ShowWays()
  end)
end
function HeroSummonRacePanel:OnClose()
  Util.Forget(self.rest)
  self.rest = nil
  self:StopLight()
  Stage.Leave()
end

function HeroSummonRacePanel:ShowLand(land)
  if not lands[land] then return end
  self.land = land
  self.title.text, self.words.text = Say(lands[land][1]), Say(lands[land][2])
  self.race.spriteName = "race_" .. land
  self:ShowWays()
  local neighbours, heads = Lamp.Neighbours(land), self.heads.transform
  for i = 0, heads.childCount - 1 do
    local head, id = heads:GetChild(i).object, neighbours[i + 1]
    head:SetActive(id ~= nil)
    if id then
      local portrait = head.transform:Find("portrait").object:GetComponent(Engine.UI.Sprite)
      portrait.spriteName, portrait.color = Player.Picture { id = id }, Player.Find(id) and light or dark
    end
  end
end

--- The ember one is what the oil is enough for. Nobody sees the lamp from the locked land.
function HeroSummonRacePanel:ShowWays()
  local isOff = self.land == kLocked or self.rest ~= nil
  self.few:SetActive(not isOff and Player.oil < 10)
  self.many:SetActive(not isOff and Player.oil >= 10)
  self.none:SetActive(isOff)
end

function HeroSummonRacePanel:ShowOil()
  self.oil.text = tostring(Player.oil)
  self:ShowWays()
  local today, deeds = Lamp.Waiting()
  local words = today == 1 and "One more drop today" or today > 1 and "{0} more drops today" or "More drops tomorrow"
  self.today.text, self.deeds.text = Say(words, today), today > 0 and deeds or Say("Odo the pedlar has some, for gems")
  local left, promise = Lamp.Promise()
  self.promise.text = Say(promises[promise][left == 1 and 1 or 2], left)
  local lamps = self.lamps.transform
  for i = 0, 9 do
    lamps:GetChild(i).object:GetComponent(Engine.UI.Sprite).spriteName = i < 10 - left and "lamp_on" or "lamp_off"
  end
end

function HeroSummonRacePanel:Light(times)
  if self.lit or self.rest or Util.IsDoubled("lamp") then return end
  if self.land == kLocked then return Util.Tell("Nobody lives here, so nobody has the key", "lamp_off") end
  Lamp.Light(self.land, times, function(guests) self:Await(guests) end)
end
function HeroSummonRacePanel:Await(guests)
  for _, guest in ipairs(guests) do  -- the houses that they step out of arrive while the lamp shines
    assets:LoadAsync("Prefab/AvatarScene/sce_summon_bg_race_" .. ConfHero[guest.id].race, nil)
  end
  self:ShowOil()
  self.wheel:PlaySummonCamera()
  self.touches.enabled = false  -- the guests come from the land in front
  self.guests = guests
  self.lit = Util.Later(1.6, function()  -- it shines until the guests cover it, or a little longer when they do not
    self.lit = Util.Later(1, function() self:StopLight() end)
    self:LetIn()
  end)
end
function HeroSummonRacePanel:LetIn()
  local guests = self.guests
  self.guests = nil
  if guests then panels:ShowPanel("hero_summon_panel", true, "", "", guests, self.land) end
end
--- Whoever turns back while it shines sees them at once.
function HeroSummonRacePanel:OnCloseClick()
  if self.guests then panels:ShowPanel("hero_summon_race_panel", true) end
end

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
function HeroSummonRacePanel:OnClickOil()
  Lamp.Buy(1, function() self:ShowOil() end)
end

return HeroSummonRacePanel
