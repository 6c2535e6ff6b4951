-- Night falls for a moment, at once, before the winners are seen.
return Object "skipsite_panel" {
  layer = "UI",
  Panel {},
  LuaUIPanel {},
  Object "shade" {
    Sprite {
      atlas = "UI/Atlas/toys", spriteName = "bar_fill", type = "Sliced", width = 4000, height = 4000, depth = 0, color = "#2E2433",
    },
  },
}
