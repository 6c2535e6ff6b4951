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

--- Whoever sets out sees the door until the way to the road is covered, and may turn back before.
Game.Common.Events.ClientEventManager.GetInstance():RegisterEvent(GELoadSceneStart, function(event)
  if isSettingOut and StateMain.active and event:GetParam(0) ~= IdleBattle.door then ShowMenu() end
end)
