require("State/NewState")
require("GameLogic/Common/FightResult")

local events, panels = Game.Common.Events.ClientEventManager.GetInstance(), Game.Common.GameUIManager.GetInstance()
local GEFightOver, GEFightWillOver = 509, 522

--- The result may have to be fetched first. Whoever cannot wait for it goes on without; others have left already, or
--- fight again.
local function SeeTheResult()
  StateBattle.isOver = false
  local isOver = StateBattle.active and not MapManager.GetInstance().isLoading and not RecordedFight.IsOn()
  if not isOver or panels:IsPanelVisible("result_panel") then return end
  if panels:IsPanelVisible("tip_download_panel") then return Util.Later(1, SeeTheResult) end
  Fights.Onward()
end

--- The winners are seen first, then comes the result, and with it what was won: nobody turns back any more.
local function OnFightWillOver(event)
  StateBattle.isOver = not event:GetParam(0)  -- what was broken off has none
  Util.Withdraw()
end

--- `result`: 0 nobody, 1 the player's side, 2 the others
local function OnFightOver(event)
  local result = FightResult.Of(event:GetParam(0), event:GetParam(1) == 1)
  panels:ShowPanel("result_panel", true, "", "", result)
  Util.Later(1, SeeTheResult)
end

StateBattle = StateBattle or NewState {
  OnEnter = function()
    events:RegisterEvent(GEFightWillOver, OnFightWillOver)
    events:RegisterEvent(GEFightOver, OnFightOver)
  end,
  OnExit = function()
    StateBattle.isOver = false
    events:UnRegisterEvent(GEFightWillOver, OnFightWillOver)
    events:UnRegisterEvent(GEFightOver, OnFightOver)
  end,
}
