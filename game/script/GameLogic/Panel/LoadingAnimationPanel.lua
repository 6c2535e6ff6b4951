-- Covers the change from one map to the next, and goes when the new one is there.
local events = Game.Common.Events.ClientEventManager.GetInstance()
local LoadingAnimationPanel = {}

local GELoadSceneEnd, GELoadClosed, GEFightPrepare = 3, 6, 506

local function Close()
  Game.Common.GameUIManager.GetInstance():OpenPanel("loading_animation_panel", false)
end

function LoadingAnimationPanel:OnRegisterEvent()
  self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, GELoadSceneEnd, function() Util.Later(0.2, self.Uncover) end)
end

--- The player sees the map from now on, and a fight there may be opened.
function LoadingAnimationPanel.Uncover()
  Close()
  events:PushEvent(GELoadClosed)
  events:PushEvent(GEFightPrepare)
end

--- `onCovered` begins the change. Without one there is nothing to cover.
function LoadingAnimationPanel:OnShow(onCovered)
  self.shade:SetActive(onCovered ~= nil)
  if not onCovered then return Util.Later(0.4, Close) end
  onCovered()
end

return LoadingAnimationPanel
