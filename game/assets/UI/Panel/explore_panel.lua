-- Where one can go besides the road.
local page = use "UI/page"

local function Way(name, icon, y, words, hint)
  return page.TextButton(name, words, 412, y, 456, 96, {
    sprite = "button_calm", size = 30, raise = 14,
    parts = {
      Object "icon" {
        position = { -176, 4 }, Sprite { atlas = "UI/Atlas/toys", spriteName = icon, width = 64, height = 64, depth = 8 },
      },
      page.Hint(330, -20, page.clay, hint),
    },
  })
end

return Object "explore_panel" {
  layer = "UI",
  Panel {},
  LuaBehaviour {
    scriptShortPath = "GameLogic/Panel/ExplorePanel", luaVals = page.Values { panel = "explore_panel:LuaUIPanel" },
  },
  LuaUIPanel {},
  Object "window" {
    page.Card("Where to?", 372, 74, 536, 606, 260),
    page.CloseButton(866, 50),
    Way("Hills", "place_gateway", 126, "Hills behind the inn", "Chests, monsters, a pedlar"),
    Way("Shore", "shell", 232, "Low tide", "Nobody needs a boat"),
    Way("War", "crest", 338, "The quilt", "Four guilds, one blanket"),
    Way("Gates", "lamp_off", 444, "The endless road", "After a gate, a gate"),
    Way("Bay", "menu_chest", 550, "Treasure bay", "One of the crosses is right"),
  },
}
