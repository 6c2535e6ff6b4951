-- Pie express: beams from point to point, until a train can roll over them. ConfBridgeLevel says what there is to spend.
require("GameLogic/Common/Fair")
require("GameLogic/Common/Finger")
require("GameConfig/Data/ConfBridgeLevel")
local BridgePanel = {}

local GEBuildUpdateMoney, GEBuildTrainStop, GEBuildNotEnoughCoins = 1712, 1714, 1715
local GEOnGameViewChanged = 1500
local kinds = { "Plank", "Strut", "Iron", "Rope" }
local kTrains, kHints = 3, 1
local kPerTrain, kPerCoin, kPerHint = 60, 8, 40
local kLongest = 30  -- seconds that a train may take
local kTwice = 0.4   -- seconds in which a second click on the same button belongs to the first
local kPlanks, kOthers, kTrain, kGround = 12, 31, 8, 0  -- layers
--- Beams pass through each other and the banks, and a train through all but planks.
for _, pair in ipairs { {kPlanks, kPlanks}, {kPlanks, kOthers}, {kOthers, kOthers}, {kPlanks, kGround}, {kOthers, kGround},
  {kOthers, kTrain} } do
  Engine.Physics.IgnoreLayerCollision(pair[1], pair[2])
end

function BridgePanel:OnRegisterEvent()
  local function On(event, action) self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, event, action) end
  On(GEBuildUpdateMoney, function() self:ShowCounters() end)
  On(GEBuildNotEnoughCoins, function() self:Say("That costs more than we have.") end)
  On(GEBuildTrainStop, function(event)
    self:Stop(event:GetParam(0) == 1 and "Too steep for pies." or "Why does it stop?")
  end)
  On(GEOnGameViewChanged, function()  -- the camera has just been fitted to the window
    if Fair.table == self then self.view = self.game.CameraSize end
  end)
end

function BridgePanel:OnShow()
  if Fair.IsLate() then return end
  self.brook = nil  -- of an earlier visit
  self.game = Game.Logic.BuildBridge.BuildBridgeController.instance
  self.view = self.game.CameraSize
  Fair.Sit(self)
end

function BridgePanel:Begin(level)
  self.game:Clear()
  if self.brook then self.brook:DestroyNow() end
  self.brook = Fair.SetOut(Engine.Scene.Find("bridge/game/levels"), level, self.game.levelRoot)
  if not self.brook then return end
  self.place = self.brook:GetComponentsBelow(Game.Logic.BuildBridge.LevelController)[1]
  self.place.winTrigger._OnTriggerEnter = function() self:Arrive() end
  self.place.loseTrigger._OnTriggerEnter = function(other) self:Sink(other) end
  self.row, self.trains_, self.hints_, self.isOver, self.isRolling = ConfBridgeLevel[level], kTrains, kHints, false, false
  self.game:SetTotalMoney(self.row.coins)
  self.game:GetInitPoint()
  self.game.isCanDraw = true
  self.game:ShowGrid(true)
  self.game:ResetCamera()
  self.game.CameraSize = self.view
  self.time = kTwice
  self:Choose(1)
  self:Say("They are getting cold.")
  self:ShowCounters()
end

function BridgePanel:ShowCounters()
  self.coins.text, self.trains.text = tostring(self.game.currentMoney), tostring(self.trains_)
  self.hints.text = tostring(self.hints_)
  self.run.text = Say(self.isRolling and "Stop" or "Let it roll")
end
function BridgePanel:Say(words)
  self.words.text = Say(words)
  self.bubble:Show(self.place.npc.transform)
end
function BridgePanel:Choose(kind)
  for i, name in ipairs(kinds) do self[name].spriteName = i == kind and "card_on" or "button_calm" end
  self.game:SetBridgeType(kind - 1)
end

-- --- The train ----------------------------------------------------------------------------------------------------------

function BridgePanel:OnClickRun()
  if self.isOver or self.time < kTwice then return end
  if self.isRolling then return self:Stop("Then build something better.") end
  self.isRolling, self.game.isRuning, self.time, self.broken = true, true, 0, nil
  self.trains_ = self.trains_ - 1
  self.game:ShowGrid(false)
  self.game:TestRoad()
  Fair.Burst("puff", self.place.train.transform.position + Engine.Vector3(0.6, 1.9, 0))
  self:Say("They are getting cold.")
  self:ShowCounters()
