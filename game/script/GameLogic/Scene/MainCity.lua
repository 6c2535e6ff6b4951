-- The houses of the town, and what stands outside its fence. Each has its name.
require("GameLogic/Common/Town")
require("GameLogic/Common/Voices")
local panels = Game.Common.GameUIManager.GetInstance()
local MainCity = {}

local ways = {
  Inn = "hero_show_panel",
  Beacon = "hero_summon_race_panel",
  Mill = "heroes_panel",
  Arena = "hero_formation_panel",
  Market = "anniversary_main_panel",
  Guild = "guild_hall_panel",
  Smithy = "cellar_panel",
  WorldMap = "world_map_panel",
  PeakArena = "peak_arena_panel",
  Raid = "guild_raid_panel",
  Bay = "treasure_bay_panel",
  WorldBoss = "hero_formation_panel",
}
for building, panel in pairs(ways) do
  MainCity["OnClick" .. building] = function() panels:ShowPanel(panel, true) end
end
Voices.Join(MainCity)
--- Each time the town is seen again, its signs say where something waits today.
function MainCity:OnEnable()
  for door in pairs(Town.treats) do
    local count = Town.Waiting(door)
    self[door]:SetActive(count > 0)
    Util.Part(self[door], "count", Engine.UI.TextMesh).text = tostring(count)
  end
end

return MainCity
