-- A fight while it goes on: the boss, the heroes, and what the player may do about it.
require("GameLogic/Common/BossFight")
require("GameLogic/Common/SafeArea")
local panels = Game.Common.GameUIManager.GetInstance()
local BattlePanel = {}

local GEOnGameViewChanged = 1500
local milk, shade = { r = 1, g = 1, b = 1, a = 1 }, { r = 0.45, g = 0.4, b = 0.5, a = 1 }

local function Part(line, name, class)
  return line.transform:Find(name).object:GetComponent(class)
end

function BattlePanel:OnStart()
  self.cards = {}
  for i = 1, 5 do
    local card = self["hero" .. i]
    self.cards[i] = {
      object = card, frame = Part(card, "frame", Engine.UI.Sprite), portrait = Part(card, "portrait", Engine.UI.Sprite),
      skill = Part(card, "skill", Engine.UI.Sprite), health = Part(card, "health", Engine.UI.ProgressBar),
      rage = Part(card, "rage", Engine.UI.ProgressBar),
    }
  end
end

function BattlePanel:OnRegisterEvent()
  self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, GEOnGameViewChanged, function() self:Adapt() end)
end
function BattlePanel:Adapt()
  SafeArea.Apply(self, { self.left }, { self.right })
end

function BattlePanel:OnShow()
  self:Adapt()
  self.fight = BossFight.New()
  self.name.text = self.fight.boss.name
  for i, card in ipairs(self.cards) do
    local hero = self.fight.heroes[i]
    card.object:SetActive(hero ~= nil)
    if hero then
      card.portrait.spriteName = Player.Picture(hero)
      card.skill.spriteName = hero.active.icon
    end
  end
  self:ShowFight()
end

function BattlePanel:ShowFight()
  local fight = self.fight
  local left, share = math.ceil(fight.left), fight.boss.health / fight.boss.most
  self.time.text = string.format("%d:%02d", left // 60, left % 60)
  self.bossHealth.value, self.share.text = share, math.ceil(share * 100) .. "%"
  self.autoText.text, self.speedText.text = fight.auto and "Auto" or "By hand", fight.speed .. "×"
  for i, hero in ipairs(fight.heroes) do
    local card, ready = self.cards[i], hero.rage >= 100 and hero.health > 0
    card.health.value, card.rage.value = hero.health / hero.most, hero.rage / 100
    card.portrait.color = hero.health > 0 and milk or shade
    card.frame.spriteName = ready and "card_on" or "card"
    card.skill.object:SetActive(ready)
    card.object:SetLocalPositionY(ready and 18 or 0)
  end
end

function BattlePanel:Update()
  local fight = self.fight
  if not fight then return end
  fight:Update(Engine.Time.delta)
  self:ShowFight()
  if not fight:IsOver() then return end
  self:Leave()
  panels:ShowPanel("result_panel", true, "", "", fight:Finish())
end

function BattlePanel:Leave()
  self.fight = nil
  panels:ShowPanel("battle_panel", false)
end

function BattlePanel:OnClickAuto()
  self.fight.auto = not self.fight.auto
end
function BattlePanel:OnClickSpeed()
  self.fight.speed = 3 - self.fight.speed
end
function BattlePanel:OnClickPause()
  local fight = self.fight
  fight.paused = true
  Util.Ask({ title = "Turn back?", text = "The stone will still be here tomorrow.", sure = "Turn back", cancel = "Stay" },
    function() self:Leave() end, function() fight.paused = false end)
end

for i = 1, 5 do
  BattlePanel["OnClickHero" .. i] = function(self) self.fight:Cast(self.fight.heroes[i]) end
end

return BattlePanel
