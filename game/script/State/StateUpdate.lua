require("State/NewState")

local preloads = Game.Common.Load.PreloadManager.GetInstance()
local GEStartUIProcess, GEStartUITips = 803, 804

local function Tell(event, what)
  Game.Common.Events.ClientEventManager.GetInstance():PushEvent(event, true, 0, { what })
end

--- Tells whoever waits how much of a newer panel has come.
local function TellProgress()
  if preloads:IsFinish() then return preloads:Finish() end
  Tell(GEStartUIProcess, preloads.arrivedSize / preloads.totalSize)
  Util.Later(0.1, TellProgress)
end

StateUpdate = StateUpdate or NewState {
  OnEnter = function()
    preloads:Start()
    preloads:AddAsset("UI/Panel/update_panel", false)
    if not preloads:IsFinish() then Tell(GEStartUITips, Game.Logic.InnerText.GetText("UpgradeDownload")) end
    TellProgress()
    Game.Logic.UpdateManager.GetInstance():ShowPanel()
  end,
}
