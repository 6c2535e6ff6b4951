-- Decides a fight as the game server would, and writes it down like those in Fights/: RecordedFight.Show(Referee.Decide {
--   name = "Boss", map = 2, heroes = { { hero = 1001, level = 8, place = {-3, 1} } }, enemies = { ... } })
-- Afterwards each hero has `left`, the share of its health. Who wins follows from levels, skills (ConfSkill, ConfAction), what
-- they leave on fighters (ConfBuff), and luck; with a `lead` of 1.1, heroes strike a tenth harder and are struck as much less.
-- An enemy that `waits` does nothing until a buff reaches it, and one that `follows` goes when the boss has fallen.
require("GameLogic/Common/Player")
require("GameConfig/Data/ConfAction")
require("GameConfig/Data/ConfBuff")
require("GameConfig/Data/ConfCommonParam")
require("GameConfig/Data/ConfHero")
require("GameConfig/Data/ConfSkill")
require("GameConfig/Data/ConfTriggerAnimation")
Referee = Referee or {}

local kSeconds, kStep = 60, 0.1
local kSpeed = 4  -- metres a second
local kRoom = 1.1  -- metres between two who stand
local kWidth = 0.7  -- metres that their bodies add to the reach of a blow
local kRage = tonumber(ConfCommonParam[11].param1)
local kFarthest, kJob, kLeast, kMostAttack, kReach = 1, 3, 8, 10, 12  -- rules of skills: whom they go for; 3 to 7 are jobs
local kBoss = 4          -- kind of fighter (ConfHero)
local kHeals = 2         -- type of damage
local kMates = 2         -- targets
local kLessDamage, kMoreAttack = 181, 32  -- attributes of buffs
local kStacks = 1        -- rule of buffs
local kBad = 2           -- effect_type of buffs
local kSafe, kBreak = 5, 19  -- effects of buffs: nothing bad sticks; a skill is broken off
local kSheep, kBubble = 109, 122  -- control by buffs: a sheep runs on, and whoever floats falls afterwards
local kFall = 0.2        -- seconds in which one falls out of a bubble
local kGoes = 0.3        -- seconds between a boss's fall and that of who followed it

local Fight = {}
Fight.__index = Fight

local function Distance(a, b)
  return math.sqrt((a.x - b.x) ^ 2 + (a.z - b.z) ^ 2)
end
--- Where a fighter is at a time; x and z say where it is going.
local function PlaceAt(time, fighter)
  local way = fighter.way
  if not way or time >= way.ends then return fighter end
  local left = (way.ends - time) / (way.ends - way.starts)
  return { x = fighter.x + left * (way.x - fighter.x), z = fighter.z + left * (way.z - fighter.z) }
end
--- Whoever is on the way stands there.
local function Stop(time, fighter)
  if not fighter.way or time >= fighter.way.ends then return end
  local place = PlaceAt(time, fighter)
  fighter.x, fighter.z, fighter.way, fighter.free = place.x, place.z, nil, time
end

