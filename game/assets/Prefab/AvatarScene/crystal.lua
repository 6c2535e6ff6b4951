-- A crystal that hums when it is touched, and shines while it is chosen.
local shapes, stage, cellar, parts = use "shapes", use "scene/stage", use "scene/cellar", use "Effect/parts"
local Particles, Clear, Line = parts.Particles, parts.Clear, parts.Line

--- A shard that leans; one mesh cannot turn twice.
local function Shard(x, z, size, turn)
  return Object "shard" {
    layer = "Avatar", position = {x, 0, z}, rotation = turn, scale = size,
    shapes.Group("glass", "Avatar", { {"terrain/crystal", 0, 0} }),
  }
end

return Object "crystal" {
  layer = "Avatar",
  CrystalAvatarScene { avatarPos = {"place1"}, loopEffectObj = "loop", clickEffect = "touched" },
  stage.Group("room", cellar.Steps(cellar.Room())),
  stage.Place("place1", {0, 0.02, 0}, 180),
  Object "stone" { layer = "Avatar", position = {0, 0.02, 0}, Collider { center = {0, 1.2, 0}, size = {2, 2.6, 2} }, 
    Shard(0, 0, {0.95, 1.15, 0.95}, {0, 10, 0}), Shard(-0.42, 0.1, {0.66, 0.84, 0.66}, {4, 40, 24}),
    Shard(0.44, 0.06, {0.7, 0.9, 0.7}, {4, 0, -22}),
    Shard(0.12, -0.42, {0.56, 0.56, 0.56}, {-24, 20, -6}), Shard(-0.3, -0.34, {0.42, 0.4, 0.42}, {-28, 0, 24}),
    Shard(0.1, 0.44, {0.7, 0.8, 0.7}, {18, 0, 4}),
  },
  Object "loop" {
    layer = "Avatar", position = {0, 1.3, 0.6},
    Particles("glow", {
      light = 1, loop = true, playOnAwake = true, duration = 3, burst = 1, startLifetime = 3, startSpeed = 0, startSize = 5.4,
      startColor = Clear("#8CDCE8", 0.55), endColor = Clear("#8CDCE8", 0.55),
      sizeOverLifetime = Line({0, 0.9}, {0.5, 1}, {1, 0.9}),
    }),
    Object "sparks" {
      Particles("star", {
        rays = 4, inner = 0.35, loop = true, playOnAwake = true, prewarm = true, duration = 3, rate = 6, startLifetime = 1.6,
        startSpeed = 0.5, spread = 30, radius = 1.2, startSize = 0.24, rotationSpeed = 80,
        startColor = "#FFFFFF", endColor = "#8CDCE8", sizeOverLifetime = Line({0, 0}, {0.4, 1}, {1, 0}),
      }),
    },
  },
  Object "touched" {
    layer = "Avatar", position = {0, 1.3, -0.8}, active = false, EffectController { playSound = "." },
    UIPlaySound { trigger = "Custom", audioClip = "Audio/effect/heal" },
    Object "ring" {
      Particles("ring", {
        playOnAwake = true, inner = 0.86, duration = 1.6, rate = 2.5, burst = 1, startLifetime = 0.9, startSpeed = 0, startSize = 4.4,
        startColor = "#FFFFFF", endColor = Clear("#8CDCE8", 0), sizeOverLifetime = Line({0, 0.3}, {1, 1}),
      }),
    },
    Object "shine" {
      Particles("glow", {
        playOnAwake = true, light = 1, burst = 1, startLifetime = 2.2, startSpeed = 0, startSize = 6.4,
        startColor = Clear("#D8FBFF", 0.9), endColor = Clear("#8CDCE8", 0), sizeOverLifetime = Line({0, 0.6}, {0.2, 1}, {1, 0.9}),
      }),
    },
  },
  cellar.Light {0.5, 1.1, 1.3},
}
