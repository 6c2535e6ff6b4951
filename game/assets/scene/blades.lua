-- A metre and a half of grass that bends in the wind, and under feet, in three tones.
local shapes = use "shapes"

return function(name, tones)
  math.randomseed(3)
  local parts = {}
  for i = 1, 44 do
    local angle, away, high = math.random() * 6.28, math.random() ^ 0.7 * 0.85, 0.35 + 0.4 * math.random()
    parts[i] = {
      "blade", "cone", {0.10, high * (1.15 - 0.5 * away), 0.05}, {away * math.cos(angle), high * 0.4, away * math.sin(angle) * 0.8},
      tones[i % 3 + 1], turn = {math.random(-12, 12), math.random(0, 180), math.random(-14, 14)},
    }
  end
  return Object(name) {
    layer = "Plant",
    Renderer { mesh = shapes.Shapes(parts, {0, 0, 0}), materials = {"material/meadow"} },
    InWind {},
    GrassVertexAnimation {},
    Collider { shape = "Ball", size = {1.6, 1.6, 1.6}, trigger = true },
  }
end
