-- The last moment between two scenes: a lamp goes out.
return Object "loading_animation_panel" {
  layer = "UI",
  Panel { depth = 970 },
  LuaUIPanel {},
  Object "lamp" {
    Sprite { atlas = "UI/Atlas/toys", spriteName = "lamp_on", width = 96, height = 96, depth = 2 },
    TweenAlpha { from = 1, to = 0, duration = 0.4 },
  },
}
