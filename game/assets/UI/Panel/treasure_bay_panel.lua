-- The bay on a sailor's chart: where it was dug, and what lies there. The scene is the chart; a finger pulls it.
local page = use "UI/page"
local Picture, Text = page.Picture, page.Text

return Object "treasure_bay_panel" {
  layer = "UI",
  Panel {},
  LuaBehaviour {
    scriptShortPath = "GameLogic/Panel/TreasureBayPanel",
    luaVals = page.Values { map = "map:TreasureBayMapAvatar", name = "place/name:Label", words = "place/words:Label" },
  },
  LuaUIPanel {},
  Object "map" { TreasureBayMapAvatar { avatarScenePrefabPath = "Prefab/AvatarScene/treasure_bay_map" } },

  page.Side("place", "treasure_bay_panel", "left bottom") {
    Picture("panel", 24, 586, 700, 116, { name = "face", depth = 1 }),
    Text("name", "", 52, 632, 34),
    Text("words", "", 52, 670, 22, page.clay),
  },
  page.Side("lower_right", "treasure_bay_panel", "right bottom") {
    page.TextButton("Dig", "Dig here", 964, 594, 292, 104, { size = 38 }),
  },
  page.Corners("treasure_bay_panel", "Treasure bay", 296),
}
