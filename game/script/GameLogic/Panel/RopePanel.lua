-- Pie thieves: a line round the thieves becomes a rope, and Brannor pulls it in. Whoever stands in it comes along, be it a
-- constable. Thistles and beehives cut it.
require("GameLogic/Common/Fair")
require("GameLogic/Common/Finger")
require("GameLogic/Common/Outfits")
local RopePanel = {}

local GEDrawRopeTear, GEDrawRopeArrive = 1708, 1709
local Kind = { obstacle = 0, police = 1, thief = 2, cuttable = 3, bomb = 4, hot = 5, ringleader = 6 }
local kGround, kStep, kRopes, kPies = 0.15, 0.35, 3, 3
local kShort = 1.6  -- metres of rope that are left in the end
local kCellar = -0.9  -- metres; her sack is still seen
local kPuller = 1001  -- Brannor (ConfHero)
local kPerThief, kPerRope, kPerPie = 100, 100, 50

function RopePanel:OnRegisterEvent()
  local function On(event, action) self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, event, action) end
  On(GEDrawRopeTear, function(event) self:Touch(event:GetParam(0), event:GetParam(1)) end)
  On(GEDrawRopeArrive, function() self:Tighten() end)
end

function RopePanel:OnShow()
  if Fair.IsLate() then return end
  self.market = nil  -- of an earlier visit
  self.game = Engine.Scene.Find("rope/game"):GetComponent(Game.Logic.DrawRope.DrawRopeControl)
  self.line = Engine.Scene.Find("rope/game/line"):GetComponent(Engine.LineRenderer)
  Outfits.Dress(Engine.Scene.Find("rope/brannor"), kPuller)
  Fair.Sit(self)
end

function RopePanel:Begin(level)
  self.ropes, self.pies_, self.isOver = kRopes, kPies, false
  self:SetOut(level)
end

--- Everybody is where they were.
function RopePanel:SetOut(level)
  self.game:Reset()
  self.line.points, self.isDrawing, self.isPulling = {}, false, false
  if self.market then self.market:Destroy() end
  self.market = Fair.SetOut(Engine.Scene.Find("rope/game/levels"), level)
  if not self.market then return end
  self.place = self.market:GetComponentsBelow(Game.Logic.DrawRope.DrawRopeLevelControl, false)[1]
  self.thieves, self.caughtOnes = 0, {}
  for _, trap in ipairs(self.place.traps) do
    trap.oriPos = trap.transform.position
    if self:IsThief(trap) then self.thieves = self.thieves + 1 end
    if trap.object.name == "patrol" then trap.object:GetComponentsBelow(Engine.Animation)[1]:Play("rusty_squire@run") end
  end
  self:ShowCounters()
end
function RopePanel:IsThief(trap)
  return trap.type == Kind.thief or trap.type == Kind.ringleader
end
function RopePanel:ShowCounters()
  self.caught.text = Say("{0} / {1}", #self.caughtOnes, self.thieves)
  self.pies.text, self.tries.text = tostring(self.pies_), tostring(self.ropes)
end

-- --- Drawing ----------------------------------------------------------------------------------------------------------

function RopePanel:Update()
  if Fair.table ~= self or self.isOver or self.isPulling then return end
  local finger, at = Finger.Now()
  if finger == "began" and not self.game:IsEventUI(at) then
    self.points_, self.isDrawing = {}, true
  end
  if not self.isDrawing then return end
  if finger == "taken" then
    self.isDrawing, self.line.points = false, {}
    return
  end
  local point = self.game:ScreenToWord(at, kGround)
  local last = self.points_[#self.points_]
  if not last or (point - last):Length() > kStep then
    self.points_[#self.points_ + 1] = point
    self.line.points = self.points_
  end
  if finger ~= "began" and finger ~= "held" then self:Throw() end
end

--- The line becomes a rope; both ends are at the post.
function RopePanel:Throw()
  self.isDrawing, self.line.points = false, {}
  if #self.points_ < 6 then return end
  self.ropes, self.isPulling = self.ropes - 1, true
  self:ShowCounters()
  local round = {}
  for i, point in ipairs(self.points_) do round[i] = Engine.Vector2(point.x, point.z) end
  for _, trap in ipairs(self.place.traps) do
    local at = trap.transform.position
    trap:SetInRope(self.game.IsPointInPolygon(Engine.Vector2(at.x, at.z), round))
  end
  local hook = self.place.ropeStartNode
  table.insert(self.points_, 1, hook.position)
  self.points_[#self.points_ + 1] = self.place.ropeEndNode.position
  self.game:DrawRope(self.points_, { hook })
  self.game:SetMinLength(kShort)
  self.game:ChangeLength(true)
end

-- --- Pulling ----------------------------------------------------------------------------------------------------------

function RopePanel:Touch(trap, place)
  if not self.isPulling or not place and (not trap.isInRope or trap.type == Kind.obstacle) then return end
  trap:TriggerEffect(trap.object)
  if place then return self:Fail("Somebody should have seen that coming.") end
  if trap.type == Kind.police then return self:Fail("The constable has questions.") end
  if trap.type == Kind.hot then return self:Fail("The soup was meant for supper.") end
  self.caughtOnes[#self.caughtOnes + 1] = trap
  self:ShowCounters()
  local box = trap.type == Kind.ringleader and self.place.dangerEndBox or self.place.endBox
  self.game:Move(trap.transform, self:Inside(trap, box), 1.6, 3, function() end)
end
--- In the space of the market, as moves go: two by two in front of Brannor. The ringleader has the cellar to herself.
function RopePanel:Inside(trap, box)
  local at = box.transform.localPosition
  if trap.type == Kind.ringleader then return Engine.Vector3(at.x, kCellar, at.z) end
  local others = #self.caughtOnes - 1
  return Engine.Vector3(at.x + 0.9 + 1.05 * (others // 2), 0, at.z + 1.1 * (others % 2 - 0.5))
end

--- They run, and take a pie along. Until they have settled, nobody draws.
function RopePanel:Fail(words)
  self.isPulling, self.isOver = false, true
  self.says, self.pies_ = words, math.max(self.pies_ - 1, 0)
  for i, trap in ipairs(self.place.traps) do
    local way = self.place.runNode[(i - 1) % #self.place.runNode + 1]
    if self:IsThief(trap) then
      Engine.Tweens.KillAll(trap.transform)  -- no longer to Brannor
      trap.transform.forward = way.position - trap.transform.position
      self.game:Move(trap.transform, way.localPosition, 1.2, 2, function() end)
    end
  end
  self.caughtOnes = {}
  self:ShowCounters()
  Fair.After(self, 1.6, function() self:TryAgain() end)
end

function RopePanel:Tighten()
  if not self.isPulling then return end
  self.isPulling = false
  if #self.caughtOnes < self.thieves then return self:Fail("Somebody is missing.") end
  self.isOver = true
  local points = self.thieves * kPerThief + self.ropes * kPerRope + self.pies_ * kPerPie
  local result = Fair.Count { won = true, points = points, says = "And the pies are still warm." }
  Fair.After(self, 1.8, function() Fair.Finish(result) end)
end

function RopePanel:TryAgain()
  if self.ropes == 0 then return Fair.Finish { won = false, points = 0, says = self.says } end
  self.isOver = false
  self:SetOut(Fair.level)
end

function RopePanel:OnClickAgain()
  Fair.Again()
end
function RopePanel:OnClickBack()
  Fair.Open()
end

return RopePanel
