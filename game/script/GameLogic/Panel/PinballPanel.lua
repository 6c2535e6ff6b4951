-- Toll pinball: ConfPinballLayout says who stands on the table and how many balls there are. Monsters that are still there
-- after a ball keep what it has done to them.
require("GameLogic/Common/Fair")
require("GameLogic/Common/Outfits")
require("GameConfig/Data/ConfPinballLayout")
local PinballPanel = {}

local GEOnPrepareLayout, GEOnFinish, GEOnDestroy, GEOnValidating, GEOnMoveFinish = 1700, 1701, 1702, 1703, 1705
local kBalls, kSplit = 15, 3  -- the layer of balls, which pass through each other; and the one that splits
local kPoints = { 50, 120, 100, 200, 60, 10 }  -- of the monsters, as the table counts them
local kBallLeft = 100
local kRest = 1  -- seconds that a ball still rolls on an empty table
local kHeroes = 3
local kShelves, kSheep = 6, 990003  -- for who watches; a model (ConfModel) for those that are free
local State = Game.Logic.PinballManager.State

function PinballPanel:OnRegisterEvent()
  local function On(event, action) self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, event, action) end
  On(GEOnPrepareLayout, function() self:SetOut() end)
  On(GEOnDestroy, function(event) self:Count(event:GetParam(0)) end)
  On(GEOnValidating, function() self:Fire() end)
  On(GEOnFinish, function() self:EndTurn() end)
  On(GEOnMoveFinish, function(event) self:Arrive(event:GetParam(0)) end)
end

function PinballPanel:OnShow()
  if Fair.IsLate() then return end
  Engine.Physics2D.IgnoreLayerCollision(kBalls, kBalls)
  Fair.Sit(self)
end

function PinballPanel:Begin(level)
  self.game = Game.Logic.PinballManager.instance
  local layout = ConfPinballLayout[level]
  self.monstersLeft, self.count = {}, 0
  for y, row in ipairs(layout.rows) do
    local x = 0
    for letter in row:gmatch "%S" do
      local kind = layout.monsters:find(letter, 1, true)
      if kind then
        self.count = self.count + 1
        self.monstersLeft[self.count] = { x = x, y = y - 1, idx = kind, unitId = self.count }
      end
      x = x + 1
    end
  end
  self.balls, self.points, self.special, self.isPlaying, self.isOver = layout.balls, 0, 2, true, false
  self.result, self.game.bulletIndex = nil, 0
  self:ShowTable()
  self.game:SetState(State.Init)
  self:ShowWatchers()
  self:ShowCounters()
end

--- Whoever is still in the mill leaves it.
function PinballPanel:ShowTable()
  self.actors = nil
  Game.Logic.PinballFightControl.instance:Clear()
  self.game:ChangeScene(0, 0)
  self.game:SetTableState(true)
end

function PinballPanel:ShowWatchers()
  local watchers = self.game.hero
  for place = 1, kShelves do
    local hero = Player.heroes[place]
    watchers:ShowHero(hero and Outfits.Model(hero) or kSheep, 0.92, place - 1, "stand")
  end
end

function PinballPanel:ShowCounters()
  self.score.text, self.monsters.text = Player.Write(self.points), tostring(self.count)
  self.turns.text, self.hints.text = tostring(self.balls), tostring(self.special)
end

--- A turn may begin one frame after the last one has ended.
function PinballPanel:Update()
  if Fair.table ~= self or not self.isPlaying then return end
  if self.game.state == State.Init then return self.game:SetInitOK(true) end
  if self.game.state == State.WaitingAim and self.isFresh then self:Remember() end
end

