-- Somebody was faster.
local shapes = use "shapes"

return shapes.Piece("stump", {
  { "wood", "cylinder", {0.78, 0.50, 0.78}, {0, 0.20, 0}, "#7A5644" },
  { "rings", "cylinder", {0.64, 0.04, 0.64}, {0, 0.46, 0}, "#D8B98C" },
  { "root", "cylinder", {0.20, 0.60, 0.20}, {0.42, 0.06, 0.10}, "#6B4A3C", turn = {0, 0, 62} },
  { "foot", "cylinder", {0.10, 0.20, 0.10}, {-0.50, 0.06, -0.22}, "#FBF0DA" },
  { "cap", "ball", {0.30, 0.18, 0.30}, {-0.50, 0.18, -0.22}, "#D93A4A" },
})
