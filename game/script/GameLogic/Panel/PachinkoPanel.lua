-- Chestnut drop: chestnuts lie on a spring, the player pulls it, and they fly over the tree. ConfPachinkoLevel says how many
-- there are and what lies in which basket. Whoever shakes the device shakes the tree.
require("GameLogic/Common/Fair")
require("GameConfig/Data/ConfPachinkoLevel")
local shakes = Game.Logic.Entity.ShakeMotionDetector.Instance()
local PachinkoPanel = {}

local kAtOnce = 3              -- chestnuts on the spring
local kSeconds = 0.35          -- between two that come down
local kStrength = { 330, 430, 540 }  -- of the pulls
local kValues = { golden = 300, purple = 120, blue = 40 }
local kShake = 3               -- units a second
local kSpring = 5.5            -- chestnuts that are lower in the tube lie on the spring
local kWorse = 0.15            -- how much a pull differs from what was meant

function PachinkoPanel:OnStart()
  self.onShake = function() self:Shake() end
end
function PachinkoPanel:OnShow()
  if Fair.IsLate() then return end
  self:OnClose()
  shakes.NotifyShake:Add(self.onShake)
  local stage = self.panel.object:GetComponent(Game.Logic.Pachinko.PachinkoAvatar)
  stage.OnLoadAvatarSceneComplete = function()
    self.board, self.tube = stage:GetPachinkoManager(), stage:GetFackPachinkoManager()
    Fair.Sit(self)
  end
  stage:AwakeByLua()
end

function PachinkoPanel:OnClose()
  shakes.NotifyShake:Remove(self.onShake)
end

function PachinkoPanel:Begin(level)
  local row = ConfPachinkoLevel[level]
  self.worth = {}
  for _, color in ipairs { "golden", "purple", "blue" } do
    local prizes = self.board["holeGroup_" .. color:gsub("^%l", string.upper)]
    for i, slot in ipairs(row[color]) do
      self.worth[slot] = kValues[color]
      prizes[i].object.name = color .. "_" .. slot  -- the basket that shines for it
    end
  end
  self.board:OnDestroy()  -- what is left of the last round
  self.board:ResetHolePos(row.golden, row.purple, row.blue)
  self.board:PreCreateBall()
  self.wish = nil  -- the strength of a pull that waits for them
  self.thrown, self.result = false, nil  -- whether some are still on their way down, and how it has ended
  self.left, self.points, self.flying, self.falling, self.isOver = row.nuts, 0, 0, {}, false
  self:Load()
end

--- The next ones roll onto the spring.
function PachinkoPanel:Load()
  self.loaded = math.min(kAtOnce, self.left)
  self.tube:GreneraBall(self.loaded)
  self:ShowCounters()
end
function PachinkoPanel:ShowCounters()
  self.won.text, self.nuts.text = Player.Write(self.points), tostring(self.left)
end

--- Whether all of them have come down.
function PachinkoPanel:IsLoaded()
  for _, nut in ipairs(self.tube.activitedBallList) do
    if nut.transform.localPosition.y > kSpring then return false end
  end
  return not self.tube.isGreneraBall and self.tube:GetAllFakeBallIsSleeping()
end

--- While chestnuts fly or fall nobody pulls, and one sees that.
function PachinkoPanel:IsBusy()
  return Fair.table ~= self or self.isOver or self.flying > 0 or self.thrown
end
function PachinkoPanel:ShowPulls()
  for i = 1, #kStrength do self["pull" .. i].alpha = self:IsBusy() and 0.45 or 1 end
end

--- At once, or as soon as all of them lie on the spring.
function PachinkoPanel:Pull(strength)
  if self:IsBusy() then return end
  self.wish = not self:IsLoaded() and strength or nil
  if self.wish then return end
  self.tube:ShootFakeBall(strength - 1)
  self.flying, self.left = self.loaded, self.left - self.loaded
  self.wait, self.strength = 1.1, kStrength[strength]  -- until they come out at the top
  self:ShowCounters()
end

function PachinkoPanel:Update()
  if Fair.table ~= self or self.isOver then return end
  self:ShowPulls()
  if self.wish then self:Pull(self.wish) end
  if self.flying > 0 then
    self.wait = self.wait - Engine.Time.delta
    if self.wait <= 0 then self:Drop() end
  end
  for i = #self.falling, 1, -1 do
    local nut = self.falling[i]
    if nut.CollisionIndex >= 0 then
      self.points = self.points + (self.worth[nut.CollisionIndex] or 0)
      table.remove(self.falling, i)
      self:ShowCounters()
    end
  end
  if self.loaded == 0 or self.flying > 0 or not self.thrown then return end
  if self.left == 0 and #self.falling == 0 then self:Count() end
  if not self.board:HasActivitedBall() then self:EndRound() end
end

function PachinkoPanel:Drop()
  self.wait, self.flying, self.thrown = kSeconds, self.flying - 1, true
  local nut = self.board:CreateBall()
  self.falling[#self.falling + 1] = nut
  self.board:Shoot(nut, 2, self.strength * (1 + kWorse * (2 * math.random() - 1)))
end

--- All that fall get a push to the same side.
function PachinkoPanel:Shake()
  local push = kShake * (math.random(2) == 1 and 1 or -1)
  for _, nut in ipairs(self.falling or {}) do
    local body = nut.object:GetComponent(Engine.Body2D)
    body.velocity = Engine.Vector2(body.velocity.x + push, body.velocity.y)
  end
end

--- Counts once the last one is in its basket: the player may leave before the result shows.
function PachinkoPanel:Count()
  if self.result then return end
  self.result = Fair.Count { won = Fair.Lamps(Fair.game, Fair.level, self.points) > 0, points = self.points }
end

function PachinkoPanel:EndRound()
  self.thrown, self.falling = false, {}
  if self.left > 0 then return self:Load() end
  self.isOver = true
  self:Count()
  Fair.Finish(self.result)
end

function PachinkoPanel:OnClickPull1() self:Pull(1) end
function PachinkoPanel:OnClickPull2() self:Pull(2) end
function PachinkoPanel:OnClickPull3() self:Pull(3) end
function PachinkoPanel:OnClickBack()
  Fair.Open()
end

return PachinkoPanel
