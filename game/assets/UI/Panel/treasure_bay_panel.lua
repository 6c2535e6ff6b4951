-- The bay on a sailor's chart: a cross, what is known of it, and what its treasure would pay. The scene is the chart; a finger
-- pulls it.
local page = use "UI/page"
local Picture, Text = page.Picture, page.Text

return Object "treasure_bay_panel" {
  layer = "UI",
  Panel {},
  LuaBehaviourUpdate {
    scriptShortPath = "GameLogic/Panel/TreasureBayPanel",
    luaVals = page.Values {
      map = "map:TreasureBayMapAvatar", name = "place/name:Label", words = "place/words:Label", note = "place/note:Label",
      prize = "lower_right/Dig/hint:Label",
    },
  },
  LuaUIPanel {},
  Object "map" { TreasureBayMapAvatar { avatarScenePrefabPath = "Prefab/AvatarScene/treasure_bay_map" } },

  page.Side("place", "treasure_bay_panel", "left bottom") {
    Picture("panel", 24, 554, 580, 148, { name = "face", depth = 1 }),
    Text("name", "", 52, 600, 34),
    Text("words", "", 52, 638, 22, page.clay),
    Text("note", "", 52, 672, 22),
  },
  page.Side("lower_right", "treasure_bay_panel", "right bottom") {
    page.TextButton("Dig", "Dig here", 944, 594, 312, 104, { size = 36, raise = 14, parts = { page.Hint(312, -19) } }),
  },
  page.Corners("treasure_bay_panel", "Treasure bay", 296),
}
