-- Out after dark: a thumb leads Tallow over the green, and whoever wants his lamp comes after him. Embers circle around him and
-- send them home; the seeds that they leave teach him more. It ends at dawn.
require("GameLogic/Common/Fair")
require("GameLogic/Common/Outfits")
local SurvivalPanel = {}

local Survival = Game.Logic.Survival
--- `rush` is how many more come with each second, `first` seconds pass between the first two.
local kNights = {
  { dawn = 45, first = 1.3, rush = 0.012 }, { dawn = 60, first = 1.2, rush = 0.009 }, { dawn = 75, first = 1.1, rush = 0.008 },
}
--- Who comes, from the second on in which the first one does.
local kMonsters = {
  { figure = "mossling", from = 0, speed = 1.7, health = 1, strength = 6 },
  { figure = "strawjack", from = 12, speed = 1.3, health = 2, strength = 9 },
  { figure = "thorn_boar", from = 22, speed = 2.6, health = 2, strength = 9 },
  { figure = "toll_toad", from = 34, speed = 1.0, health = 5, strength = 14 },
}
local kHealth, kSpeed, kRange, kFar = 100, 4.2, 12, 11
local kWide = 1.1          -- metres from the middle of a thing on the green that nobody enters
local kHouses = { tent = 2.5, stall = 1.8 }  -- so much for these, in their usual size
local kMost = 60           -- monsters at once
local kYield = 2           -- metres a second at which a monster makes room for others
local kBite = 0.8          -- seconds between two bites of the same monster
local kRound, kTurn = 2.1, 150  -- metres and degrees a second of the embers
local kSeeds = 6           -- for the next ember, and one more each time
local kEmbers = 8          -- at most
local kLight = 5           -- metres that his skills reach
local kSkills = { Lamplight = 7, Staff = 5, Thorns = 14 }  -- seconds until they can be used again
local kHelp, kPatience = { "Lamplight", "Thorns", "Staff" }, 3  -- one goes by itself after so many seconds without any
local kTallow = 1005       -- ConfHero
local kRing = 90           -- of the stick, in units of panels: a thumb that has moved so far makes him run
local kReady, kPale = { r = 1, g = 1, b = 1, a = 1 }, { r = 1, g = 1, b = 1, a = 0.3 }
local kPerGuest, kPerHealth = 3, 2

--- `figure` is missing while it is still on its way to a new phone.
local function Play(figure, clip)
  if figure then figure:CrossFade(clip, 0.15) end
end
--- Whoever does not run stands.
local function Run(guest, runs)
  if guest.runs == runs then return end
  guest.runs = runs
  Play(guest.figure, guest.kind.figure .. (runs and "@run" or "@stand"))
end
local function Flat(vector) return Engine.Vector3(vector.x, 0, vector.z) end

function SurvivalPanel:OnShow()
  if Fair.IsLate() then return end
  self.guests, self.embers, self.seeds = nil, nil, nil  -- of an earlier visit
  local game = Engine.Scene.Find("survival/game").transform
  self.player, self.monsters = game:Find("player"), game:Find("monsters")
  self.skills, self.templates = game:Find("skills"), game:Find("templates")
  Outfits.Dress(game:Find("player/tallow").object, kTallow)
  self.face.spriteName = Player.Picture(Player.Find(kTallow) or { id = kTallow })
  local things = Engine.Scene.Find("survival/things").transform
  self.things = {}
  for i = 1, things.childCount do
    local thing = things:GetChild(i - 1)
    local place, house = thing.position, kHouses[thing.object.name]
    self:Block(place.x, place.z, house and house * thing.localScale.x)
  end
  self.eye = Engine.Scene.Find("survival/eye").transform
  self.away = self.away or self.eye.position - self.player.position
  local stick = game.object:GetComponent(Survival.SurvivalController)
  stick.OnMoveHandler = function(move)
    if not self.isOver then self:Steer(move.axis) end  -- the thumb stays on the stick
  end
  stick.OnMoveEndHandler = function() self:Steer(Engine.Vector2()) end
  Fair.Sit(self)
end

