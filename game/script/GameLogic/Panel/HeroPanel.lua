-- The hero whom the player has chosen.
require("GameLogic/Common/Finger")
require("GameLogic/Common/Stage")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Player")
require("GameLogic/Common/Words")
require("GameConfig/Data/ConfBuffPerform")
require("GameConfig/Data/ConfSkill")
local panels = Game.Common.GameUIManager.GetInstance()
local HeroPanel = {}

local GEUpdateMoney = 5

function HeroPanel:OnStart()
  Finger.Hold(self.levelUp, function() return self:LevelUp() end)
  self.tabs.onClick = function(index) self:ShowTab(index) end
  self.onLink = function(kind, id)
    Util.Click()
    if kind == Words.buff then self:ShowNote(ConfBuff[id]) end
  end
end

function HeroPanel:OnRegisterEvent()
  self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, GEUpdateMoney, function() self:ShowCoins() end)
end
function HeroPanel:ShowCoins()
  self.coins.text = Player.Write(Player.coins)
end

function HeroPanel:OnShow()
  self:OnClose()
  ExUIRichCommon.LinkClickHandler:Add(self.onLink)
  self.hero = Player.heroes[Player.chosen]
  local row = ConfHero[self.hero.id]
  self.title.text, self.words.text = Say(row.name), Say(row.desc)
  Stage.WhenThere(self.picture, function() self.picture:ShowAvatar(Outfits.Model(self.hero)) end)
  self.race.spriteName, self.job.spriteName = "race_" .. row.race, "job_" .. row.job
  local stars = self.stars.transform
  for i = 0, 4 do
    local star = stars:GetChild(i).object
    star:SetActive(i < row.star)
    star:SetLocalPositionX((i - (row.star - 1) / 2) * 34)
  end
  self:ShowSkill(self.skill1, ConfSkill[row.skill_normal])
  self:ShowSkill(self.skill2, ConfSkill[row.skill_active])
  self:ShowLevel()
  self:ShowCoins()
end

function HeroPanel:ShowSkill(line, skill)
  local parts = line.transform
  parts:Find("icon").object:GetComponent(Engine.UI.Sprite).spriteName = skill.icon
  parts:Find("title").object:GetComponent(Engine.UI.Label).text = Say(skill.name)
  parts:Find("hint").object:GetComponent(Engine.UI.Label).text = Say(Player.kCasts[skill.isnormal])
  parts:Find("words").object:GetComponent(NewUIRichLabel).text = Words.Describe(skill, skill.des)
end

function HeroPanel:ShowNote(buff)
  self.noteTitle.text = Say(buff.name)
  self.noteWords.text = Words.Describe(buff, ConfBuffPerform[buff.performid[1]].dec)
  self.note:SetActive(true)
end
function HeroPanel:OnClickNote() self.note:SetActive(false) end
function HeroPanel:OnClose()
  ExUIRichCommon.LinkClickHandler:Remove(self.onLink)
  self.note:SetActive(false)
end

function HeroPanel:ShowLevel()
  local hero = self.hero
  local now, later = Player.Strength(hero, hero.level), Player.Strength(hero, hero.level + 1)
  self.level.text, self.experience.value = Say("Level {0}", hero.level), hero.experience
  self.health.text, self.attack.text = Player.Write(now.health), Player.Write(now.attack)
  self.defence.text, self.price.text = Player.Write(now.defence), Player.Write(Player.Price(hero))
  self.growthText.text = Say("Health  +{0}\nAttack  +{1}\nDefence  +{2}", later.health - now.health,
    later.attack - now.attack, later.defence - now.defence)
end

function HeroPanel:ShowTab(index)
  self.skills:SetActive(index == 0)
  self.growth:SetActive(index == 1)
end

function HeroPanel:LevelUp()
  if not Player.LevelUp(self.hero) then return false end
  self:ShowLevel()
  if not Util.IsDoubled("level_up") then Game.Common.Sound.SoundManager.GetInstance():PlaySound("level_up") end
  return true
end
function HeroPanel:OnClickShow()
  panels:ShowPanel("hero_show_panel", true)
end
function HeroPanel:OnClickNext()
  Player.chosen = Player.chosen % #Player.heroes + 1
  self:OnShow()
end

return HeroPanel