function PinballPanel:SetOut()
  local layout = {}
  for _, monster in pairs(self.monstersLeft) do layout[#layout + 1] = monster end
  self.isFresh = true
  self.game:SetEnemyLayout(layout)
end
--- What earlier balls have done.
function PinballPanel:Remember()
  self.isFresh = false
  for _, monster in ipairs(self.game.ballEnemyList) do
    monster.hp = self.monstersLeft[monster.unitId].hp or monster.hp
    if monster:isHalfHP() then monster.mr.sharedMaterial = monster.matHalfHP end
  end
  self.game:SetBullet(self.game.bulletIndex)  -- it passes through whoever has little left
end

function PinballPanel:Fire()
  self.balls = self.balls - 1
  self:ShowCounters()
  self.game:SetFireValidated()
end

function PinballPanel:Count(monster)
  local kind = self.monstersLeft[monster.unitId]
  if not kind then return end
  self.monstersLeft[monster.unitId] = nil
  self.points, self.count = self.points + kPoints[kind.idx], self.count - 1
  self:ShowCounters()
  if self.count > 0 then return end
  self:Settle()
  Fair.After(self, kRest, function()
    if self.game.state == State.Running then self.game:SetState(State.Finished) end
  end)
end

--- Once the table is empty, since the player may leave while the ball still rolls, or after the last ball.
function PinballPanel:Settle()
  if self.result then return end
  local points = self.points + self.balls * kBallLeft
  local won = self.count == 0 or Fair.Lamps(Fair.game, Fair.level, points) > 0
  self.result = Fair.Count { won = won, points = points }
end

function PinballPanel:EndTurn()
  if not self.isPlaying then return end
  for _, monster in ipairs(self.game.ballEnemyList) do
    local left = self.monstersLeft[monster.unitId]
    if left then left.hp = monster.hp end
  end
  self.game.bulletIndex = 0
  if self.count > 0 and self.balls > 0 then
    return self.game:SetState(State.Init)  -- and past it at once: it would clear the table for a moment
  end
  self.isPlaying = false
  self:Settle()
  if self.count == 0 then return self:Parade() end
  self.game:SetInitOK(false)  -- nobody aims any more
  self.game:SetState(State.PreparingEnemy)  -- or the next state would clear the table of whoever still stands
  self:End()
end

function PinballPanel:End()
  if self.isOver then return end
  self.isOver = true
  Fair.Finish(self.result)
end

-- --- The show in the mill ---------------------------------------------------------------------------------------------

--- Everybody who watched walks in, and the last monster leaves by the window.
function PinballPanel:Parade()
  self.game:SetTableState(false)
  self.game:ChangeScene(1, 0)
  local stage = Game.Logic.PinballFightControl.instance
  self.actors, self.arrived = {}, 0
  self.guest = stage:CreateActor(100, 2, 2, 201, 1, 1, 3, 270, "stand", "run", 1)
  stage:RegisterEntity(self.guest)  -- to leave with the others
  for i = 1, kHeroes do
    local hero = Player.heroes[i]
    if hero then
      local actor = stage:CreateActor(i, 1, 2, Outfits.Model(hero), 1, 1, -1, 90, "stand", "run", 0.7 - 0.1 * i)
      self.actors[#self.actors + 1] = actor
      actor:SetPosition(actor:GetWorldPosition() + Engine.Vector3(1.4 * (kHeroes - i), 0, 0))  -- one behind the other
      actor:MoveToPos(kHeroes - i, 1)
    end
  end
end

function PinballPanel:Arrive(id)
  if not self.actors then return end
  local walker = self.actors[id]
  if walker then walker:GetActor():PlayAnimationByClipName("stand") end
  self.arrived = self.arrived + 1
  if self.arrived == #self.actors then self.guest:Fly(1, 2) end
  if self.arrived <= #self.actors then return end
  self.actors = nil
  Fair.After(self, 0.6, function()
    self:ShowTable()
    self:End()
  end)
end

-- --- Buttons ----------------------------------------------------------------------------------------------------------

--- The next ball flies apart into three.
function PinballPanel:OnClickHint()
  if self.isOver or not self.isPlaying or self.special == 0 or self.game.bulletIndex == kSplit then return end
  if self.game.state ~= State.WaitingAim then return end
  self.special = self.special - 1
  self.game:SetBullet(kSplit)
  self:ShowCounters()
end
function PinballPanel:OnClickAgain()
  Fair.Again()
end
function PinballPanel:OnClickBack()
  Fair.Open()
end

return PinballPanel
