-- The houses of the town, and what stands outside its fence. Each has its name.
require("GameLogic/Common/Fights")
local panels = Game.Common.GameUIManager.GetInstance()
local MainCity = {}

local ways = {
  Inn = "hero_show_panel", Beacon = "hero_summon_race_panel", Mill = "hero_formation_panel", Guild = "guild_raid_panel",
  Smithy = "hero_panel", WorldMap = "world_map_panel", PeakArena = "peak_arena_panel", Raid = "guild_raid_panel",
  Bay = "treasure_bay_panel",
}
for building, panel in pairs(ways) do
  MainCity["OnClick" .. building] = function() panels:ShowPanel(panel, true) end
end
function MainCity:OnClickArena() Fights.WatchArena() end
function MainCity:OnClickWorldBoss() Fights.WakeBoss() end
function MainCity:OnClickMarket()
  Game.Common.Message.MessageCodeManager.GetInstance():ShowMessage(Say("The market opens tomorrow"), { icon = "coin" })
end

return MainCity
