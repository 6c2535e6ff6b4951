-- Where one can go besides the road.
local page = use "UI/page"

local function Way(name, icon, y, words, hint)
  return page.TextButton(name, words, 412, y, 456, 100, {
    sprite = "button_calm", size = 30, raise = 14,
    parts = {
      Object "icon" {
        position = { -176, 4 }, Sprite { atlas = "UI/Atlas/toys", spriteName = icon, width = 64, height = 64, depth = 8 },
      },
      Object "hint" {
        position = { 0, -20 },
        Label { text = hint, font = "UI/Font/bold", fontSize = 21, color = page.clay, width = 40, height = 21, depth = 10 },
      },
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
    page.Card("Where to?", 372, 110, 536, 534, 260),
    page.CloseButton(866, 86),
    Way("Hills", "place_gateway", 166, "Hills behind the inn", "Chests, monsters, a pedlar"),
    Way("Shore", "shell", 280, "Low tide", "Nobody needs a boat"),
    Way("War", "crest", 394, "The quilt", "Four guilds, one blanket"),
    Way("Gates", "lamp_off", 508, "The endless road", "After a gate, a gate"),
  },
}