end
function BridgePanel:Update()
  if Fair.table ~= self then return end
  self.time = self.time + Engine.Time.delta
  if self.isRolling then self:Watch() end
  if self.isRolling and self.time > kLongest then self:Stop("The pies are cold now.") end
  if self.game.currentMoney > 0 or not self:MayBuild() then return end
  -- The game takes no touch now.
  if Finger.Now() == "began" and not Engine.Input.pointerOverUi then self:Say("That costs more than we have.") end
end

--- What breaks first is seen, and named once the pies have sunk.
function BridgePanel:Watch()
  if self.broken then return end
  for _, beam in ipairs(self.game.bridgeParent:GetComponentsBelow(Game.Logic.BuildBridge.Bridge)) do
    if beam.isBreak then
      self.broken = Say("First to break: {0}", Say(kinds[beam.type + 1]))
      return Fair.Burst("puff", beam.beam.transform.position)
    end
  end
end
function BridgePanel:Sink(other)
  local isTrain = other.object:GetComponentInParents(Game.Logic.BuildBridge.TrainController)
  if isTrain then self:Stop(self.broken or "Pies do not swim.") end
end
--- Everything is as it was before the train.
function BridgePanel:Stop(words)
  if not self.isRolling or self.isOver then return end
  self.isRolling, self.time = false, 0
  Fair.After(self, 0.1, function()  -- not in the middle of a step
    if self.isOver then return end
    self.game:ResetToSetup()
    self.game:ShowGrid(true)
    self:Say(words)
    self:ShowCounters()
    if self.trains_ > 0 then return end
    self.isOver, self.game.isCanDraw = true, false
    Fair.Finish { won = false, points = 0, says = words }
  end)
end

function BridgePanel:Arrive()
  if not self.isRolling or self.isOver then return end
  self.isRolling, self.isOver = false, true
  local points = 100 + self.trains_ * kPerTrain + self.game.currentMoney * kPerCoin + self.hints_ * kPerHint
  local result = Fair.Count { won = true, points = points, says = "Still warm!" }
  Fair.Burst("confetti", self.place.stopPos.position + Engine.Vector3(0, 2, -1))
  Fair.After(self, 1.2, function() Fair.Finish(result) end)
end

-- --- Buttons --------------------------------------------------------------------------------------------------------------

function BridgePanel:MayBuild()
  return not self.isRolling and not self.isOver
end
for i, name in ipairs(kinds) do
  BridgePanel["OnClick" .. name] = function(self) self:Choose(i) end
end
function BridgePanel:OnClickUndo()
  if self:MayBuild() then self.game:Revoke() end
end

--- Somebody has worked at night, and built half as many beams as the bridge needs.
function BridgePanel:OnClickHint()
  if not self:MayBuild() or self.hints_ == 0 or self:Build(#self.row.bridge // 2) == 0 then return end
  self.hints_ = self.hints_ - 1
  self:ShowCounters()
end
--- Adds the next beams of the bridge that holds, at most `count` of those that are not there yet. Returns how many.
function BridgePanel:Build(count)
  local beams, built = self.game.bridgeParent.transform, 0
  for _, row in ipairs(self.row.bridge) do
    if built == count then break end
    local kind, x1, y1, x2, y2 = row:match "(%a+) (%S+) (%S+) (%S+) (%S+)"
    for number, name in ipairs(kinds) do
      if name:lower() == kind then
        self.game:InitBridge(number - 1, Engine.Vector2Int(tonumber(x1), tonumber(y1)),
          Engine.Vector2Int(tonumber(x2), tonumber(y2)))
        local beam = beams:GetChild(beams.childCount - 1).object:GetComponent(Game.Logic.BuildBridge.Bridge)
        if self.game:IsHaveSameBridge(beam) then
          beam:Remove()
        else
          self.game:AddBridgeData(beam)
          built = built + 1
        end
      end
    end
  end
  return built
end
function BridgePanel:OnClickAgain()
  Fair.Again()
end
function BridgePanel:OnClickBack()
  Fair.Open()
end

return BridgePanel
