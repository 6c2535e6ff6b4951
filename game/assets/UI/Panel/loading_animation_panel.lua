-- Between two scenes: night falls, and a lamp goes out. When it takes longer, it comes back and goes out again.
local page = use "UI/page"

return Object "loading_animation_panel" {
  layer = "UI",
  Panel { depth = 970 },
  LuaBehaviour {
    scriptShortPath = "GameLogic/Panel/LoadingAnimationPanel",
    luaVals = page.Values { panel = "loading_animation_panel:LuaUIPanel", shade = "shade", lamp = "lamp:TweenAlpha" },
  },
  LuaUIPanel {},
  Object "shade" {
    BoxCollider {},  -- nobody presses what they cannot see
    Sprite {
      atlas = "UI/Atlas/toys", spriteName = "bar_fill", type = "Sliced", width = 4000, height = 4000, depth = 0,
      color = "#2E2433",
    },
  },
  Object "lamp" {
    Sprite { atlas = "UI/Atlas/toys", spriteName = "lamp_on", width = 96, height = 96, depth = 2 },
    TweenAlpha { from = 1, to = 0, duration = 0.6, style = "PingPong" },
  },
}
