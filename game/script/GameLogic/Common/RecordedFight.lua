-- Shows fights that are written down in Fights/: RecordedFight.Watch("Toll"). They say who is there, and then line by
-- line what happens: the second in which it does, who acts, and how. Hit points, rage and deaths follow from that.
--
--   { 1.2, "Brannor", "runs", -1, 0 }          to that place
--   { 2, "Brannor", "casts", 100101, "Toad" }  a skill (ConfSkill), at somebody
--   { 2.3, "Brannor", "hits", "Toad", 180, 1 } for so much; looks as that ConfTriggerAnimation
--   { 2.3, "Ulm", "heals", "Brannor", 240, 6 }
--   { 2.3, "Sirelle", "shoots", "Toad", 3 }    what flies comes from that ConfAction
--   { 2.3, "Toad", "dodges" }
--   { 2.4, "Sirelle", "aims", "Toad" }        at somebody else than before
--   { 2.5, "Brannor", "gets", 1, 6, "Ulm" }    a buff (ConfBuff), for so many seconds, from somebody
--   { 9.1, "Squire", "falls", "Captain Rust" } by itself, since somebody else has fallen
require("GameLogic/Common/Player")
require("GameLogic/Net/Message")
require("GameConfig/Data/ConfAction")
require("GameConfig/Data/ConfBuff")
require("GameConfig/Data/ConfCommonParam")
require("GameConfig/Data/ConfHero")
require("GameConfig/Data/ConfSkill")
require("GameConfig/Data/ConfTriggerAnimation")
RecordedFight = RecordedFight or {}

--- How the latest fight goes: its name, whether the player's side wins, the seconds that it takes, which heroes (ConfHero)
--- are in it, what they wear, how much health each one has taken from the others (`dealt`) and given back (`mended`), how many
--- of them fall, how the boss is called if not as in ConfHero, and its `limit`: the seconds after which it wins.
RecordedFight.course = RecordedFight.course or { seconds = 0, heroes = {}, outfits = {}, dealt = {}, mended = {}, fallen = 0 }

local kStart, kReport = 2221, 2229  -- messages to the host
local kFrame = tonumber(ConfCommonParam[16].param1)  -- seconds
local kRage = tonumber(ConfCommonParam[11].param1)
local kMonster = 2      -- kind of fighter (ConfHero) of whoever comes along, whoever they are at home
local kFall = 0.5       -- seconds in which the last one falls
local kBond = 2         -- end_type of buffs that go when their sender falls
local kLastBlow = 0.15  -- seconds between the blow that kills and the fall; over the dead no number appears

local nothing = {}

local function Thousandths(value)
  return math.floor(value * 1000 + 0.5)
end

--- The actions of the host, by the words of the text. Each gets the fight, who acts, and the rest of the line.
local words = {}

