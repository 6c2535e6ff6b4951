-- Stars jump out from behind a card. Sizes are those of panels.
local parts = use "Effect/parts"
local color, Clear, Particles, Line = parts.color, parts.Clear, parts.Particles, parts.Line

return parts.Effect("stars", "level_up", {
  Object "ring" {
    layer = "UI",
    Particles("ring", {
      inner = 0.86, burst = 1, startLifetime = 0.6, startSpeed = 0, startSize = 520, startColor = color.honey,
      endColor = Clear(color.honey, 0), sizeOverLifetime = Line({0, 0.5}, {0.5, 0.85}, {1, 1}),
    }),
  },
  Object "stars" {
    layer = "UI",
    Particles("star", {
      rays = 5, inner = 0.45, burst = 14, startLifetime = 0.9, startSpeed = 760, variation = 0.35, spread = 180, radius = 60,
      drag = 2.5, gravity = 260, startSize = 46, rotationSpeed = 160, startColor = color.honey, endColor = color.cream,
      sortingOrder = 1, sizeOverLifetime = Line({0, 0.6}, {0.2, 1}, {0.7, 0.9}, {1, 0}),
    }),
  },
})
