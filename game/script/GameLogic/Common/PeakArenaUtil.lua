-- What a player may do while somebody else is waited for in the peak arena. The host asks here before each click.
PeakArenaUtil = PeakArenaUtil or { isWaiting = false }

local kQuestion = 60  -- of Util
local GEOnPeakArenaCancelCallBack = 1707

function PeakArenaUtil.Wait()
  PeakArenaUtil.isWaiting = true
end

function PeakArenaUtil.CheckIsAvailableToClick() return not PeakArenaUtil.isWaiting end
function PeakArenaUtil.CheckIsAvailableToInvite() return not PeakArenaUtil.isWaiting end
function PeakArenaUtil.CheckSceneBuildIsAvailableToInvite(building)
  return not PeakArenaUtil.isWaiting or building ~= "Raid"
end
function PeakArenaUtil.GetKey() return kQuestion end

--- The player has chosen to do something else.
function PeakArenaUtil.CanCelInviteOrMatching()
  PeakArenaUtil.isWaiting = false
  Game.Common.Events.ClientEventManager.GetInstance():PushEvent(GEOnPeakArenaCancelCallBack)
end

return PeakArenaUtil
