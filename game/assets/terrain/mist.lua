-- Creeps over the grass, around whoever fights. It costs weak devices too much.
local parts = use "Effect/parts"

return Object "mist" {
  AutoHideByQuality { minQulity = "Medium", objList = {"air"} },
  Object "air" {
    layer = "SceneEffect", position = {0, 0.5, 0}, scale = {1, 0.03, 1},
    parts.Particles("glow", {
      loop = true, playOnAwake = true, prewarm = true, duration = 14, rate = 4, startLifetime = 14, startSpeed = 0.3,
      variation = 0.5, spread = 180, radius = 18, hollow = 0.5, flat = true, startSize = 9, startColor = "#E4E8F0A0",
      endColor = "#E4E8F000", sizeOverLifetime = parts.Line({0, 0.3}, {0.5, 1}, {1, 0.8}),
    }),
  },
}
