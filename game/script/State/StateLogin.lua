require("State/NewState")
StateLogin = StateLogin or NewState {
  OnEnter = function()
    Game.Logic.StartUpManager.GetInstance():ClosePanel()
    Game.Common.GameUIManager.GetInstance():OpenPanel("login_panel", true)
  end,
  OnExit = function()
    Game.Common.GameUIManager.GetInstance():OpenPanel("login_panel", false)
  end,
}
