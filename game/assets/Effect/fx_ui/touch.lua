-- Where the player touches the screen, a spark jumps. Sizes are those of panels.
local parts = use "Effect/parts"
local color, Clear, Particles, Line = parts.color, parts.Clear, parts.Particles, parts.Line

return parts.Effect("touch", nil, {
  Object "ring" {
    layer = "UI",
    Particles("ring", {
      inner = 0.82, burst = 1, startLifetime = 0.3, startSpeed = 0, startSize = 90, startColor = color.cream,
      endColor = Clear(color.honey, 0), sizeOverLifetime = Line({0, 0.3}, {0.6, 0.9}, {1, 1}),
    }),
  },
  Object "sparks" {
    layer = "UI",
    Particles("star", {
      rays = 4, inner = 0.35, burst = 4, startLifetime = 0.35, startSpeed = 220, variation = 0.3, spread = 180, radius = 12, drag = 3,
      startSize = 18, startColor = color.honey, endColor = color.cream, sortingOrder = 1, sizeOverLifetime = Line({0, 0.7}, {0.3, 1}, {1, 0}),
    }),
  },
})
