require("State/NewState")
require("GameLogic/Common/IdleBattle")

local GELoadSceneStart = 2
local isSettingOut = false

local function ShowMenu()
  isSettingOut = false
  Game.Logic.StartUpManager.GetInstance():CloseLoginBgPanel()
  Util.ShowSurely("menu_panel", StateMain)
end

-- The host enters this state, too, when the player comes back to the road.
StateMain = StateMain or NewState {
  OnEnter = function()
    if IdleBattle.IsHere() then return ShowMenu() end
    isSettingOut = true
    IdleBattle.Start()
  end,
}

--- Whoever sets out sees the door until the way to the road is covered.
Game.Common.Events.ClientEventManager.GetInstance():RegisterEvent(GELoadSceneStart, function()
  if isSettingOut and StateMain.active then ShowMenu() end
end)
