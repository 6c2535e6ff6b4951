-- One of the player's heroes; its place among them comes with the panel.
require("GameLogic/Common/Player")
require("GameConfig/Data/ConfHero")
require("GameConfig/Data/ConfSkill")
local HeroPanel = {}

local hints = { [1] = "Whenever it is ready", [2] = "With full rage" }

function HeroPanel:OnStart()
  self.tabs.onClick = function(index) self:ShowTab(index) end
end

function HeroPanel:OnShow(place)
  self.place = place or 1
  self.hero = Player.heroes[self.place]
  local row = ConfHero[self.hero.id]
  self.title.text, self.words.text = row.name, row.desc
  self.picture.spriteName = Player.Picture(self.hero)
  self.race.spriteName, self.job.spriteName = "race_" .. row.race, "job_" .. row.job
  local stars = self.stars.transform
  for i = 0, 4 do
    local star = stars:GetChild(i).object
    star:SetActive(i < row.star)
    star:SetLocalPositionX(-280 + (i - (row.star - 1) / 2) * 34)
  end
  self:ShowSkill(self.skill1, ConfSkill[row.skill_normal])
  self:ShowSkill(self.skill2, ConfSkill[row.skill_active])
  self:ShowLevel()
end

function HeroPanel:ShowSkill(line, skill)
  local parts = line.transform
  parts:Find("icon").object:GetComponent(Engine.UI.Sprite).spriteName = skill.icon
  parts:Find("title").object:GetComponent(Engine.UI.Label).text = skill.name
  parts:Find("hint").object:GetComponent(Engine.UI.Label).text = hints[skill.isnormal]
end

function HeroPanel:Price()
  return 20 * self.hero.level + 160
end

function HeroPanel:ShowLevel()
  local hero = self.hero
  local now, later = Player.Strength(hero, hero.level), Player.Strength(hero, hero.level + 1)
  self.level.text, self.experience.value = "Level " .. hero.level, hero.experience
  self.health.text, self.attack.text = Player.Write(now.health), Player.Write(now.attack)
  self.defence.text, self.price.text = Player.Write(now.defence), Player.Write(self:Price())
  self.growthText.text = string.format("Health  +%d\nAttack  +%d\nDefence  +%d", later.health - now.health,
    later.attack - now.attack, later.defence - now.defence)
end

function HeroPanel:ShowTab(index)
  self.skills:SetActive(index == 0)
  self.growth:SetActive(index == 1)
end

function HeroPanel:OnClickLevelUp()
  if not Player.Spend(self:Price()) then return end
  self.hero.level, self.hero.experience = self.hero.level + 1, 0
  self:ShowLevel()
  local name = ConfHero[self.hero.id].short_name
  Game.Common.MessageCodeManager.GetInstance():ShowMessage(1, Player.Parameter(name), Player.Parameter(tostring(self.hero.level)))
end
function HeroPanel:OnClickNext()
  self:OnShow(self.place % #Player.heroes + 1)
end

return HeroPanel
