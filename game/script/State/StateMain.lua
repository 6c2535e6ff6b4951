require("State/NewState")
StateMain = StateMain or NewState {
  OnEnter = function()
    Game.Logic.StartUpManager.GetInstance():CloseLoginBgPanel()
    Engine.Scene.Load("scene/old_road")
    Game.Common.GameUIManager.GetInstance():OpenPanel("menu_panel", true)
  end,
  OnExit = function()
    Engine.Scene.Unload()
    Game.Logic.StartUpManager.GetInstance():ShowLoginBgPanel(function() end)
  end,
}
