require("State/NewState")
require("GameLogic/Common/IdleBattle")

-- The host enters this state, too, when the player comes back to the road.
StateMain = StateMain or NewState {
  OnEnter = function()
    Game.Logic.StartUpManager.GetInstance():CloseLoginBgPanel()
    Game.Common.GameUIManager.GetInstance():OpenPanel("menu_panel", true)
    if not IdleBattle.IsHere() then IdleBattle.Start() end
  end,
}
