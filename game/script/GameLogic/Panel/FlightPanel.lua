-- Kite weather: the player draws a way through the sky, and Tallow flies it. What a touch means stands in the things themselves.
require("GameLogic/Common/Fair")
require("GameLogic/Common/Finger")
require("GameLogic/Common/Outfits")
local FlightPanel = {}

local Meaning = { won = 1, lost = 2, picked = 5, fight = 6 }
local kStep, kSpeed = 0.3, 3.2
local kString = { 30, 32, 34 }  -- metres, for each level
local kFlights = 3
local kTall = 3.9  -- metres from the middle of the kite to Tallow's feet
local kPerLantern, kPerMetre, kPerFlight = 150, 10, 100
local kTallow = 1005  -- ConfHero
local kShock = 0.7  -- seconds that the kite stays where it has hit something
--- What it may hit, by the names of objects.
local hits = {
  sails = "The kite has hit the mill.", geese = "The kite has hit a goose.", balloon = "The kite has hit a balloon.",
  pumpkin = "The kite has hit a pumpkin.", rival = "The kite has hit Strawjack's.",
}

function FlightPanel:OnShow()
  if Fair.IsLate() then return end
  self.sky = nil  -- of an earlier visit
  self.game = Engine.Scene.Find("flight/game"):GetComponent(Game.Logic.DrawFly.DrawFlyController)
  self.flyer = Engine.Scene.Find("flight/game/flyer")
  self.line = Engine.Scene.Find("flight/game/line"):GetComponent(Engine.LineRenderer)
  self.trace = Engine.Scene.Find("flight/game/trace"):GetComponent(Engine.LineRenderer)
  self.eye = Engine.Scene.Find("flight/eye"):GetComponent(Engine.Camera)
  self.flyer:GetComponent(Game.Common.SPhysics.Base3DCollider)._OnTriggerEnter = function(other) self:Meet(other) end
  Outfits.Dress(Engine.Scene.Find("flight/game/flyer/below/tallow"), kTallow)
  Fair.Sit(self)
end

function FlightPanel:Begin(level)
  self.flights, self.isOver, self.trace.points = kFlights, false, {}
  self.tip.text = Say("Only the kite has to keep clear. Tallow is used to it.")
  self:SetOut(level)
end

function FlightPanel:SetOut(level)
  if self.sky then self.sky:Destroy() end
  self.game:ClearTrigger()
  self.game:ClearEffects()
  self.sky = Fair.SetOut(Engine.Scene.Find("flight/game/levels"), level)
  if not self.sky then return end
  self.lit, self.way, self.isFlying, self.isDrawing, self.pressed = 0, {}, false, false, nil
  self.left = kString[level]
  Engine.Tweens.KillAll(self.flyer.transform)
  self.flyer.transform.localPosition = self.game:GetInitPos()
  self.line.points = {}
  self.all = 0
  for _, thing in ipairs(self.sky:GetComponentsBelow(Game.Logic.DrawFly.DrawFlyTrapObject, false)) do
    if thing.triggerEffect[1] == Meaning.picked then self.all = self.all + 1 end
  end
  self:ShowCounters()
end
function FlightPanel:ShowCounters()
  self.lanterns.text = Say("{0} / {1}", self.lit, self.all)
  self.string.text, self.tries.text = Say("{0} m", math.floor(self.left)), tostring(self.flights)
end

--- Where the finger is in the sky, which lies at z = 0.
function FlightPanel:InSky(at)
  local ray = self.eye:ScreenToRay(Engine.Vector2(at.x, at.y))
  return ray.origin + ray.direction * (-ray.origin.z / ray.direction.z)
end

function FlightPanel:Update()
  if Fair.table ~= self or self.isOver or self.isFlying then return end
  local finger, at = Finger.Now()
  if finger == "began" then self.pressed = not self.game.IsEventUI(at) and self:InSky(at) or nil end
  if finger and finger ~= "taken" then self:Draw(self:InSky(at)) end
  if finger ~= "began" and finger ~= "held" then self.isDrawing, self.pressed = false, nil end
end
--- From where Tallow stands, as far as the string reaches. A finger that only taps draws nothing.
function FlightPanel:Draw(point)
  if not self.isDrawing then
    if not self.pressed or (point - self.pressed):Length() < kStep then return end
    self.way, self.isDrawing, self.left = { self.game:GetInitPos() }, true, kString[Fair.level]
  end
  local step = (point - self.way[#self.way]):Length()
  self.isShort = step > self.left
  if step < kStep or step > self.left then return end
  self.way[#self.way + 1], self.left = point, self.left - step
  self.line.points = self.way
  self:ShowCounters()
end

function FlightPanel:OnClickFly()
  if self.isFlying or self.isOver then return end
  if #self.way < 3 then return Util.Notice("Draw the way, and Tallow flies it.") end
  self.isFlying, self.flights = true, self.flights - 1
  self:ShowCounters()
  local way = table.move(self.way, 2, #self.way, 1, {})
  self.game:SetTrigger()
  self.game:Run(self.flyer.transform, way, kSpeed, function()
    self:Land(self.isShort and "The string was too short for that." or nil)
  end)
end

function FlightPanel:Meet(other)
  if not self.isFlying then return end
  local thing = other.object:GetComponentInParents(Game.Logic.DrawFly.DrawFlyTrapObject)
  if not thing then return end
  for _, meaning in ipairs(thing.triggerEffect) do
    if meaning == Meaning.picked then
      self.lit = self.lit + 1
      thing.object:SetActive(false)
      self:ShowCounters()
    elseif meaning == Meaning.won then
      return self:Arrive()
    elseif meaning == Meaning.lost or meaning == Meaning.fight then
      self:ShowHit(thing)
      return self:Land(meaning == Meaning.fight and "Strawjack had the last word." or "That was not air.", kShock)
    end
  end
end
--- Where the kite has met what, and in words until he arrives or hits something else.
function FlightPanel:ShowHit(thing)
  local kite = self.flyer.transform.position
  local way = thing.transform.position - kite
  Fair.Burst("hit_lod1", kite + way * (0.8 / math.max(way:Length(), 0.8)) + Engine.Vector3(0, 0, -1), 2)
  local words = hits[thing.object.name:match("^%a+")]
  if words then self.tip.text = Say(words) end
end

function FlightPanel:Arrive()
  self.isFlying, self.isOver = false, true
  local points = self.lit * kPerLantern + math.floor(self.left) * kPerMetre + self.flights * kPerFlight
  local result = Fair.Count { won = true, points = points, says = "He has signed nothing, and he flew." }
  Fair.After(self, 0.8, function() Fair.Finish(result) end)
end

--- Down, after a `shock` of so many seconds, and from the hill again. Until then nobody draws, or sends him off once more.
function FlightPanel:Land(words, shock)
  if not self.isFlying then return end
  self.isFlying, self.isOver = false, true
  Engine.Tweens.KillAll(self.flyer.transform)
  local function Sink()
    local at = self.flyer.transform.localPosition
    self.game:Move(self.flyer.transform, Engine.Vector3(at.x, kTall, at.z), 0.9, 2, function() end)
  end
  if shock then Fair.After(self, shock, Sink) else Sink() end
  Fair.After(self, (shock or 0) + 1.3, function()
    if self.flights == 0 then return Fair.Finish { won = false, points = 0, says = words } end
    self.isOver, self.trace.points = false, self.way  -- to do it better
    self:SetOut(Fair.level)
  end)
end

function FlightPanel:OnClickAgain()
  Fair.Again()
end
function FlightPanel:OnClickBack()
  Fair.Open()
end

return FlightPanel