--- Two small things that stand together are one, or guests would be caught between them.
function SurvivalPanel:Block(x, z, wide)
  local last = self.things[#self.things]
  local areSmall = last and not last.wide and not wide
  local gap = areSmall and math.sqrt((last.x - x) ^ 2 + (last.z - z) ^ 2)
  if gap and gap < 2 * kWide then
    last.x, last.z, last.wide = (last.x + x) / 2, (last.z + z) / 2, kWide + gap / 2
  else
    self.things[#self.things + 1] = { x = x, z = z, wide = wide }
  end
end

function SurvivalPanel:Begin(level)
  for _, one in pairs(self.guests or {}) do one.thing.object:Destroy() end
  for _, ember in ipairs(self.embers or {}) do ember.object:Destroy() end
  for _, seed in ipairs(self.seeds or {}) do seed.object:Destroy() end
  self.night, self.time_, self.beaten_, self.isOver = kNights[level], 0, 0, false
  self.guests, self.embers, self.seeds, self.number, self.next = {}, {}, {}, 0, 0.5
  self.health_, self.learnt, self.needed, self.ready, self.used, self.hurry = kHealth, 0, kSeeds, {}, 0, 0
  self.tallow = self.player.object:GetComponentsBelow(Engine.Animation)[1]
  self.player.localPosition = Engine.Vector3(0, 0, 0.4)
  self.turn, self.shares = 0, { 0.5, 1 }  -- of the first two embers
  self:Steer(Engine.Vector2())
  self.tip:SetActive(true)
  for _ = 1, 2 do self:AddEmber() end
  self:ShowCounters()
end

function SurvivalPanel:ShowCounters()
  local left = math.max(math.ceil(self.night.dawn - self.time_), 0)
  self.time.text, self.beaten.text = string.format("%d:%02d", left // 60, left % 60), tostring(self.beaten_)
  self.health.value, self.experience.value = self.health_ / kHealth, self.learnt / self.needed
  for skill in pairs(kSkills) do self[skill].color = self.time_ < (self.ready[skill] or 0) and kPale or kReady end
end

-- --- Tallow -----------------------------------------------------------------------------------------------------------

function SurvivalPanel:Steer(axis)
  if axis:Length() == 0 then
    Play(self.tallow, "tallow@stand")
  elseif self.axis:Length() == 0 then
    Play(self.tallow, "tallow@run")
    self.tip:SetActive(false)
  end
  self.axis = axis
  self.knob.transform.localPosition = Engine.Vector3(axis.x * 44, axis.y * 44, 0)
end

--- Where the stick leads, or arrows and WASD while the mouse is on the skills. Nobody says how the stick moves while a
--- finger is over a button.
function SurvivalPanel:Way()
  if self.stick.axis:Length() > 0 then return self.stick.axis end
  local keys = Engine.Vector2(Engine.Input.Axis("Horizontal"), Engine.Input.Axis("Vertical"))
  return keys * (1 / math.max(keys:Length(), 1))
end

function SurvivalPanel:Update()
  if Fair.table ~= self then return end
  self.stick.radius = kRing / Engine.UI.Root.pixelScale  -- the window may have changed its size
  local way = self.isOver and self.axis or self:Way()
  if (way - self.axis):Length() > 0 then self:Steer(way) end
  local delta = Engine.Time.delta
  self.hurry = math.max(self.hurry - delta, 0)
  if self.isOver then return self:Circle(delta) end
  self.time_ = self.time_ + delta
  self:Walk(delta)
  self:Circle(delta)
  self:Come(delta)
  self:Chase(delta)
  self:Gather()
  self:Help()
  self:ShowCounters()
  if self.health_ <= 0 then return self:End(false) end
  if self.time_ >= self.night.dawn then self:End(true) end
end

function SurvivalPanel:Walk(delta)
  local way = Engine.Vector3(self.axis.x, 0, self.axis.y)
  local place = self.player.localPosition + way * kSpeed * delta
  if Flat(place):Length() > kRange then place = Flat(place):Normalized() * kRange end
  place = self.Around(self.things, place)
  self.player.localPosition = place
  if self.tallow and way:Length() > 0 then self.tallow.transform.forward = way:Normalized() end
  self.eye.position = place + self.away
end

--- The nearest place that is not inside one of these, which stand at `x` and `z` and may be `wide`.
function SurvivalPanel.Around(things, place)
  local x, z = place.x, place.z
  for _, thing in ipairs(things) do
    local right, ahead = x - thing.x, z - thing.z
    local away, wide = math.sqrt(right * right + ahead * ahead), thing.wide or kWide
    if away > 0 and away < wide then x, z = thing.x + right * wide / away, thing.z + ahead * wide / away end
  end
  return Engine.Vector3(x, place.y, z)
end

--- All at the same distance from each other; they make room for a new one, which begins beside the last.
function SurvivalPanel:Circle(delta)
  self.turn = self.turn + kTurn * (self.hurry > 0 and 2.2 or 1) * delta
  local place = self.player.position
  for i, ember in ipairs(self.embers) do
    local share = self.shares[i] or 1
    share = share + (i / #self.embers - share) * math.min(6 * delta, 1)
    self.shares[i] = share
    local angle = math.rad(self.turn + 360 * share)
    ember.position = place + Engine.Vector3(kRound * math.cos(angle), 0.9, kRound * math.sin(angle))
  end
end
function SurvivalPanel:AddEmber()
  if #self.embers == kEmbers then return end
  local ember = Engine.Scene.Clone(self.templates:Find("ember").object, self.skills.object)
  ember:GetComponent(Survival.SurvivalSkillCollider)._OnTriggerEnter = function(other) self:Hit(other.object, 1) end
  self.embers[#self.embers + 1] = ember.transform
  self:Circle(0)
end

-- --- Who comes --------------------------------------------------------------------------------------------------------

--- Whether a house stands between Tallow and a place so far from him.
function SurvivalPanel:IsBlocked(way)
  local place = self.player.localPosition
  for _, thing in ipairs(self.things) do
    local right, ahead = thing.x - place.x, thing.z - place.z
    local share = math.max(0, math.min((right * way.x + ahead * way.z) / kFar ^ 2, 1))
    if thing.wide and (right - share * way.x) ^ 2 + (ahead - share * way.z) ^ 2 < thing.wide ^ 2 then return true end
  end
  return false
end

function SurvivalPanel:Come(delta)
  self.next = self.next - delta
  if self.next > 0 or self.number - self.beaten_ >= kMost then return end
  self.next = math.max(self.night.first - self.night.rush * self.time_, 0.25)
  local kinds = 0
  for _, kind in ipairs(kMonsters) do kinds = kinds + (kind.from <= self.time_ and 1 or 0) end
  local kind, way = kMonsters[math.random(1, kinds)], nil
  for _ = 1, 9 do
    local angle = 6.283 * math.random()
    way = Engine.Vector3(kFar * math.cos(angle), 0, kFar * math.sin(angle))
    if not self:IsBlocked(way) then break end
  end
  local thing = Engine.Scene.Clone(self.templates:Find(kind.figure).object, self.monsters.object)
  self.number = self.number + 1
  thing.name = tostring(self.number)
  thing.transform.localPosition = self.player.localPosition + way
  local guest = { thing = thing.transform, kind = kind, health = kind.health, wait = 0, pushed = 0 }
  self.guests[self.number] = guest
  local touch = thing:GetComponent(Survival.SurvivalMonsterCollider)
  local body = self.player.object:GetComponent(Survival.SurvivalPlayerCollider).boxCollider
  touch._OnTriggerEnter = function(other) guest.isNear = guest.isNear or other == body end
  touch._OnTriggerExit = function(other) guest.isNear = guest.isNear and other ~= body end
  guest.figure = thing:GetComponentsBelow(Engine.Animation)[1]
  Run(guest, true)
end

function SurvivalPanel:Chase(delta)
  local place, others = self.player.position, {}  -- who has moved already, and stands in the way of the next ones
  for _, guest in pairs(self.guests) do
    local way = Flat(place - guest.thing.position)
    guest.wait, guest.pushed = guest.wait - delta, math.max(guest.pushed - delta, 0)
    if way:Length() > 0.3 then
      local speed = guest.pushed > 0 and -7 or guest.isNear and 0 or guest.kind.speed
      guest.thing.forward = way:Normalized()
      local at = guest.thing.position
      local step = self.Around(others, at + way:Normalized() * speed * delta) - at
      local most = math.max(math.abs(speed), kYield) * delta
      if step:Length() > most then step = step:Normalized() * most end  -- in a crowd they would jump to and fro
      guest.thing.position = self.Around(self.things, at + step)
    end
    Run(guest, guest.pushed > 0 or not guest.isNear)
    local at = guest.thing.position
    others[#others + 1] = { x = at.x, z = at.z }
    if guest.isNear and guest.wait <= 0 then
      guest.wait, self.health_ = kBite, math.max(self.health_ - guest.kind.strength, 0)
    end
  end
end

function SurvivalPanel:Hit(thing, strength)
  local number = tonumber(thing.name)
  local guest = self.guests[number]
  if not guest or self.isOver then return end
  guest.health, guest.pushed = guest.health - strength, 0.12
  if guest.health > 0 then return end
  self.guests[number], self.beaten_ = nil, self.beaten_ + 1
  local place = guest.thing.position
  guest.thing.object:Destroy()
  Fair.Burst("snap", place + Engine.Vector3(0, 0.8, 0))
  local seed = Engine.Scene.Clone(self.templates:Find("seed").object, self.skills.object).transform
  seed.position = place + Engine.Vector3(0, 0.2, 0)
  self.seeds[#self.seeds + 1] = seed
end

function SurvivalPanel:Gather()
  for i = #self.seeds, 1, -1 do
    if Flat(self.seeds[i].position - self.player.position):Length() < 1.5 then
      self.seeds[i].object:Destroy()
      table.remove(self.seeds, i)
      self.learnt = self.learnt + 1
    end
  end
  if self.learnt < self.needed then return end
  self.learnt, self.needed = self.learnt - self.needed, self.needed + 1
  self.health_ = math.min(self.health_ + 10, kHealth)
  self:AddEmber()
  Fair.Burst("glow_lod1", self.player.position)
end

-- --- Skills -----------------------------------------------------------------------------------------------------------

--- Whom they reach.
function SurvivalPanel:Near()
  local near = {}
  for _, guest in pairs(self.guests) do
    if Flat(guest.thing.position - self.player.position):Length() < kLight then near[#near + 1] = guest end
  end
  return near
end
--- Calls for all that are near. False when it is too early for that skill.
function SurvivalPanel:Use(skill, action)
  if self.isOver or self.time_ < (self.ready[skill] or 0) then return false end
  self.ready[skill], self.used = self.time_ + kSkills[skill], self.time_
  Fair.Burst("glow_lod1", self.player.position)
  for _, guest in ipairs(self:Near()) do action(guest) end
  return true
end
--- Whoever has one mouse holds the stick with it.
function SurvivalPanel:Help()
  if self.time_ < self.used + kPatience or not self:Near()[1] then return end
  for _, skill in ipairs(kHelp) do
    if self.time_ >= (self.ready[skill] or 0) then return self["OnClick" .. skill](self) end
  end
end
function SurvivalPanel:OnClickLamplight()
  self:Use("Lamplight", function(guest) self:Hit(guest.thing.object, 2) end)
end
function SurvivalPanel:OnClickStaff()
  self:Use("Staff", function(guest) guest.pushed = 0.6 end)
end
function SurvivalPanel:OnClickThorns()
  if self:Use("Thorns", function() end) then self.hurry = 5 end
end

function SurvivalPanel:End(won)
  self.isOver = true
  self:Steer(Engine.Vector2())
  for _, guest in pairs(self.guests) do Run(guest, false) end
  local points = self.beaten_ * kPerGuest + (won and self.health_ * kPerHealth or 0)
  local result = Fair.Count {  -- long nights also count without their end
    won = won or Fair.Lamps(Fair.game, Fair.level, points) > 0, points = points,
    says = won and "The lamp is still lit." or "They only wanted to read.",
  }
  Fair.After(self, 0.8, function() Fair.Finish(result) end)
end

function SurvivalPanel:OnClickBack()
  Fair.Open()
end

return SurvivalPanel
