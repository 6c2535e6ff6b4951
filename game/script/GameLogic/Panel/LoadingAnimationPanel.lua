-- Covers the change from one map to the next, and goes when the new one is there.
local LoadingAnimationPanel = {}

local GELoadClosed, GEFightPrepare = 6, 506

--- `onCovered` begins the change. Without one there is nothing to cover.
function LoadingAnimationPanel:OnShow(onCovered)
  self.shade:SetActive(onCovered ~= nil)
  if onCovered then onCovered() end

  local function Close()
    if MapManager.GetInstance().isLoading then return Util.Later(0.2, Close) end
    Game.Common.GameUIManager.GetInstance():OpenPanel("loading_animation_panel", false)
    if not onCovered then return end
    local events = Game.Common.Events.ClientEventManager.GetInstance()
    events:PushEvent(GELoadClosed)
    events:PushEvent(GEFightPrepare)  -- the player sees the map: a fight may open
  end
  Util.Later(0.4, Close)
end

return LoadingAnimationPanel
