-- Over a cut-scene: what is said, between two bars, and a way out.
local page = use "UI/page"

local function Bar(name, y)
  return Object(name) {
    position = { 0, y },
    Sprite {
      atlas = "UI/Atlas/toys", spriteName = "bar_fill", type = "Sliced", width = 4000, height = 200, depth = 0, color = "#2E2433",
    },
  }
end

return Object "cinema_panel" {
  layer = "UI",
  Panel {},
  LuaBehaviour {
    scriptShortPath = "GameLogic/Panel/CinemaPanel",
    luaVals = page.Values { panel = "cinema_panel:LuaUIPanel", line = "lower/line:Label" },
  },
  LuaUIPanel {},
  page.Side("upper", "cinema_panel", "top") {
    Bar("bar", 380),
    page.TextButton("Skip", "Skip", 1140, 8, 120, 64, { sprite = "plate", pressed = "plate", color = page.honey, size = 24, raise = 0, back = true }),
  },
  page.Side("lower", "cinema_panel", "bottom") {
    Bar("bar", -340),
    page.Text("line", "", 640, 672, 30, page.milk, "middle", { width = 1100, height = 60, overflow = "ShrinkContent" }),
  },
}
