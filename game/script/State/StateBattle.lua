require("State/NewState")
require("GameLogic/Common/FightResult")

local events = Game.Common.Events.ClientEventManager.GetInstance()
local GEFightOver = 509

--- `result`: 0 nobody, 1 the player's side, 2 the others
local function OnFightOver(event)
  local result = FightResult.Of(event:GetParam(0), event:GetParam(1) == 1)
  Game.Common.GameUIManager.GetInstance():ShowPanel("result_panel", true, "", "", result)
end

StateBattle = StateBattle or NewState {
  OnEnter = function() events:RegisterEvent(GEFightOver, OnFightOver) end,
  OnExit = function() events:UnRegisterEvent(GEFightOver, OnFightOver) end,
}
