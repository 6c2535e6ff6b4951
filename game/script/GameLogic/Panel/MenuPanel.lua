-- The main screen.
require("GameLogic/Common/SafeArea")
require("GameLogic/Common/Player")
local panels = Game.Common.GameUIManager.GetInstance()
local MenuPanel = {}

local GEUpdateMoney, GEOnGameViewChanged = 5, 1500
local types = Game.Common.EUIEventType

--- What the other panels need from now on: the back key, and the dark picture behind them.
function MenuPanel:OnStart()
  Game.Common.Escape.EscapeManager.GetInstance().Enable = true
  panels:PreLoadPanel("main_mask", nil)
end

function MenuPanel:OnRegisterEvent()
  self.panel:RegisterEvent(types.Event_Show, GEUpdateMoney, function() self:ShowMoney() end)
  self.panel:RegisterEvent(types.Event_Show, GEOnGameViewChanged, function() self:Adapt() end)
end

function MenuPanel:OnShow()
  self:Adapt()
  self:ShowMoney()
  self.player.text, self.level.text = Player.name, "Level " .. Player.level
  self.experience.value = Player.experience
  self.place.text = Player.place
  self.rewards:SetActive(Player.rewards > 0)
  self.rewardCount.text = tostring(Player.rewards)
end

function MenuPanel:ShowMoney()
  self.coins.text, self.gems.text = Player.Write(Player.coins), Player.Write(Player.gems)
  self.income.text = Player.income .. " a minute"
end

function MenuPanel:Adapt()
  SafeArea.Apply(self, { self.left, self.lowerLeft }, { self.right, self.lowerRight })
end

function MenuPanel:OnClickHeroes()
  panels:ShowPanel("heroes_panel", true)
end
function MenuPanel:OnClickSettings()
  panels:ShowPanel("settings_panel", true)
end
function MenuPanel:OnClickRewards()
  if Player.rewards == 0 then return Game.Common.MessageCodeManager.GetInstance():ShowMessage(3) end
  Player.rewards = Player.rewards - 1
  Player.coins = Player.coins + 250
  local from = self.rewards.transform.position
  ClaimRewardAnimationPanel.StaticPlayCurrency("menu_panel", 1, 12, "coin", from.x, from.y, from.z, 0)
  self:OnShow()
  Game.Common.MessageCodeManager.GetInstance():ShowMessage("Coins from the chest", { icon = "coin" }, 250)
end
function MenuPanel:OnClickFormation()
  panels:ShowPanel("formation_panel", true)
end
function MenuPanel:OnClickArena()
  Game.Common.MessageCodeManager.GetInstance():ShowMessage(5)
end
function MenuPanel:OnClickBoss()
  panels:ShowPanel("battle_panel", true)
end

return MenuPanel
