-- Downhill door: push, steer, and arrive at the fair; whoever keeps pushing is faster. The clock runs from the first push on.
require("GameLogic/Common/Fair")
require("GameLogic/Common/Outfits")
local CarPanel = {}

local Car = Game.Logic.CrashCar
local kSlowest = { 30, 40, 45 }  -- seconds that a level may take for more than its first points
local kArrived, kPerSecond = 100, 10
local kTries = 3
local kRiders = { ["door/seat/brannor"] = 1001, ["barrel/seat/sirelle"] = 1002 }  -- ConfHero
local kBehind, kAside = 20, 25  -- metres from the arch, from where nobody finds back to it
local kUphill = 10  -- metres behind the start
local kFourWheels = 1  -- a type of vehicles
local kRolls, kStands = 0.6, 0.2  -- metres a second
local kStuck = 4  -- seconds in one place; the host would take a try for 5
local kHalts = 1.5  -- how fast a cart loses its speed behind the arch, besides braking: this share of it a second
local kStroll, kCalms = 5, 1  -- metres a second without a push; the share of its speed that a faster cart loses each second

function CarPanel:OnShow()
  if Fair.IsLate() then return end
  self.hill, self.held = nil, {}  -- of an earlier visit
  self.game = Car.CrashCarController.instance
  self.game.carCamera.enabled = true
  local templates = self.game.transform:Find("templates")
  for rider, id in pairs(kRiders) do Outfits.Dress(templates:Find(rider).object, id) end
  if not self.hears then
    local function Hold(button, set, value)
      button.onPress:Add(function(isHeld)
        self.held[set] = isHeld and value or 0
        if Fair.table == self and not self.isOver then self.game[set](self.game, self.held[set]) end
      end)
    end
    Hold(self.Left, "SetLeft", -1)
    Hold(self.Right, "SetRight", 1)
    Hold(self.Push, "SetAccele", 1)
    Hold(self.Brake, "SetBrake", 1)
    self.hears = true
  end
  Fair.Sit(self)
end

function CarPanel:Begin(level)
  self.game:Clear()
  if self.hill then self.hill:DestroyNow() end
  self.place = nil  -- where a level cannot be read, there is no cart
  self.hill = Fair.SetOut(Engine.Scene.Find("car/game/levels"), level, self.game.levelRoot)
  if not self.hill then return end
  self.place = self.hill:GetComponentsBelow(Car.CrashCarLevelControl)[1]
  self.place.winTrigger._OnTriggerEnter = function(other)
    if other.object == self.game.curCar then self:Arrive() end  -- the last cart may still stand there
  end
  self.seconds, self.tries_, self.isOver = 0, kTries, false
  self:SetOff()
end

--- On the top of the hill. Whoever still holds a button need not press it anew. `hint` says what to do better.
function CarPanel:SetOff(hint)
  Util.Part(self.tip, "words", Engine.UI.Label).text = Say(hint or "One push is enough. Arrow keys steer as well.")
  self.tries.text = tostring(self.tries_)
  self.game:Clear()
  self.game:SetMode(self.place.type)
  self.game:SetLoseValue(self.place.loseY)
  self.game:SpawnCar(self.place.carIndex, self.place.initPos, self.place.initAngel)
  self.game:StopSound()
  self.rolls, self.stood = false, 0
  self.game:SetCamera(self.place.cameraInitPos, self.place.cameraInitAngle)
  self.game:SetInputEnabled(true)
  for set, value in pairs(self.held) do self.game[set](self.game, value) end
end

--- Wheels are heard while they turn.
function CarPanel:Rattle()
  local rolls = self.game.isStarted and self.game:GetSpeed() > (self.rolls and kStands or kRolls)
  if rolls == self.rolls or rolls and self.isOver then return end
  self.rolls = rolls
  if not rolls then return self.game:StopSound() end
  local name = self.place.type == kFourWheels and self.game.carIdleSoundName or self.game.motorIdleSoundName
  Game.Common.Sound.SoundManager.GetInstance():PlaySound(name)
end

function CarPanel:Update()
  if Fair.table ~= self or not self.place then return end
  self:Rattle()
  if self.game.isStarted and not self.isOver then self.seconds = self.seconds + Engine.Time.delta end
  local whole = math.floor(self.seconds)
  self.time.text = string.format("%d:%02d", whole // 60, whole % 60)
  local speed = self.game.isStarted and self.game:GetSpeed() or 0  -- before, it only settles on its wheels
  self.speed.text = tostring(math.floor(speed * 3.6))              -- kilometres an hour
  if self.isOver then return self:Slow(math.exp(-kHalts * Engine.Time.delta)) end
  local hint = self:Missed()
  if hint or self.game.isLose then return self:Lose(hint) end
  self.tip:SetActive(not self.game.isStarted)
  self:Stroll(speed)
  self:Wait(speed)
end
--- After the first push nobody has to hold anything: whoever has one hand steers with it.
function CarPanel:Stroll(speed)
  local isCalm = self.game.isStarted and self.held.SetAccele ~= 1 and Engine.Input.Axis("Vertical") <= 0
  self.game:SetAccele((self.held.SetAccele == 1 or isCalm and speed < kStroll) and 1 or 0)
  if isCalm and speed > kStroll then self:Slow(math.exp(-kCalms * Engine.Time.delta)) end
end
--- A cart that stands somewhere has not lost a try: it goes back to the top.
function CarPanel:Wait(speed)
  self.stood = self.game.isStarted and speed < kRolls and self.stood + Engine.Time.delta or 0
  if self.stood > kStuck then self:SetOff("You stood still. One push, then steer.") end
end
--- What to do better when it has left the road behind, and would roll on to the end of the world; else nothing.
function CarPanel:Missed()
  local car = self.game.curCar
  if not car then return end
  local at = car.transform.position
  local way = at - self.place.winTrigger.transform.position
  if way.z > kBehind then return "That was past the finish. The arrows steer." end
  local isAway = math.abs(way.x) > kAside or at.z < self.place.initPos.z - kUphill
  return isAway and "The road is elsewhere. The arrows steer."
end

function CarPanel:Lose(hint)
  self.tries_ = self.tries_ - 1
  if self.tries_ > 0 then return self:SetOff(hint or "It fell over. Steer more gently.") end
  self.tries.text = "0"
  self:Stop()
  self:Finish { won = false, points = 0, says = hint or "The door needs a new hinge." }
end

--- The brake is on from now on, and no button or key lets it go.
function CarPanel:Stop()
  self.isOver = true
  self.game:SetBrake(1)
  self.game:SetAccele(0)
end
--- The brake alone would not do: the land ends behind the fair. Leaves the cart that share of its speed.
function CarPanel:Slow(share)
  local body = self.game.curCar:GetComponent(Engine.Body)
  body.velocity = body.velocity * share
  return body
end
--- Nothing moves behind the result.
function CarPanel:Finish(result)
  self:Slow(0).kinematic = true
  self.game:StopSound()
  Fair.Finish(result)
end

function CarPanel:Arrive()
  if self.isOver then return end
  self:Stop()
  self.place:PlayWinEffect()
  local spare = math.max(kSlowest[Fair.level] - self.seconds, 0)
  local points = kArrived + math.floor(spare * kPerSecond)
  local result = Fair.Count { won = true, points = points, says = "The pies are this way!" }
  Fair.After(self, 1.6, function() self:Finish(result) end)
end

function CarPanel:OnClickAgain()
  Fair.Again()
end
function CarPanel:OnClickBack()
  Fair.Open()
end

return CarPanel
