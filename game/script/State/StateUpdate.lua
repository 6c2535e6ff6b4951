require("State/NewState")
StateUpdate = StateUpdate or NewState {
  OnEnter = function() Game.Logic.UpdateManager.GetInstance():ShowPanel() end,
}
