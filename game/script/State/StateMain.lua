require("State/NewState")

--- The main screen has a picture behind it, unless the player is on a map.
local function IsOnMap()
  return MapManager.GetInstance().sceneId ~= 0
end

StateMain = StateMain or NewState {
  OnEnter = function()
    Game.Logic.StartUpManager.GetInstance():CloseLoginBgPanel()
    if not IsOnMap() then Engine.Scene.Load("scene/old_road") end
    Game.Common.GameUIManager.GetInstance():OpenPanel("menu_panel", true)
  end,
  OnExit = function()
    if IsOnMap() then return end
    Engine.Scene.Unload()
    Game.Logic.StartUpManager.GetInstance():ShowLoginBgPanel(function() end)
  end,
}
