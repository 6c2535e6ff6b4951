-- Night falls for a moment, quickly, before the winners are seen.
return Object "skipsite_panel" {
  layer = "UI",
  Panel {},
  LuaUIPanel {},
  Object "shade" {
    Sprite {
      atlas = "UI/Atlas/toys", spriteName = "bar_fill", type = "Sliced", width = 4000, height = 4000, depth = 0, color = "#2E2433",
    },
    TweenAlpha { from = 0.4, to = 1, duration = 0.2 },
  },
}
