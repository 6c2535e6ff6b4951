-- Two make one: fruits fall into the crate, and two of a kind become one of the next. A level asks for one kind, and has a
-- basket with so many fruits, the smallest of which are cherries unless `least` is another kind. Some lie there already
-- (`first`), and a `board` may stand in the middle.
require("GameLogic/Common/Fair")
require("GameLogic/Common/Finger")
local FruitPanel = {}

local Melon = Game.Logic.Watermelon
local Relay = Game.Logic.ColliderHandler.ColliderHandler2D
local kLevels = {
  { goal = 5, fruits = 26 }, { goal = 6, fruits = 42 }, { goal = 7, fruits = 72 },
  { goal = 7, fruits = 26, least = 2 }, { goal = 7, fruits = 56, first = { 7, 7 } }, { goal = 7, fruits = 70, board = true },
}
local kSmall = 3          -- how many kinds the basket holds
local kWait = 0.55        -- seconds between two fruits
local kShrink, kGrow = 0.08, 0.16
local kPerFruit = 10      -- points for each that is left in the basket
local kMore = 20          -- fruits in the next one, for whoever still wants stars
local kWarning = 0.6      -- seconds above the red line until it shows
local kShakes, kShove = 1, 4

function FruitPanel:OnShow()
  if Fair.IsLate() then return end
  self.crate, self.joining, self.next = nil, nil, nil  -- of an earlier visit
  self.game = Melon.WatermelonController.instance
  self.eye = Engine.Scene.Find("fruit/eye"):GetComponent(Engine.Camera)
  local line = Engine.Scene.Find("fruit/game/red_line"):GetComponent(Relay)
  line._OnTriggrEnter = function(other) self:TouchLine(other, true) end
  line._OnTriggrExit = function(other) self:TouchLine(other, false) end
  Fair.Sit(self)
end

function FruitPanel:Begin(level)
  for _, fruit in pairs(self.crate or {}) do fruit.object:Destroy() end
  for _, pair in ipairs(self.joining or {}) do
    for _, one in ipairs(pair) do one.fruit.object:Destroy() end
  end
  if self.next then self.next.object:Destroy() end
  self.row, self.crate, self.joining, self.growing, self.number = kLevels[level], {}, {}, {}, 0
  self.left_, self.points, self.shakes_, self.isOver, self.wait = self.row.fruits, 0, kShakes, false, 0
  self.place, self.next, self.isAiming, self.result = 0, nil, false, nil
  self.game.transform:Find("board").object:SetActive(self.row.board == true)
  for i, kind in ipairs(self.row.first or {}) do self:Put(self:Make(kind, Engine.Vector3(3 * i - 4.5, -3, 0))) end
  self:ShowCounters()
  self:ShowChart()
