-- Loose screws: a touch takes a screw, the next one puts it into another hole. Plates swing about the screws that they still
-- have, and fall into the crate without any. A key that has fallen there opens the lock.
require("GameLogic/Common/Fair")
require("GameLogic/Common/Finger")
local RepairPanel = {}

local Repair = Game.Logic.Screwdriver
local kTurns = { 9, 9, 16, 11, 11, 13 }  -- for each level
local kHints = 2
local kPerPlate, kPerTurn = 20, 25
local kUnmoved = 0.05  -- units; a plate that has not moved can be screwed on again
local kReminder = 10   -- more seconds until somebody who cannot go on hears of it again

function RepairPanel:OnShow()
  if Fair.IsLate() then return end
  self.job = nil  -- of an earlier visit
  self.bench = Repair.ScrewdriverController.instance
  local tool = Engine.Scene.Find("repair/game/screwdriver")
  self.tool, self.looks = tool.transform, tool:GetComponent(Repair.RepairScrewdriver)
  self.rest = self.rest or self.tool.localPosition
  Fair.Sit(self)
end

function RepairPanel:Begin(level)
  if self.job then
    self.job:SetActive(false)  -- or its plates would still lie over the new holes
    self.job:Destroy()
  end
  self.job = Fair.SetOut(self.bench.levelRoot, level)
  if not self.job then return end
  self.holes = self.job:GetComponentsBelow(Repair.RepairHole)
  self.pieces = self.job:GetComponentsBelow(Repair.RepairPlate)
  self.key = self.pieces[1].transform.parent:Find("key")
  self.turns, self.hints_, self.fallen, self.isOver, self.isOpen = kTurns[level], kHints, 0, false, false
  self.past, self.gone, self.calm = {}, {}, 0
  self.bores = {}  -- of each plate: where screws go through it
  for _, plate in ipairs(self.pieces) do
    local bores = {}
    for i, joint in ipairs(plate.Joints) do bores[i] = joint.connected.transform.position end
    self.bores[plate.object.name] = bores
  end
  self:Choose(nil)
  for _, hole in ipairs(self.holes) do
    hole.trigger._OnTriggrEnter = function(other) self:Cover(hole, other, true) end
    hole.trigger._OnTriggrExit = function(other) self:Cover(hole, other, false) end
  end
  local crate = self.job:GetComponentsBelow(Repair.RepairLevelController)[1]
  local function Fall(other) self:Fall(other) end
  crate.winTrigger._OnTriggrEnter, crate.winTrigger._OnTriggrStay = Fall, Fall
  crate.keyTrigger._OnTriggrEnter = function(other)
    if other.object.tag == "Key" then self:Unlock(other.object) end
  end
  self:ShowCounters()
