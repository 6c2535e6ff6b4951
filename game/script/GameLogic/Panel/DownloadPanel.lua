-- How far the download is that the player waits for. He may leave, unless what he waits for says otherwise.
local panels = Game.Common.GameUIManager.GetInstance()
local downloads = Game.Common.Load.TopLevelLoadManager.GetInstance()
local DownloadPanel = {}

--- Small ones are soon there, and would read as nothing of nothing.
local function Progress(here, total)
  if total < 2 ^ 20 / 10 then return Say("Any moment now") end
  return Say("{0} of {1} MB", string.format("%.1f", here / 2 ^ 20), string.format("%.1f", total / 2 ^ 20))
end

function DownloadPanel:OnShow(kind, name, loaded, cannotLeave)
  self.kind, self.name, self.loaded = kind, name, loaded
  self.leave:SetActive(cannotLeave ~= 1)
end

function DownloadPanel:Update()
  local total, here = downloads.totalSize, downloads.loadedSize
  self.bar.value = math.max(total > 0 and here / total or 0, 0.04)  -- never quite empty
  self.words.text = Progress(here, total)
end

function DownloadPanel:OnClickLeave()
  panels:CancelWaitLoadingPanel(self.kind, self.name, self.loaded)
end

return DownloadPanel
