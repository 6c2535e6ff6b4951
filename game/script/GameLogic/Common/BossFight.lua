-- The player's line against the boss of the road. Everybody hits as often as their normal skill allows; hits give rage,
-- and full rage pays for the active skill.
require("GameLogic/Common/Player")
require("GameConfig/Data/ConfHero")
require("GameConfig/Data/ConfSkill")
BossFight = BossFight or {}
BossFight.__index = BossFight

local kBoss, kToughness = 2006, 5
local kSeconds, kRage = 90, 12
local kEnemies, kTeam = 4, 3  -- whom a skill is for
local kStrong, kHeals = 4, 0.3

local function Fighter(id, level, toughness)
  local row, now = ConfHero[id], Player.Strength({ id = id }, level)
  local normal = ConfSkill[row.skill_normal]
  return {
    id = id, name = row.name, level = level, attack = now.attack, defence = now.defence, normal = normal,
    active = ConfSkill[row.skill_active], health = now.health * toughness, most = now.health * toughness, rage = 0,
    wait = normal.cd,
  }
end

function BossFight.New()
  local fight = setmetatable({ left = kSeconds, speed = 1, auto = true, heroes = {} }, BossFight)
  fight.boss = Fighter(kBoss, Player.level, kToughness)
  local line = Player.formation and next(Player.formation) and Player.formation or Player.heroes
  for slot = 1, 5 do
    local hero = line[slot]
    if hero then
      local fighter = Fighter(hero.id, hero.level, 1)
      fighter.hero = hero
      fight.heroes[#fight.heroes + 1] = fighter
    end
  end
  return fight
end

local function Hit(from, to, factor)
  local kept = math.max(1 - to.defence / (20 * from.level + 200), 0.1)
  to.health = math.max(to.health - from.attack * factor * kept, 0)
end

--- The best of those who stand; nil when nobody does.
function BossFight:Find(isBetter)
  local found
  for _, hero in ipairs(self.heroes) do
    if hero.health > 0 and (not found or isBetter(hero, found)) then found = hero end
  end
  return found
end
local function IsWeaker(a, b)
  return a.health / a.most < b.health / b.most
end
--- Warriors and thieves are.
local function IsAhead(a, b)
  return ConfHero[a.id].job < ConfHero[b.id].job
end

--- Nothing happens without full rage.
function BossFight:Cast(hero)
  if self:IsOver() or hero.health <= 0 or hero.rage < 100 then return end
  hero.rage = 0
  if hero.active.target == kEnemies then return Hit(hero, self.boss, kStrong) end
  local helped = hero.active.target == kTeam and self:Find(IsWeaker) or hero
  helped.health = math.min(helped.health + helped.most * kHeals, helped.most)
end

function BossFight:IsOver()
  return self.boss.health <= 0 or self.left <= 0 or not self:Find(IsAhead)
end

function BossFight:Update(seconds)
  if self.paused or self:IsOver() then return end
  seconds = seconds * self.speed
  self.left = math.max(self.left - seconds, 0)
  for _, hero in ipairs(self.heroes) do
    hero.wait = hero.wait - seconds
    if hero.health > 0 and hero.wait <= 0 then
      hero.wait = hero.wait + hero.normal.cd
      hero.rage = math.min(hero.rage + kRage, 100)
      Hit(hero, self.boss, 1)
    end
    if self.auto then self:Cast(hero) end
  end
  self.boss.wait = self.boss.wait - seconds
  local target = self:Find(IsAhead)
  if target and self.boss.health > 0 and self.boss.wait <= 0 then
    self.boss.wait = self.boss.wait + self.boss.normal.cd
    Hit(self.boss, target, 1)
  end
end

--- What the result panel shows. The heroes learn, and the player takes what was found.
function BossFight:Finish()
  local won, fallen = self.boss.health <= 0, 0
  local result = { heroes = {} }
  for i, fighter in ipairs(self.heroes) do
    if fighter.health <= 0 then fallen = fallen + 1 end
    local hero, learned = fighter.hero, won and 0.12 or 0.03
    hero.experience = hero.experience + learned
    local rises = hero.experience >= 1
    if rises then hero.level, hero.experience = hero.level + 1, hero.experience - 1 end
    result.heroes[i] = { hero.id, hero.experience, math.floor(learned * 1000), rises and hero.level or nil }
  end
  result.title = won and "The road is clear" or "The stone stays"
  result.words = string.format("%d seconds. %s", math.ceil(kSeconds - self.left),
    fallen == 0 and "Nobody cried." or fallen == 1 and "One needs a rest." or fallen .. " need a rest.")
  result.says = won and "Who taught you to dodge?" or "It has time. We had none."
  result.stars = won and math.max(3 - fallen, 1) or 0
  local coins, gems = won and 1860 or 120, won and 5 or 0
  Player.coins, Player.gems = Player.coins + coins, Player.gems + gems
  result.found = { { "coin", coins }, won and { "gem", gems } or nil }
  return result
end

return BossFight
