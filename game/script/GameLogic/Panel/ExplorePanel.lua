-- Leads to the maps besides the road.
require("GameLogic/Common/Journey")
require("GameLogic/Common/Shore")
require("GameLogic/Common/GuildWar")
local panels = Game.Common.GameUIManager.GetInstance()
local ExplorePanel = {}

function ExplorePanel:OnClickHills() Journey:Enter() end
function ExplorePanel:OnClickShore() Shore:Enter() end
function ExplorePanel:OnClickWar() GuildWar.Enter() end
local function Open(panel)
  panels:ShowPanel("explore_panel", false)
  panels:ShowPanel(panel, true)
end
function ExplorePanel:OnClickGates() Open("endless_raid_panel") end
function ExplorePanel:OnClickBay() Open("treasure_bay_panel") end

return ExplorePanel
