require("State/NewState")

local events, preloads = Game.Common.Events.ClientEventManager.GetInstance(), Game.Common.Load.PreloadManager.GetInstance()
local GEStartUIProcess, GEStartUITips = 803, 804

--- Tells whoever waits how much of a newer panel has come: never less than before, though what has just come is counted
--- a moment later.
local function TellProgress(before)
  if preloads:IsFinish() then return preloads:Finish() end
  local share = math.max(preloads.arrivedSize / preloads.totalSize, before)
  events:PushEvent(GEStartUIProcess, { share })
  Util.Later(0.1, function() TellProgress(share) end)
end

StateUpdate = StateUpdate or NewState {
  OnEnter = function()
    preloads:Start()
    preloads:AddAsset("UI/Panel/update_panel", false)
    if not preloads:IsFinish() then events:PushEvent(GEStartUITips, { Game.Logic.InnerText.GetText("UpgradeDownload") }) end
    TellProgress(0)
    Game.Logic.UpdateManager.GetInstance():ShowPanel()
  end,
}
