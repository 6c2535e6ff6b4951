-- Where heroes are blessed: before an old lamp, or before a clockwork that somebody has to wind.
local shapes, stage, inn, cellar, parts = use "shapes", use "scene/stage", use "scene/inn", use "scene/cellar", use "Effect/parts"
local Ball, Round, Cone, Add = inn.Ball, inn.Round, inn.Cone, inn.Add

local lamp = {
  {"terrain/arch", 0, 3.6, 0, 1.3}, Round({0.08, 0.9, 0.08}, {0, 3.7, 3.4}, "#4A3A48"),
  Ball({1.1, 1.2, 1.1}, {0, 2.7, 3.4}, "#FFD66B", true), Cone({1.6, 0.8, 1.6}, {0, 3.6, 3.4}, "#4A3A48"),
  Round({0.7, 0.2, 0.7}, {0, 2.05, 3.4}, "#4A3A48"),
}
for side = -1, 1, 2 do Add(lamp, inn.Standing(side * 2.1, 0.9, 1.5)) end

local function Gear(name, x, y, z, size, ...)
  return Object(name) {
    layer = "Avatar", position = {x, y, z}, scale = {size, size, size},
    Object "turning" {
      layer = "Avatar", Animation { clips = {"Camera/gear"} }, shapes.Group("brass", "Avatar", { {"terrain/gear", 0, 0} }),
    },
    ...,
  }
end

local light = table.pack(cellar.Light {1.2, 0.9, 0.5})
local eye = table.remove(light, 2)
return Object "hero_altar" {
  layer = "Avatar",
  AvatarScene { avatarPos = {"place1", "place2"} },
  Object "Camera" {
    layer = "Avatar", eye,
    Object "sce_mode01" { layer = "Avatar", stage.Group("lamp", lamp) },
    Object "sce_mode02" {
      layer = "Avatar", active = false,
      Gear("sce_zhufushendian_chilun01", -1.7, 3.1, 4.4, 0.7),
      Gear("sce_zhufushendian_chilun02", 0.9, 2.3, 4.2, 1, Object "fx_zhufushendian_baoshi_bj" {
        layer = "Avatar", position = {0, 0, -0.5}, active = false,
        EffectController {},
        parts.Particles("glow", {
          playOnAwake = true, light = 1, burst = 1, duration = 1.6, startLifetime = 1.6, startSpeed = 0, startSize = 4,
          startColor = "#8FE0B8", endColor = "#8FE0B800",
        }),
      }),
      Gear("sce_zhufushendian_chilun03", 2.9, 3.4, 4.4, 0.56),
    },
  },
  stage.Place("place1", {0, 0.02, 0}, 180), stage.Place("place2", {2, 0.02, 0.6}, 190),
  stage.Group("room", cellar.Steps(cellar.Room())),
  table.unpack(light),
}
