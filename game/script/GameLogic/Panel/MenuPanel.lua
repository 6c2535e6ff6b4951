-- The main screen, before the fight on the road.
require("GameLogic/Common/Fair")
require("GameLogic/Common/Fights")
require("GameLogic/Common/GuildWar")
require("GameLogic/Common/IdleBattle")
require("GameLogic/Common/Peak")
require("GameLogic/Common/Talk")
require("GameLogic/Common/Town")
require("GameLogic/Common/Wayside")
local panels = Game.Common.GameUIManager.GetInstance()
local MenuPanel = {}

local GELoadSceneEnd, GEUpdateMoney, GEChangeLanguage = 3, 5, 54
local kFlight = 0.9  -- seconds until coins from the chest arrive
local kChest = 250   -- of them, on the first mile
local kWatch = 30    -- seconds in which nobody disturbs whoever only watches

--- What the other panels need from now on: the back key, and the dark picture behind them.
function MenuPanel:OnStart()
  Game.Common.Escape.EscapeManager.GetInstance().Enable = true
  panels:PreLoadPanel("main_mask", nil)
  Talk.onChange.menu = function() self:ShowBadges() end
  if Player.talker ~= 0 then Talk.Enter() end  -- others may have written since
end

function MenuPanel:OnRegisterEvent()
  local function On(event, action) self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, event, action) end
  On(GEUpdateMoney, function() self:ShowPlayer() end)
  On(GEChangeLanguage, function() self:ShowPlayer() end)
  On(GELoadSceneEnd, function() self:TellNews() end)
end

function MenuPanel:OnShow()
  self:ShowPlayer()
  Town.Show()
  if not MapManager.GetInstance().isLoading then self:TellNews() end
end

--- What has happened since the player was here, once it can be read.
function MenuPanel:TellNews()
  Peak.Pay()
  GuildWar.Settle()
  local waiting = #Wayside.Waiting()
  if waiting > (self.told or 0) then Util.Tell("Somebody waits at the door", "lamp_on") end
  if Player.level > (self.toldLevel or Player.level) then
    Util.Tell(Say("You are level {0}. Look into the chest.", Player.level), "menu_chest")
  end
  for mile = (math.tointeger(Player.maps.told) or Player.mile) + 1, Player.mile do
    for _, news in pairs(Town.news) do
      if news[1] == mile then Util.Tell(news[2], news[3]) end
    end
  end
  self.told, self.toldLevel, Player.maps.told = waiting, Player.level, Player.mile
  if StateLogin.isWatching then
    StateLogin.isWatching = false
    self.watches = Util.Later(kWatch, function()
      self.watches = nil
      self:Greet()
    end)
  elseif not self.watches then
    self:Greet()
  end
end

--- Somebody who has set out for the first time, once. Returns whether it was now.
function MenuPanel:Greet()
  local isBusy = panels:PeekStackPaneName() ~= "menu_panel" or MapManager.GetInstance().isLoading
  if isBusy or not StateLogin.isFirst then return false end
  StateLogin.isFirst, StateLogin.isGreeted, Player.isNew = false, true, false
  Player.Save()
  panels:ShowPanel("greeting_panel", true, "", "", true)
  return true
end

function MenuPanel:ShowPlayer()
  self.player.text, self.level.text = Player.DisplayName(), Say("Level {0}", Player.level)
  self.experience.value = Player.experience
  self.place.text = Bosses.Sign(Player.mile)
  for i = 1, IdleBattle.lamps do
    local lamp = self.road.transform:Find("lamp" .. i).object:GetComponent(Engine.UI.Sprite)
    lamp.spriteName = i <= Player.lamps and "lamp_on" or "lamp_off"
  end
  self.boss.text, self.hint.text = FightResult.Ahead("Boss")
  self.coins.text = Player.Write(math.max(Player.coins - (self.flying or 0), 0))
  self.gems.text = Player.Write(Player.gems)
  self.income.text = Say("{0} a monster", Player.Worth(IdleBattle.coins))
  self:ShowBadges()
