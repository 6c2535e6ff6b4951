-- The ground reddens where something heavy is going to land.
local parts = use "Effect/parts"

return Object "area_circle" {
  layer = "Effect",
  SkillAreaCircle { originalRadius = 0.1 },
  Object "ring" {
    parts.Particles("ring", {
      inner = 0.86, flat = true, loop = true, playOnAwake = true, duration = 10, burst = 1, startLifetime = 10, startSpeed = 0,
      startSize = 2, startColor = parts.color.berry, endColor = parts.color.berry,
    }),
  },
  Object "floor" {
    parts.Particles("glow", {
      light = 0, flat = true, loop = true, playOnAwake = true, duration = 10, burst = 1, startLifetime = 10, startSpeed = 0, startSize = 2,
      startColor = parts.Clear(parts.color.berry, 0.4), endColor = parts.Clear(parts.color.berry, 0.4),
    }),
  },
}
