-- Covers the change from one map to the next, and goes when the new one is there.
local events = Game.Common.Events.ClientEventManager.GetInstance()
local LoadingAnimationPanel = {}

local GELoadSceneStart, GELoadSceneEnd, GELoadClosed, GEFightPrepare = 2, 3, 6, 506

local function Close()
  Game.Common.GameUIManager.GetInstance():OpenPanel("loading_animation_panel", false)
end

function LoadingAnimationPanel:OnRegisterEvent()
  local function On(event, action) self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, event, action) end
  On(GELoadSceneStart, function() Util.Forget(self.closing) end)
  On(GELoadSceneEnd, function()
    Util.Forget(self.closing)
    self.closing = Util.Later(0.2, self.Uncover)
  end)
end

--- The player sees the map from now on, and a fight there may be opened. The next change may have begun meanwhile: it
--- takes place under the same cover.
function LoadingAnimationPanel.Uncover()
  if MapManager.GetInstance().isLoading then return end
  Close()
  events:PushEvent(GELoadClosed)
  events:PushEvent(GEFightPrepare)
end

--- `onCovered` begins the change. Without one there is nothing to cover.
function LoadingAnimationPanel:OnShow(onCovered)
  self.shade:SetActive(onCovered ~= nil)
  self.lamp:ResetToBeginning()
  self.lamp:PlayForward()
  if onCovered then return onCovered() end
  self.closing = Util.Later(0.4, Close)
end

return LoadingAnimationPanel