function Fight:Tell(time, fighter, ...)
  self.story[#self.story + 1] = { time, fighter.name, ... }
end
--- Actions of the future; those that are due come in their order.
function Fight:Later(time, action)
  self.agenda[#self.agenda + 1] = { time = time, number = #self.agenda, action = action }
  table.sort(self.agenda, function(a, b) return a.time < b.time or a.time == b.time and a.number < b.number end)
end

function Fight:Join(lines, side)
  for _, line in ipairs(lines) do
    local row, size, own = ConfHero[line.hero], line.size or 1, Player.Strength({ id = line.hero }, line.level)
    line.health = line.health or own.health
    self.fighters[#self.fighters + 1] = {
      line = line, name = line.name or row.short_name, side = side, level = line.level, x = line.place[1], z = line.place[2],
      health = line.health, most = line.health, buffs = {}, rage = line.rage or 0, free = 0.2 * #self.fighters % 0.7, ready = 0,
      radius = (row.radius or 0) * size, lands = 0,  -- when it is no longer in the air
      home = { x = line.place[1], z = line.place[2] }, prey = {}, job = row.job, waits = line.waits,
      leads = row.character_type == kBoss, follows = line.follows,
      attack = own.attack, defence = own.defence, normal = ConfSkill[row.skill_normal],
      active = ConfSkill[row.skill_active],
    }
  end
end

--- Those of a side who stand, in the order of a value.
function Fight:Standing(side, Value)
  local found = {}
  for _, fighter in ipairs(self.fighters) do
    if fighter.side == side and fighter.health > 0 then found[#found + 1] = fighter end
  end
  if Value then table.sort(found, function(a, b) return Value(a) < Value(b) end) end
  return found
end

--- Whom a skill is for: the nearest, unless its rules say otherwise. Then the caster keeps to that one until it falls.
function Fight:Aim(fighter, skill)
  local rules = skill.rules or 0
  if rules == 0 then return self:Standing(3 - fighter.side, function(other) return Distance(fighter, other) end)[1] end
  local prey = fighter.prey[rules]
  if prey and prey.health > 0 then return prey end
  prey = self:Standing(3 - fighter.side, function(other)
    local far = Distance(fighter.home, other.home)  -- where they have begun
    if rules == kFarthest then return -far end
    if rules == kLeast then return other.health end
    if rules == kMostAttack then return -other.attack end
    if rules == kReach then return -other.normal.distance end
    return (other.job == rules - kJob and 0 or 100) + far
  end)[1]
  fighter.prey[rules] = prey
  return prey
end

local function GainRage(fighter, amount)
  fighter.rage = math.min(math.max(fighter.rage + (amount or 0), 0), kRage)
end

--- The buffs that have not ended yet.
local function Lasting(time, fighter)
  local lasting = {}
  for _, has in pairs(fighter.buffs) do
    if has.ends > time then lasting[#lasting + 1] = has end
  end
  return lasting
end
--- What they add to an attribute, as a part of it.
local function Change(time, fighter, attribute)
  local change = 0
  for _, has in ipairs(Lasting(time, fighter)) do
    for _, value in ipairs(has.buff.attlist or {}) do
      if value.att == attribute then change = change + value.num * has.count end
    end
  end
  return change
end

function Fight:Hit(time, from, to, action, more)
  if to.health <= 0 then return end
  local kept = math.max(1 - to.defence / (20 * from.level + 200), 0.1)
  if action.add_damage and to.health < to.most * action.health_num then kept = kept * (1 + action.add_damage) end
  kept = kept * (from.side == 1 and self.lead or 1 / self.lead)
  local attack = from.attack * math.max(1 + Change(time, from, kMoreAttack), 0.1)
  local blow = attack * action.damage_act1 * (1 + (more or 0))  -- what bounces on may gain by it
  self:Hurt(time, from, to, blow * kept * (0.9 + 0.2 * math.random()), action.id)
  GainRage(from, action.energy_get)
  GainRage(to, action.energy_send)
  local look = ConfTriggerAnimation[action.id]
  if look and look.floating then
    Stop(time, to)
    to.lands = math.max(to.lands, time + (look.floating_uptime or 0) + (look.floating_downtime or 0))
  end
end
--- Buffs take a part of it away, or leave it to whom they come from. Action 0 is what hurts by itself.
function Fight:Hurt(time, from, to, damage, action)
  damage = damage * (1 - Change(time, to, kLessDamage))
  for _, has in ipairs(Lasting(time, to)) do
    if has.buff.islink and has.from.health > 0 and action ~= 0 then
      self:Hurt(time, from, has.from, damage * has.buff.param, 0)
      damage = damage * (1 - has.buff.param)
    end
  end
  damage = math.max(math.floor(damage), 1)
  to.health = math.max(to.health - damage, 0)
  self:Tell(time, from, "hits", to.name, damage, action)
end
function Fight:Heal(time, from, to, share, action)
  local amount = math.floor(from.attack * share)
  to.health = math.min(to.health + amount, to.most)
  self:Tell(time, from, "heals", to.name, amount, action)
end

--- What a buff does again and again.
function Fight:Repeat(time, from, to, buff)
  if to.health <= 0 then return end
  if buff.damage_type == kHeals then return self:Heal(time, from, to, buff.damage_act1, 0) end
  self:Hurt(time, from, to, from.attack * buff.damage_act1, 0)
end
local function IsSafe(time, fighter)
  for _, has in ipairs(Lasting(time, fighter)) do
    for _, effect in ipairs(has.buff.ban or {}) do
      if effect == kSafe then return true end
    end
  end
end
function Fight:Bewitch(time, from, target, action)
  for _, chance in ipairs(action.bufflist or {}) do
    local buff, to = ConfBuff[tonumber(chance.buffid)], chance.buff_target == 1 and target or from
    local sticks = to.health > 0 and buff.effect_type ~= 3 and math.random() < chance.buff_pro
    if sticks and not (buff.effect_type == kBad and IsSafe(time, to)) then
      to.waits = nil  -- whoever waits comes when somebody does something about it
      self:Tell(time, to, "gets", buff.id, buff.keep_time, from.name)
      if buff.iscontrol and buff.iscontrol ~= kSheep then Stop(time, to) end
      if buff.iscontrol then to.free = math.max(to.free, time + buff.keep_time) end
      if buff.iscontrol == kBubble then to.lands = time + buff.keep_time + kFall end
      for _, effect in ipairs(buff.ban or {}) do
        if effect == kBreak then to.cast = nil end
      end
      local had = to.buffs[buff.id]
      local count = buff.rule == kStacks and had and had.ends > time and had.count + 1 or 1
      to.buffs[buff.id] = { buff = buff, from = from, ends = time + buff.keep_time, count = count }
      for i = 1, buff.single_time and buff.keep_time // buff.single_time or 0 do
        self:Later(time + i * buff.single_time, function(now) self:Repeat(now, from, to, buff) end)
      end
    end
  end
end

--- Something that is `owner`'s flies from one fighter to another, and may jump on to neighbours of that one.
function Fight:Shoot(time, owner, from, target, action, jumps)
  self:Tell(time, from, "shoots", target.name, action.id)
  self:Later(time + Distance(from, target) / action.bullet_speed, function(now)
    if target.health <= 0 then return end
    self:Hit(now, owner, target, action, (action.tan_add or 0) * ((action.tan_max or 0) - jumps))
    self:Bewitch(now, owner, target, action)
    for _, other in ipairs(jumps > 0 and self:Standing(target.side) or {}) do
      if other ~= target and Distance(other, target) <= action.tan_radius then
        return self:Shoot(now, owner, target, other, action, jumps - 1)
      end
    end
  end)
end

--- What a skill does, some time after its cast.
function Fight:Act(time, from, target, action)
  if from.health <= 0 then return end
  if action.damage_type == kHeals then
    local weakest = self:Standing(from.side, function(friend) return friend.health / friend.most end)
    for i = 1, math.min(action.number, #weakest) do
      local to = action.target == 0 and from or weakest[i]
      self:Heal(time, from, to, action.damage_act1, action.id)
      GainRage(to, action.energy_send)
      self:Bewitch(time, from, to, action)
    end
  elseif action.bullet_type == 1 then
    if target.health <= 0 then return end
    self:Shoot(time, from, from, target, action, action.tan_max or 0)
  elseif action.damage_type then
    local middle = PlaceAt(time, action.start_point == 1 and from or target)
    local function Away(other) return Distance(middle, PlaceAt(time, other)) end
    local near = self:Standing(3 - from.side, Away)
    for i = 1, math.min(action.number, #near) do
      if Away(near[i]) > action.range_element1 + kWidth then break end
      self:Hit(time, from, near[i], action)
      self:Bewitch(time, from, near[i], action)
    end
  elseif action.target == kMates then
    for _, friend in ipairs(self:Standing(from.side)) do
      if friend ~= from then self:Bewitch(time, from, friend, action) end
    end
  end
end

function Fight:Cast(time, from, target, skill)
  if skill == from.active then from.rage = 0 else from.ready = time + skill.cd end
  from.free = time + skill.keep_time
  self:Tell(time, from, "casts", skill.id, skill.target == 4 and target.name or from.name)
  local group, cast = skill.action_groups[1], {}
  from.cast = cast  -- until it is broken off
  local ahead = skill.freez == 1 and skill.frzeffect_time or 0  -- the caster moves while the fight stands still
  for i, delay in ipairs(group.single_time) do
    self:Later(time + math.max(delay - ahead, 0), function(now)
      if from.cast == cast then self:Act(now, from, target, ConfAction[group.single_action[i]]) end
    end)
  end
end

function Fight:IsFree(place, fighter, target)
  for _, other in ipairs(self.fighters) do
    local isThere = other ~= fighter and other ~= target and other.health > 0
    if isThere and Distance(place, other) < kRoom then return false end
  end
  return true
end
--- Up to the target, as near as the skill asks for and both have room, beside whoever stands there.
function Fight:Run(time, fighter, target, reach)
  local near = math.min(math.max(0.8 * reach, 0.9 * (fighter.radius + target.radius)), reach)
  local straight = math.atan(fighter.z - target.z, fighter.x - target.x)
  local place
  for try = 0, 12 do  -- to one side and to the other, farther each time
    local angle = straight + (-1) ^ try * ((try + 1) // 2) * kRoom / 2 / near
    place = { x = target.x + near * math.cos(angle), z = target.z + near * math.sin(angle) }
    if self:IsFree(place, fighter, target) then break end
  end
  fighter.free = time + Distance(fighter, place) / kSpeed
  fighter.way = { x = fighter.x, z = fighter.z, starts = time, ends = fighter.free }
  fighter.x, fighter.z = place.x, place.z
  self:Tell(time, fighter, "runs", fighter.x, fighter.z)
end

--- What a fighter does next.
function Fight:Choose(time, fighter)
  if fighter.health <= 0 or fighter.waits or math.max(fighter.free, fighter.lands) > time then return end
  local target = self:Aim(fighter, fighter.normal)
  if not target then return end
  local reach = fighter.normal.distance + 0.5
  if Distance(fighter, target) > reach + 0.1 then return self:Run(time, fighter, target, reach) end
  local blow = time + (fighter.normal.action_groups[1].single_time[1] or 0)
  if Distance(fighter, PlaceAt(blow, target)) > reach + 0.1 then return end  -- it is still coming
  if fighter.active and fighter.rage >= kRage then
    return self:Cast(time, fighter, fighter.active.rules and self:Aim(fighter, fighter.active) or target, fighter.active)
  end
  if fighter.ready <= time then self:Cast(time, fighter, target, fighter.normal) end
end

--- Whoever follows a boss sees no point in it any more.
function Fight:Disband(time)
  for _, boss in ipairs(self.fighters) do
    for _, mate in ipairs(boss.leads and boss.health <= 0 and self:Standing(boss.side) or {}) do
      if mate.follows then
        mate.health = 0
        self:Tell(time + kGoes, mate, "falls", boss.name)
      end
    end
  end
end

--- Everybody is there, and nothing has happened yet.
local function Begin(fight)
  local course = setmetatable({ fighters = {}, story = {}, agenda = {}, lead = fight.lead or 1 }, Fight)
  course:Join(fight.heroes, 1)
  course:Join(fight.enemies, 2)
  return course
end

--- Whom everybody goes for as a fight begins: { from, to }, lines of it, the heroes first. Who waits goes for nobody.
function Referee.Aims(fight)
  local course, aims = Begin(fight), {}
  for _, fighter in ipairs(course.fighters) do
    local prey = not fighter.waits and course:Aim(fighter, fighter.normal)
    if prey then aims[#aims + 1] = { from = fighter.line, to = prey.line } end
  end
  return aims
end

function Referee.Decide(fight)
  local course = Begin(fight)
  local time = 0
  while time < (fight.limit or kSeconds) and course:Standing(1)[1] and course:Standing(2)[1] do
    time = time + kStep
    while course.agenda[1] and course.agenda[1].time <= time do
      local due = table.remove(course.agenda, 1)
      due.action(due.time)
    end
    course:Disband(time)
    for _, fighter in ipairs(course.fighters) do course:Choose(time, fighter) end
  end
  for i, line in ipairs(fight.heroes) do line.left = course.fighters[i].health / course.fighters[i].most end
  fight.story, fight.won = course.story, course:Standing(2)[1] == nil
  return fight
end

return Referee
