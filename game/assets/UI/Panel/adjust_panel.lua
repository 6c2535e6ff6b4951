-- Bars over what lies beyond the interface, on screens that are very wide or very high.
local function Bar(name, side, other)
  return Object(name) {
    Sprite {
      atlas = "UI/Atlas/toys", spriteName = "plain", type = "Sliced", width = 4000, height = 4000, depth = 1,
      color = "#2E2433", anchors = { [side] = { target = "adjust_panel", relative = other } },
    },
  }
end

return Object "adjust_panel" {
  layer = "UI",
  Panel {},
  Bar("left", "right", 0),
  Bar("right", "left", 1),
  Bar("lower", "top", 0),
  Bar("upper", "bottom", 1),
}
