-- A fight while it goes on: who stands against whom, and how fast the player wants to see it.
require("GameLogic/Common/IdleBattle")
require("GameLogic/Common/FightResult")
require("GameLogic/Common/RecordedFight")
require("GameConfig/Data/ConfSkill")
require("State/StateBattle")
local entities = Game.Logic.Entity.EntityManager.GetInstance()
local replay = Game.Logic.Fight.ActionReportManager.GetInstance()
local panels = Game.Common.GameUIManager.GetInstance()
local settings = PlayerPrefsEx
local BattlePanel = {}

local GEFightStarted, GEFightStop, GEFightWillOver, GEShowPanel = 507, 510, 522, 801
local kHeroes, kEnemies = 1, 2  -- sides of a fight
local kBoss = 4                 -- a kind of enemy, with a panel of its own
local kSpeeds = 3
local kMoment = 0.2             -- seconds; the host begins one moment of the fight in each of its frames
local kCards, kCardWidth = 5, 140
local milk, shade = { r = 1, g = 1, b = 1, a = 1 }, { r = 0.45, g = 0.4, b = 0.5, a = 1 }

local Part = Util.Part

function BattlePanel:OnStart()
  panels:PreLoadPanel("skipsite_panel", nil)  -- the night that falls at once when the fight is won
  for _, name in ipairs { "boss_head_panel", "cinema_panel", "result_panel" } do  -- they come by themselves
    panels:LoadPanelAssets(name)
  end
  self.cards = {}
  for i = 1, kCards do
    local card = self["hero" .. i]
    self.cards[i] = {
      object = card, frame = Part(card, "frame", Engine.UI.Sprite), portrait = Part(card, "portrait", Engine.UI.Sprite),
      skill = Part(card, "skill", Engine.UI.Sprite), health = Part(card, "health", Engine.UI.ProgressBar),
      rage = Part(card, "rage", Engine.UI.ProgressBar),
    }
  end
end

function BattlePanel:OnRegisterEvent()
  local function On(event, action) self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, event, action) end
  On(GEFightStarted, function() self:Begin() end)
  On(GEFightWillOver, function() self:End() end)
  On(GEShowPanel, function(event)
    if event:GetParam(0) == "cinema_panel" then self:End() end  -- the film may still be on its way
  end)
end

function BattlePanel:OnShow()
  self:End()
  self.watched:SetActive(not FightResult.kinds[RecordedFight.course.name])
  self:ShowSpeed()
end

--- Everybody is on the field.
function BattlePanel:Begin()
  panels:ShowPanel("time_countdown_panel", false)  -- on a slow line it may still be on its way
  self.heroes, self.seconds = {}, 0
  local heroes = {}
  for _, hero in ipairs(entities:GetEntityList(kHeroes)) do
    if ConfHero[hero.templateId] then heroes[#heroes + 1] = hero end  -- others fight without a card
  end
  for i, card in ipairs(self.cards) do
    local hero = heroes[i]
    card.object:SetActive(hero ~= nil)
    if hero then
      local row = ConfHero[hero.templateId]
      local skill = ConfSkill[row.skill_active]
      self.heroes[i] = hero.entityId
      card.portrait.spriteName = Player.Picture({ id = hero.templateId, outfit = hero.heroOutfitId })
      card.skill.spriteName = skill and skill.icon or ""
      card.object:SetLocalPositionX((kCards - math.min(#heroes, kCards)) * kCardWidth / 2)
    end
  end
  self:CountEnemies(#heroes)
  self:Update()  -- or the last fight would still be seen
  self.all:SetActive(true)
end
function BattlePanel:CountEnemies(heroes)
  local boss
  self.enemies, self.most = {}, 0
  for i, enemy in ipairs(entities:GetEntityList(kEnemies)) do
    self.enemies[i], self.most = enemy.entityId, self.most + enemy.maxHp
    if enemy.creatureType == kBoss then boss = enemy end
  end
  local row = boss and ConfHero[boss.templateId]
  self.name.text = row and Say(row.name) or Say("{0} against {1}", heroes, #self.enemies)
  self.strength:SetActive(boss == nil)
  if boss then panels:ShowAutoPanel("boss_head_panel", true, "", "", boss) end
end
function BattlePanel:End()
  self.heroes = nil
  self.all:SetActive(false)
  self.watched:SetActive(false)
  panels:ShowPanel("boss_head_panel", false)  -- a boss that still stands would keep it
end

--- Holds the fight, also one that has yet to open, while the player is asked something.
function BattlePanel:Wait(isAsked)
  if isAsked and not replay.isPaused then
    self.waits, replay.isPaused = true, true
  elseif self.waits and not isAsked then
    self.waits, replay.isPaused = false, false
  end
end
function BattlePanel:OnClose()
  self:Wait(false)
end

--- Who has fallen leaves the field after a while.
function BattlePanel:Update()
  StateBattle.Update()
  self:Wait(panels:IsPanelVisible("tip_prompt_panel"))
  -- On a slow device a frame at triple speed holds several.
  for _ = 1, self.heroes and Engine.Time.delta / kMoment or 0 do replay:UpdateFrame(0) end
  if not self.heroes then return end
  if not replay.isPaused then self.seconds = self.seconds + Engine.Time.delta end
  for i, id in ipairs(self.heroes) do
    local hero = entities:GetEntity(id)
    self:ShowHero(self.cards[i], hero and not hero:IsDead() and hero)
  end
  local seconds, left = math.floor(math.min(self.seconds, RecordedFight.course.seconds)), 0  -- as the result counts
  for _, id in ipairs(self.enemies) do
    local enemy = entities:GetEntity(id)
    if enemy then left = left + enemy.hp end
  end
  local clock = (RecordedFight.course.limit or 2 * seconds) - seconds  -- it runs backwards where time is short
  self.time.text = string.format("%d:%02d", clock // 60, clock % 60)
  local share = left / math.max(self.most, 1)
  self.health.value, self.share.text = share, math.ceil(share * 100) .. "%"
end

function BattlePanel:ShowHero(card, hero)
  local ready = hero and hero:IsRageFull()
  card.health.value, card.rage.value = hero and hero.hpPercent or 0, hero and hero.rage / math.max(hero.maxRage, 1) or 0
  card.portrait.color = hero and milk or shade
  card.frame.spriteName = ready and "card_on" or "card"
  card.skill.object:SetActive(ready)
end

function BattlePanel:ShowSpeed()
  self.speedText.text = math.floor(settings.battleSpeed) .. "×"
end
function BattlePanel:OnClickSpeed()
  settings.battleSpeed = settings.battleSpeed % kSpeeds + 1
  self:ShowSpeed()
end
--- Straight to the result.
function BattlePanel:OnClickSkip()
  RecordedFight.course.isSkipped = true
  Game.Common.Events.ClientEventManager.GetInstance():PushEvent(GEFightStop)
end
function BattlePanel:OnClickPause()
  Util.OpenEscapeConfirmBox()
end

return BattlePanel
