-- A hero by the fire: the board turns under a finger, a tap is answered, and the wardrobe has something else to wear.
require("GameLogic/Common/Finger")
require("GameLogic/Common/Stage")
require("GameLogic/Common/Outfits")
require("GameLogic/Common/Voices")
require("GameConfig/Data/ConfSkill")
local HeroShowPanel = {}

local white, faint = { r = 1, g = 1, b = 1, a = 1 }, { r = 1, g = 1, b = 1, a = 0.4 }

function HeroShowPanel:OnStart()
  Finger.Hold(self.levelUp, function() return self:LevelUp() end)
  self.show.OnClickAvatarEvent = function() self.remark.text = Voices.Answer(self.hero.id) end
end

function HeroShowPanel:OnShow()
  Stage.Enter()
  self:ShowHero(Player.chosen)
end
function HeroShowPanel:OnClose()
  Stage.Leave()
end

function HeroShowPanel:ShowHero(place)
  Player.chosen, self.hero = place, Player.heroes[place]
  local row = ConfHero[self.hero.id]
  self.title.text, self.motto.text = Say(row.name), Say(row.desc)
  self.race.spriteName, self.job.spriteName = "race_" .. row.race, "job_" .. row.job
  self.kind.text = Say(Player.kJobs[row.job])
  local stars = self.stars.transform
  for i = 0, 4 do stars:GetChild(i).object:GetComponent(Engine.UI.Sprite).spriteName = i < row.star and "star" or "star_off" end
  self:ShowSkill(self.skill1, ConfSkill[row.skill_normal])
  self:ShowSkill(self.skill2, ConfSkill[row.skill_active])
  self.remark.text = Say("Drag to turn. Tap to annoy.")
  self.coat.color = Outfits.HasAny(self.hero) and white or faint
  self:ShowOffer()
  self:ShowLevel()
  self.show:ShowAvatarByTemplateId(Outfits.Model(self.hero))
end

function HeroShowPanel:ShowSkill(line, skill)
  local parts = line.transform
  parts:Find("icon").object:GetComponent(Engine.UI.Sprite).spriteName = skill.icon
  parts:Find("title").object:GetComponent(Engine.UI.Label).text = Say(skill.name)
  parts:Find("hint").object:GetComponent(Engine.UI.Label).text = Say(Player.kCasts[skill.isnormal])
end

function HeroShowPanel:ShowLevel()
  local hero = self.hero
  local now = Player.Strength(hero, hero.level)
  self.level.text, self.experience.value = Say("Level {0}", hero.level), hero.experience
  self.health.text, self.attack.text = Player.Write(now.health), Player.Write(now.attack)
  self.defence.text, self.price.text = Player.Write(now.defence), Player.Write(Player.Price(hero))
end

function HeroShowPanel:OnClickBefore()
  self:ShowHero((Player.chosen - 2) % #Player.heroes + 1)
end
function HeroShowPanel:OnClickNext()
  self:ShowHero(Player.chosen % #Player.heroes + 1)
end

function HeroShowPanel:OnClickOutfits()
  if Util.IsDoubled("outfits") then return end
  if not Outfits.HasAny(self.hero) then return Util.Tell("Clothes hang here and at the fair. Bosses leave theirs", "coat") end
  Outfits.Next(self.hero)
  self.show:ShowAvatarByTemplateId(Outfits.Model(self.hero))
  self.show:PlayAnimation("cast")
end

--- Something that the wardrobe lacks, and its price.
function HeroShowPanel:ShowOffer()
  local outfit, money, price = Outfits.Offer(self.hero.id)
  self.offer:SetActive(outfit ~= nil)
  if not outfit then return end
  self.clothes.spriteName, self.money.spriteName = Player.Picture { outfit = outfit }, money
  self.cost.text = Player.Write(price)
end
function HeroShowPanel:OnClickOffer()
  local outfit, money, price = Outfits.Offer(self.hero.id)
  local has = money == "coin" and Player.coins or Player.gems
  local words = money == "coin" and "It costs {0} coins. You have {1}." or "It costs {0} gems. You have {1}."
  words = Say(words, Player.Write(price), Player.Write(has))
  if price > has then return Util.Tell(words, money) end
  Util.Offer(Say("Something for {0}", Player.NameOf(self.hero.id)), words, "Take it", function()
    if money == "coin" and not Player.Spend(price) then return end  -- a second finger may have bought levels
    if money == "gem" then Player.Receive(0, -price) end
    Outfits.Bring(outfit)
    self:ShowHero(Player.chosen)
    self.show:PlayAnimation("cast")
    Game.Common.Sound.SoundManager.GetInstance():PlaySound("level_up")
  end)
end

function HeroShowPanel:LevelUp()
  if not Player.LevelUp(self.hero) then return false end
  self:ShowLevel()
  if not Util.IsDoubled("level_up") then self.show:AttachEffect(0, "level_up") end
  return true
end

return HeroShowPanel
