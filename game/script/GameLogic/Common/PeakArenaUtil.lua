-- What a player may do while somebody else is waited for in the peak arena. The host asks here before each click.
PeakArenaUtil = PeakArenaUtil or {}

local kQuestion = 60  -- of Util
local kPatience = 30  -- seconds; nobody comes without a server
local GEOnPeakArenaCancelCallBack = 1707

function PeakArenaUtil.Wait()
  PeakArenaUtil.waits = Util.Later(kPatience, function()
    PeakArenaUtil.CanCelInviteOrMatching()
    Util.Tell("Your friend fell asleep in one boot", "crest")
  end)
end

function PeakArenaUtil.CheckIsAvailableToClick() return not PeakArenaUtil.waits end
function PeakArenaUtil.CheckIsAvailableToInvite() return not PeakArenaUtil.waits end
--- The raid's door asks by itself: the host only refuses.
function PeakArenaUtil.CheckSceneBuildIsAvailableToInvite(building)
  if not PeakArenaUtil.waits or building ~= "Raid" then return true end
  Util.OpenSecondaryConfirmBox(kQuestion, nil, function()
    PeakArenaUtil.CanCelInviteOrMatching()
    Game.Common.GameUIManager.GetInstance():ShowPanel("guild_raid_panel", true)
  end, function() end)
  return false
end
function PeakArenaUtil.GetKey() return kQuestion end

--- The player has chosen to do something else, or nobody has come.
function PeakArenaUtil.CanCelInviteOrMatching()
  Util.Forget(PeakArenaUtil.waits)
  PeakArenaUtil.waits = nil
  Game.Common.Events.ClientEventManager.GetInstance():PushEvent(GEOnPeakArenaCancelCallBack)
end

return PeakArenaUtil