--- Numbers 1 to 7 are fields of an action: its type, whom it is about, who acts, its parameters.
local function Act(fight, type, target, actor, ...)
  local action = { { 1, type }, { 2, target.id }, { 3, actor.id } }
  for _, parameter in ipairs({ ... }) do action[#action + 1] = { 4, parameter } end
  action[#action + 1] = { 6, fight.delay }
  fight.actions[#fight.actions + 1] = { 1, action }
end

local function SetRage(fight, fighter, rage)
  fighter.rage = math.min(math.max(rage, 0), kRage)
  fight.rages[fighter] = true
end

--- Ends the buffs of a fighter that are meant.
local function EndBuffs(fight, fighter, isMeant)
  for key, has in pairs(fighter.buffs) do
    if isMeant(has) then
      fighter.buffs[key] = nil
      Act(fight, 8, fighter, fighter, has.id)
    end
  end
end

function words.runs(fight, actor, x, z)
  fight.walks = fight.walks + 1
  Act(fight, 100, actor, actor, fight.walks, Thousandths(x), Thousandths(z))
end
function words.casts(fight, actor, skill, target)
  local row = ConfSkill[skill] or error("there is no skill " .. tostring(skill), 0)
  if row.isnormal == 2 then SetRage(fight, actor, 0) end
  Act(fight, 105, fight:Find(target or actor.name), actor, skill, row.freez or 0, skill)
end
function words.hits(fight, actor, target, damage, action)
  target = fight:Find(target)
  if target.health == 0 then error(target.name .. " has fallen already", 0) end
  actor.dealt = actor.dealt + math.min(damage, target.health)
  target.health = math.max(target.health - damage, 0)
  Act(fight, 3, target, actor, damage, target.health, action, 0, 0)
  local row = ConfAction[action] or nothing  -- 0 for what hurts by itself
  SetRage(fight, actor, actor.rage + (row.energy_get or 0))
  SetRage(fight, target, target.rage + (row.energy_send or 0))
  local look = ConfTriggerAnimation[action] or nothing
  if look.floating then target.lands = fight.now + (look.floating_uptime or 0) + (look.floating_downtime or 0) end
  if target.health > 0 then return end
  -- Nobody dies in the air: a bubble bursts before, and whoever was thrown up lands.
  EndBuffs(fight, target, function() return true end)
  fight:Later(math.max(kLastBlow, target.lands - fight.now), target, "falls", actor)
end
function words.falls(fight, actor, killer)
  if type(killer) == "string" then actor.health, killer = 0, fight:Find(killer) end
  for _, fighter in pairs(fight.fighters) do
    EndBuffs(fight, fighter, function(has) return fighter == actor or has.bond == actor end)
  end
  Act(fight, 4, actor, killer, 0)
end
function words.heals(fight, actor, target, amount, action)
  target = fight:Find(target)
  amount = math.min(amount, target.most - target.health)  -- nobody gets better than well
  target.health, actor.mended = target.health + amount, actor.mended + amount
  SetRage(fight, target, target.rage + ((ConfAction[action] or nothing).energy_send or 0))
  Act(fight, 5, target, actor, amount, target.health, action)
end
function words.shoots(fight, actor, target, action)
  fight.bullets = fight.bullets + 1
  Act(fight, 19, fight:Find(target), actor, action, fight.bullets)
end
function words.dodges(fight, actor)
  Act(fight, 6, actor, actor)
end
function words.aims(fight, actor, target)
  Act(fight, 31, fight:Find(target), actor)
end
--- A buff that is there already is renewed, and stacked if its rule is 1. Those of rule 0 lie side by side.
function words.gets(fight, actor, buff, seconds, from)
  local row, sender = ConfBuff[buff] or nothing, fight:Find(from or actor.name)
  local key = row.rule == 0 and fight.line or buff
  local has = actor.buffs[key]
  if not has then
    fight.buffs = fight.buffs + 1
    has = { id = fight.buffs, count = 0 }
    actor.buffs[key] = has
  end
  has.line, has.count = fight.line, row.rule == 1 and has.count + 1 or 1
  has.bond = row.end_type == kBond and sender
  Act(fight, 7, actor, sender, has.id, buff, Thousandths(seconds), has.count)
end
--- The buff of that line, unless it was renewed later or somebody's fall has ended it.
function words.loses(fight, actor, line)
  EndBuffs(fight, actor, function(has) return has.line == line end)
end

--- The lines by their time, and between them the ends of buffs. None keeps the fight going long after its last line.
local function Sorted(story)
  local lines, place, last = {}, {}, 0
  for _, line in ipairs(story) do last = math.max(last, line[1]) end
  local function Add(line)
    lines[#lines + 1], place[line] = line, #lines
  end
  for _, line in ipairs(story) do
    Add(line)
    if line[3] == "gets" then Add({ math.min(line[1] + line[5], last + kFall), line[2], "loses", line }) end
  end
  table.sort(lines, function(a, b)
    if a[1] ~= b[1] then return a[1] < b[1] end
    return place[a] < place[b]
  end)
  return lines
end

local Fight = {}
Fight.__index = Fight

function Fight:Find(name)
  return self.fighters[name] or error("nobody in this fight is called " .. tostring(name), 0)
end

--- Adds a line to those that are still to come.
function Fight:Later(seconds, fighter, ...)
  local time, place = self.now + seconds, #self.lines + 1
  while self.lines[place - 1][1] > time do place = place - 1 end
  table.insert(self.lines, place, { time, fighter.name, ... })
end

--- One fighter as the host knows it, turned by so many degrees.
function Fight:Join(line, turn)
  local row = ConfHero[line.hero] or error(self.name .. ": there is no hero " .. tostring(line.hero), 0)
  local name = line.name or row.short_name
  self.count = self.count + 1
  local fighter = { id = self.count, name = name, rage = line.rage or 0, buffs = {}, lands = 0, dealt = 0, mended = 0 }
  fighter.most = line.health or Player.Strength({ id = line.hero }, line.level).health
  fighter.health = fighter.most
  self.fighters[name] = fighter
  local unhurt = line.unhurt or fighter.most  -- how long its bar is; in the fight, nobody gets better than it came
  local function Value(kind, value) return { 3, { { 1, kind }, { 2, Thousandths(value) } } } end
  return { 1, {
    { 1, fighter.id }, { 2, line.hero }, Value(10, unhurt), Value(1000, fighter.health), Value(490, fighter.rage),
    Value(70, 4), { 5, 1 }, { 6, line.level }, { 8, Thousandths(line.place[1]) }, { 9, Thousandths(line.place[2]) },
    { 11, turn }, { 13, line.follows and kMonster or row.character_type or 0 }, { 14, fighter.id }, { 19, line.outfit or 0 },
    { 12, line.size or 1, "float" } } }
end
function Fight:Team(lines, turn)
  local team = {}
  for i, line in ipairs(lines) do team[i] = self:Join(line, turn) end
  return team
end

--- The host starts a frame of a report at its time, and each of its actions after a delay.
function Fight:Frames(story)
  local frames, number = {}, nil
  local function Close()
    if not number then return end
    local frame = self.actions
    frame[#frame + 1] = { 2, number }
    for fighter in pairs(self.rages) do frame[#frame + 1] = { 3, { { 1, fighter.id }, { 4, fighter.rage } } } end
    frames[#frames + 1] = { 2, frame }
  end
  self.lines = Sorted(story)
  for _, line in ipairs(self.lines) do
    local time, name, word = table.unpack(line)
    self.now, self.line = time, line
    local here = math.floor(time / kFrame + 0.001)
    if here ~= number then
      Close()
      number, self.actions, self.rages = here, {}, {}
    end
    if word ~= "loses" and word ~= "falls" then self.seconds = time end  -- buffs may outlast the fight
    self.delay = Thousandths(math.max(time - here * kFrame, 0))
    local done, problem = pcall(function()
      local act = words[word] or error("there is no word " .. tostring(word), 0)
      act(self, self:Find(name), table.unpack(line, 4))
    end)
    if not done then error(self.name .. " at second " .. time .. ": " .. problem, 0) end
  end
  Close()
  return frames
end

function Fight:Course(text)
  local course = {
    name = text.name, boss = text.boss, won = text.won, seconds = self.seconds, limit = text.limit, heroes = {},
    outfits = {}, dealt = {}, mended = {}, fallen = 0,
  }
  for i, line in ipairs(text.heroes) do course.heroes[i], course.outfits[i] = line.hero, line.outfit or 0 end
  for _, fighter in pairs(self.fighters) do
    if fighter.id <= #text.heroes then  -- they have joined first
      course.dealt[fighter.id], course.mended[fighter.id] = fighter.dealt, fighter.mended
      course.fallen = course.fallen + (fighter.health == 0 and 1 or 0)
    end
  end
  return course
end

--- The two messages that the server would send of such a fight, and its course.
function RecordedFight.Read(text)
  local fight = setmetatable(
    { name = text.name, fighters = {}, count = 0, walks = 0, bullets = 0, buffs = 0, seconds = 0 }, Fight)
  local heroes, enemies = fight:Team(text.heroes, 0), fight:Team(text.enemies, 180)
  local start = { { 1, text.name }, { 2, heroes }, { 3, enemies }, { 4, text.map }, { 6, -1 } }
  local report = fight:Frames(text.story)
  local course = fight:Course(text)
  for id, damage in ipairs(course.dealt) do  -- among the winners, whoever has done most stands first
    report[#report + 1] = { 17, { { 2, id }, { 4, damage } } }
  end
  for _, field in ipairs({ { 1, text.name }, { 5, text.map }, { 6, text.won }, { 10, -1 }, { 16, text.group or 0 } }) do
    report[#report + 1] = field
  end
  return Message.Write(start), Message.Write(report), course
end

--- Whoever clicks twice still fights once.
function RecordedFight.IsOn()
  return Game.Logic.Fight.ActionReportManager.GetInstance().fightReportId ~= ""
end

--- As if it came from the server.
function RecordedFight.Show(text)
  local start, report, course = RecordedFight.Read(text)
  RecordedFight.course = course
  local net = Game.Common.Net.NetManager.GetInstance()
  net.enableLocalService = true  -- which agrees to the map
  net:Send(kStart, start)
  net:Send(kReport, report)
end

--- One of those in Fights/.
function RecordedFight.Watch(name)
  package.loaded["Fights/" .. name] = nil  -- it may have been changed
  RecordedFight.Show(require("Fights/" .. name))
end

return RecordedFight