end
function RepairPanel:ShowCounters()
  self.plates.text, self.moves.text = tostring(#self.pieces - self.fallen), tostring(self.turns)
  self.hints.text = tostring(self.hints_)
end

-- --- What lies over a hole ------------------------------------------------------------------------------------------------

function RepairPanel:Cover(hole, collider, covers)
  if not collider.object:GetComponent(Repair.RepairPlate) then return end
  if covers then hole:AddCollisionObj(collider.object) else hole:RemoveCollisionObj(collider.object) end
end
--- Whether a screw can go there: it is open, nobody is in it, and only plates lie over it that can be screwed on again.
function RepairPanel:IsFree(hole)
  if hole.isLock and not self.isOpen then return false end
  for _, screw in ipairs(self:Screws()) do
    if (screw.position - hole.transform.position):Length() < 0.1 then return false end
  end
  for _, plate in ipairs(hole.collisionObjs) do
    if plate:GetComponent(Repair.RepairPlate):GetPosOffset() > kUnmoved or not self:IsBored(plate, hole) then return false end
  end
  return true
end
function RepairPanel:IsBored(plate, hole)
  for _, bore in ipairs(self.bores[plate.name]) do
    if (bore - hole.transform.position):Length() < 0.1 then return true end
  end
  return false
end
function RepairPanel:HasRoom()
  for _, hole in ipairs(self.holes) do
    if self:IsFree(hole) then return true end
  end
  return false
end
function RepairPanel:Screws()
  local screws, root = {}, self.pieces[1].transform.parent
  for i = 0, root.childCount - 1 do
    local child = root:GetChild(i)
    if child.object.tag == "Screw" then screws[#screws + 1] = child end
  end
  return screws
end

-- --- Turning --------------------------------------------------------------------------------------------------------------

function RepairPanel:Update()
  if Fair.table ~= self or not self.job or self.isOver then return end
  if not self:IsMoving() then
    if self.turns == 0 then return self:End(false) end
    self.calm = 0  -- looks again in a while: some plates swing for long
    if not self:HasRoom() then
      self.calm = -kReminder
      Util.Tell("No hole is free. Take a turn back?", "lamp_off")
    end
  end
  if Finger.Now() ~= "began" or Engine.Input.pointerOverUi then return end
  local screw = self.bench:GetPointClickedByName("Object")
  if screw and screw.tag == "Screw" then return self:Choose(screw.transform) end
  local place = self.bench:GetPointClickedByName("Terrain")
  local hole = place and place:GetComponent(Repair.RepairHole)
  if not hole or not self.screw then return end
  if self:IsFree(hole) then return self:Turn(self.screw, hole.transform.localPosition) end
  Util.Notice(hole.isLock and not self.isOpen and "It is locked. Let the key fall into the crate." or "A plate hangs over that hole.")
end

--- The screwdriver waits over it.
function RepairPanel:Choose(screw)
  self.screw = screw
  self.looks.turnOff:SetActive(screw == nil)
  self.looks.turnOn:SetActive(screw ~= nil)
  self.tool.position = screw and screw.position + Engine.Vector3(0, 0, -1.6) or self.rest
end

function RepairPanel:Turn(screw, place)
  if self.turns == 0 then return end
  self.past[#self.past + 1] = self:Remember()
  for _, plate in ipairs(self.pieces) do
    for _ = 1, #plate.Joints do plate:CheckBody(screw.object) end
  end
  screw.localPosition = place
  for _, plate in ipairs(self.pieces) do
    if plate:GetPosOffset() <= kUnmoved then plate:RecoveJoint(screw.object) end
  end
  self.turns, self.calm = self.turns - 1, 0
  Fair.Burst("plop", screw.position + Engine.Vector3(0, 0, -1.8))
  self:Choose(nil)
  self:ShowCounters()
end

--- For a moment after the last turn, and while something still falls.
function RepairPanel:IsMoving()
  self.calm = self.calm + Engine.Time.delta
  return self.calm < 3
end

-- --- The crate ------------------------------------------------------------------------------------------------------------

--- A plate may only dip into it while a screw still holds it.
function RepairPanel:Fall(collider)
  local plate = collider.object:GetComponent(Repair.RepairPlate)
  if not plate or self.gone[collider.object.name] or self.isOver then return end
  for _, joint in ipairs(plate.Joints) do
    if joint.enabled then return end
  end
  self.gone[collider.object.name] = true
  collider.object:SetActive(false)
  self.fallen, self.calm = self.fallen + 1, 0
  Fair.Burst("snap", collider.object.transform.position + Engine.Vector3(0, 0.5, -1))
  self:ShowCounters()
  if self.fallen == #self.pieces then self:End(true) end
end

--- The key flies to the lock.
function RepairPanel:Unlock(key)
  if self.isOpen then return end
  for _, hole in ipairs(self.holes) do
    if hole.isLock then
      self.isOpen = true
      key:GetComponent(Engine.Body2D).simulated = false
      Engine.Tweens.Move(key.transform, hole.transform.position, self.bench.keyFlyTime, 6, function()
        key:SetActive(false)
        hole:UnLock()
        Fair.Burst("snap", hole.transform.position + Engine.Vector3(0, 0, -1))
      end)
    end
  end
end

function RepairPanel:End(won)
  self.isOver = true
  local result = Fair.Count {
    won = won, points = won and self.fallen * kPerPlate + self.turns * kPerTurn or 0,
    says = won and "There was one screw too many." or "It was better before.",
  }
  Fair.After(self, 0.9, function() Fair.Finish(result) end)
end

-- --- Back by one turn -----------------------------------------------------------------------------------------------------

--- Where everything is, and which joints hold.
function RepairPanel:Remember()
  local state = { fallen = self.fallen, gone = {} }
  for name in pairs(self.gone) do state.gone[name] = true end
  for _, screw in ipairs(self:Screws()) do state[#state + 1] = { thing = screw, place = screw.localPosition } end
  local function Add(thing, joints)
    state[#state + 1] = {
      thing = thing, place = thing.localPosition, turn = thing.localRotation, isThere = thing.object.activeSelf, joints = joints,
    }
  end
  for _, plate in ipairs(self.pieces) do
    local joints = {}
    for i, joint in ipairs(plate.Joints) do
      joints[i] = { joint = joint, connected = joint.connected, holds = joint.enabled }
    end
    Add(plate.transform, joints)
  end
  Add(self.key, {})
  return state
end
function RepairPanel:OnClickUndo()
  local state = table.remove(self.past or {})
  if not state or self.isOver then return end
  if self.isOpen then table.remove(state) end  -- the key, which comes last, stays with its lock
  for _, one in ipairs(state) do
    one.thing.localPosition = one.place
    if one.joints then
      one.thing.localRotation = one.turn
      one.thing.object:SetActive(one.isThere)
      local body = one.thing.object:GetComponent(Engine.Body2D)
      body.velocity, body.spin = Engine.Vector2(), 0
      for _, was in ipairs(one.joints) do
        was.joint.enabled = false  -- it holds where it is now from the next step on
        was.joint.connected, was.joint.enabled = was.connected, was.holds
      end
    end
  end
  self.fallen, self.gone, self.turns, self.calm = state.fallen, state.gone, self.turns + 1, 0
  self:Choose(nil)
  self:ShowCounters()
end

--- Shows a screw whose turn lets a plate fall, if there is one.
function RepairPanel:OnClickHint()
  if self.isOver or self.hints_ == 0 then return end
  local best
  for _, plate in ipairs(self.pieces) do
    local held
    for _, joint in ipairs(plate.Joints) do
      if joint.enabled then held = held == nil and joint.connected.transform or false end
    end
    if plate.object.activeSelf and held then best = held end
  end
  best = best or self:Screws()[1]
  if best == self.screw then return end  -- the screwdriver waits there already
  self.hints_ = self.hints_ - 1
  self:Choose(best)
  self:ShowCounters()
end

function RepairPanel:OnClickAgain()
  Fair.Again()
end
function RepairPanel:OnClickBack()
  Fair.Open()
end

return RepairPanel
