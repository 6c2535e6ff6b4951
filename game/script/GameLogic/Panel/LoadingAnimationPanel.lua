-- Covers the change from one map to the next, and goes when the new one is there.
local events = Game.Common.Events.ClientEventManager.GetInstance()
local entities = Game.Logic.Entity.EntityManager.GetInstance()
local LoadingAnimationPanel = {}

local GELoadSceneStart, GELoadSceneEnd, GELoadClosed, GEFightPrepare = 2, 3, 6, 506
local kHeroes = 1                  -- a side of a fight
local kStep, kPatience = 0.05, 20  -- seconds between two looks for the heroes, and the most looks

local function Close()
  Game.Common.GameUIManager.GetInstance():OpenPanel("loading_animation_panel", false)
end

function LoadingAnimationPanel:OnRegisterEvent()
  local function On(event, action) self.panel:RegisterEvent(Game.Common.EUIEventType.Event_Show, event, action) end
  On(GELoadSceneStart, function() Util.Forget(self.closing) end)
  On(GELoadSceneEnd, function()
    Util.Forget(self.closing)
    self.closing = Util.Later(0.2, function() self:Uncover(kPatience) end)
  end)
end

--- Slow devices have the road a little earlier than the figures of those who walk there.
local function IsPeopled()
  for _, hero in ipairs(MapManager.GetInstance():IsHangUpScene() and entities:GetEntityList(kHeroes) or {}) do
    if not hero:IsPrepared() then return false end
  end
  return true
end

--- The player sees the map from now on, and a fight there may be opened. The next change may have begun meanwhile: it
--- takes place under the same cover.
function LoadingAnimationPanel:Uncover(patience)
  if MapManager.GetInstance().isLoading then return end
  if patience > 0 and not IsPeopled() then
    self.closing = Util.Later(kStep, function() self:Uncover(patience - 1) end)
    return
  end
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