end
--- The kinds on the way to the one that is asked for, which has a golden plate.
function FruitPanel:ShowChart()
  local chart, goal = Engine.Scene.Find("fruit/chart").transform, self.row.goal
  for kind = 1, kLevels[#kLevels].goal do chart:Find("kind" .. kind).object:SetActive(kind <= goal) end
  chart:Find("goal").localPosition = chart:Find("kind" .. goal).localPosition
end
function FruitPanel:ShowCounters()
  self.score.text, self.left.text = Player.Write(self.points), tostring(self.left_)
  self.shakes.text = tostring(self.shakes_)
end

-- --- The basket -------------------------------------------------------------------------------------------------------

function FruitPanel:Update()
  if Fair.table ~= self then return end
  local delta = Engine.Time.delta
  self:Join(delta)
  self:Grow(delta)
  if self.isOver then return end
  self:Warn()
  self.wait = self.wait - delta
  if not self.next and self.wait <= 0 then self:Take() end
  local finger, at = Finger.Now()
  if finger == "began" and not Engine.Input.pointerOverUi then self.isAiming = true end
  if not self.isAiming then return end
  if self.next then self:Aim(self.eye:ScreenToWorld(at).x) end
  if finger == "began" or finger == "held" then return end
  self.isAiming = false
  if finger ~= "taken" then self:Drop() end
end

--- The next fruit hangs over the crate, if there is one.
function FruitPanel:Take()
  self.game.tipNode:SetActive(self.left_ > 0)
  if self.left_ == 0 then
    if self:IsCalm() then self:End() end
    return
  end
  self.next = self:Make((self.row.least or 1) + math.random(0, kSmall - 1), self.game.spawnPoint.localPosition)
  self.next:SetSimulated(false)
  self:Aim(self.place)
end
function FruitPanel:Aim(x)
  local radius = self.next.radius
  local low, high = self.game.left.localPosition.x + radius, self.game.right.localPosition.x - radius
  self.place = math.min(math.max(x, low), high)
  local y = self.game.spawnPoint.localPosition.y
  self.next.transform.localPosition = Engine.Vector3(self.place, y, 0)
  self.game.tipNode.transform.localPosition = Engine.Vector3(self.place, y - 0.6, -0.2)
end
function FruitPanel:Drop()
  if not self.next then return end
  local aside = Engine.Vector3(0.04 * (math.random() - 0.5), 0, 0)  -- or fruits would stand on each other
  self.next.transform.localPosition = self.next.transform.localPosition + aside
  self:Put(self.next)
  self.next, self.wait, self.left_ = nil, kWait, self.left_ - 1
  self:ShowCounters()
end

function FruitPanel:Make(kind, place)
  local fruit = Engine.Scene.Clone(self.game.fruitPrefabList[kind].object, self.game.fruitRoot):GetComponent(Melon.Fruit)
  self.number = self.number + 1
  fruit.id, fruit.transform.localPosition = self.number, place
  return fruit
end
--- Into the crate: from now on it meets others.
function FruitPanel:Put(fruit)
  self.crate[fruit.id] = fruit
  fruit:SetSimulated(true)
  fruit.OnGameOver = function() self:End("It was a small crate.") end
  fruit.trigger._OnCollisionEnter = function(contact) self:Touch(fruit, contact.other) end
  fruit.trigger._OnCollisionStay = fruit.trigger._OnCollisionEnter
end

-- --- Two make one -------------------------------------------------------------------------------------------------------

function FruitPanel:Touch(fruit, collider)
  local other = collider.object:GetComponent(Melon.Fruit)
  if not other or other.fruitId ~= fruit.fruitId or not fruit.nextLevelPrefab or self.isOver then return end
  if not self.crate[fruit.id] or not self.crate[other.id] then return end  -- one of them is becoming something already
  self.crate[fruit.id], self.crate[other.id] = nil, nil
  local pair = { time = 0 }
  for i, one in ipairs { fruit, other } do
    one:SetSimulated(false)
    one:SetLine(false)
    pair[i] = { fruit = one, from = one.transform.localPosition }
  end
  pair.middle = (pair[1].from + pair[2].from) * 0.5
  self.joining[#self.joining + 1] = pair
end

function FruitPanel:Join(delta)
  for i = #self.joining, 1, -1 do
    local pair = self.joining[i]
    pair.time = pair.time + delta
    local share = math.min(pair.time / kShrink, 1)
    for _, one in ipairs(pair) do
      one.fruit.transform.localPosition = one.from + (pair.middle - one.from) * share
      one.fruit.transform.localScale = Engine.Vector3(1, 1, 1) * (1 - 0.5 * share)
    end
    if share == 1 then
      table.remove(self.joining, i)
      self:Become(pair)
    end
  end
end
function FruitPanel:Grow(delta)
  for id, time in pairs(self.growing) do
    local fruit = self.crate[id]
    self.growing[id] = fruit and time < kGrow and time + delta or nil
    if fruit then fruit.transform.localScale = Engine.Vector3(1, 1, 1) * self.Size(math.min(time / kGrow, 1)) end
  end
end
--- A little too large before it settles.
function FruitPanel.Size(share)
  return share < 0.7 and 0.6 + 0.55 * share / 0.7 or 1.15 - 0.15 * (share - 0.7) / 0.3
end

function FruitPanel:Become(pair)
  local kind = pair[1].fruit.fruitId + 1
  for _, one in ipairs(pair) do one.fruit.object:Destroy() end
  local fruit = self:Make(kind, pair.middle)
  self:Put(fruit)
  self.growing[fruit.id] = 0
  Fair.Burst("plop", fruit.transform.position + Engine.Vector3(0, 0, -1.8), fruit.radius * fruit.effectScale)
  if self.isOver then return end  -- the points are counted
  self.points = self.points + fruit.score
  self:Reach(kind)
  self:ShowCounters()
end
--- The one that was asked for wins. What is left in the basket counts, and while stars are missing, another one comes. Whoever
--- leaves then keeps what they have.
function FruitPanel:Reach(kind)
  local isFirst = kind == self.row.goal and not self.result
  if isFirst then self.result, self.points = { won = true, says = "I want the recipe." }, self.points + self.left_ * kPerFruit end
  if not self.result then return end
  self.result.points = self.points
  local needed = Fair.Needed(Fair.game, Fair.level, Fair.Count(self.result).lamps)
  if not needed then return self:End() end
  if not isFirst then return end
  self.left_ = kMore
  Util.Tell(Say("New basket: {0} points to go", needed - self.points), "star")
end

-- --- The red line -------------------------------------------------------------------------------------------------------

function FruitPanel:TouchLine(collider, isAbove)
  local fruit = collider.object:GetComponent(Melon.Fruit)
  if not fruit then return end
  fruit.isTouchline, fruit.touchLineTime = isAbove, 0
  fruit:SetTouchRedline(isAbove)
  fruit:SetTimer(0)
  fruit:SetLine(false)
end
function FruitPanel:Warn()
  for _, fruit in pairs(self.crate) do
    if fruit.isTouchline then
      fruit.touchLineTime = fruit.touchLineTime + Engine.Time.delta
      fruit:SetLine(fruit.touchLineTime > kWarning)
    end
  end
end

function FruitPanel:IsCalm()
  if #self.joining > 0 then return false end
  for _, fruit in pairs(self.crate) do
    if not fruit.object:GetComponent(Engine.Body2D).asleep then return self.wait < -4 end
  end
  return true
end

function FruitPanel:End(says)
  if self.isOver then return end
  self.isOver = true
  for _, fruit in pairs(self.crate) do fruit:SetTouchRedline(false) end
  self:ShowCounters()
  local result = self.result or { won = false, points = self.points, says = says }
  Fair.After(self, 0.9, function() Fair.Finish(result) end)
end

-- --- Buttons ----------------------------------------------------------------------------------------------------------

function FruitPanel:OnClickShake()
  if self.isOver or self.shakes_ == 0 or not next(self.crate) then return end  -- an empty crate keeps its shake
  self.shakes_ = self.shakes_ - 1
  for _, fruit in pairs(self.crate) do
    local push = Engine.Vector2(kShove * (2 * math.random() - 1), kShove * (0.5 + math.random()))
    fruit.object:GetComponent(Engine.Body2D):AddForce(push, Engine.ForceMode.VelocityChange)
  end
  self:ShowCounters()
end
function FruitPanel:OnClickAgain()
  Fair.Again()
end
function FruitPanel:OnClickBack()
  Fair.Open()
end

return FruitPanel
