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
  self.hasLeft = false
  self.here = 0
  self.leave:SetActive(cannotLeave ~= 1)
end

--- A panel opens also when its stage could not be had.
function DownloadPanel:OnClose()
  local isStage = self.kind == 2
  if isStage and not self.hasLeft and not DownUtils.CheckIsInPack(self.name:lower()) then
    Util.Notice("That did not arrive")
  end
end

--- What is fetched a second time does not count down.
function DownloadPanel:Update()
  local total, here = downloads.totalSize, math.max(self.here, downloads.arrivedSize)
  self.here = here
  self.bar.value = math.max(total > 0 and here / total or 0, 0.04)  -- never quite empty
  self.words.text = Progress(here, total)
end

function DownloadPanel:OnClickLeave()
  self.hasLeft = true
  panels:CancelWaitLoadingPanel(self.kind, self.name, self.loaded)
end

return DownloadPanel
