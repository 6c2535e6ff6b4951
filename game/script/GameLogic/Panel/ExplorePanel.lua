-- Leads to the maps besides the road.
require("GameLogic/Common/Journey")
require("GameLogic/Common/Shore")
require("GameLogic/Common/GuildWar")
local panels = Game.Common.GameUIManager.GetInstance()
local ExplorePanel = {}

function ExplorePanel:OnClickHills() Journey:Enter() end
function ExplorePanel:OnClickShore() Shore:Enter() end
function ExplorePanel:OnClickWar() GuildWar.Enter() end
function ExplorePanel:OnClickGates()
  panels:ShowPanel("explore_panel", false)
  panels:ShowPanel("endless_raid_panel", true)
end

return ExplorePanel