end
--- How much waits behind each button.
function MenuPanel:ShowBadges()
  local bay = Town.Waiting("Bay")  -- lies behind the town, and Explore leads there
  local counts = {
    treats = Town.Waiting() - bay, oil = Town.IsKnown("Beacon") and Player.oil or 0, waiting = #Wayside.Waiting(),
    rewards = Player.rewards, chart = bay, missed = Talk.Missed(),
  }
  for badge, count in pairs(counts) do
    self[badge]:SetActive(count > 0)
    Util.Part(self[badge], "count", Engine.UI.Label).text = tostring(math.min(count, 99))
  end
end

function MenuPanel:OnClickHeroes()
  panels:ShowPanel("heroes_panel", true)
end
function MenuPanel:OnClickBeacon()
  panels:ShowPanel("hero_summon_race_panel", true)
end
function MenuPanel:OnClickFormation()
  panels:ShowPanel("formation_panel", true)
end
function MenuPanel:OnClickSettings()
  panels:ShowPanel("settings_panel", true)
end
--- All that lies in it comes at once.
function MenuPanel:OnClickRewards()
  if Player.rewards == 0 then return Util.Notice("The chest is as empty as it looks") end
  local from = self.rewards.transform.position
  ClaimRewardAnimationPanel.StaticPlayCurrency("menu_panel", 1, 12, "coin", from.x, from.y, from.z, 0)
  local coins = Player.rewards * Player.Worth(kChest)
  Player.rewards = 0
  self.flying = (self.flying or 0) + coins
  Util.Later(kFlight, function()
    self.flying = self.flying - coins
    Game.Common.Events.ClientEventManager.GetInstance():PushEvent(GEUpdateMoney)
  end)
  Player.Receive(coins)
  Util.Tell("Coins from the chest", "coin", coins)
end
function MenuPanel:OnClickPlayer()
  panels:ShowPanel("greeting_panel", true)
end
function MenuPanel:OnClickCoins()
  Util.Tell("Coins buy levels, and clothes at the inn.", "coin")
end
function MenuPanel:OnClickGems()
  Util.Tell("Gems buy oil, and clothes at the inn.", "gem")
end
--- Strangers look here for their own name.
function MenuPanel:OnClickLevel()
  if Util.IsBlank(Player.name) then
    return Util.Tell("Not you? Say who you are at the door, by the settings.", "menu_settings")
  end
  Util.Tell("Fights teach you, too. Your new levels fill the chest.", "menu_chest")
end
--- What they are lit for.
function MenuPanel:OnClickLamps()
  local dark = IdleBattle.lamps - Player.lamps
  if dark == 0 then return Util.Tell("All lit. Only the boss is still in the dark.", "lamp_on") end
  local words = dark == 1 and "One more lamp, and the chest has something for you" or "{0} more lamps, and the chest has something for you"
  Util.Tell(Say(words, dark), "lamp_off")
end
function MenuPanel:OnClickTown()
  Town.Go()
end
function MenuPanel:OnClickArena()
  panels:ShowPanel("peak_arena_panel", true)
end
function MenuPanel:OnClickExplore()
  panels:ShowPanel("explore_panel", true)
end
function MenuPanel:OnClickFair()
  Fair.Open()
end
function MenuPanel:OnClickTalk()
  panels:ShowPanel("chat_panel", true)
end
function MenuPanel:OnClickBoss()
  Fights.WakeBoss()
end

--- Whoever has only watched until now is greeted at their first touch; but first everybody may choose their language.
for name, Click in pairs(MenuPanel) do
  if name:find("^OnClick") and name ~= "OnClickSettings" then
    MenuPanel[name] = function(self)
      if not self:Greet() then Click(self) end
    end
  end
end

return MenuPanel
