-- The inn has a birthday. Nobody knows which one, so the cake is large.
local stage, inn = use "scene/stage", use "scene/inn"
local Box, Ball, Round, Cone, Add, Put = inn.Box, inn.Ball, inn.Round, inn.Cone, inn.Add, (use "scene/land").Put
local Guests = use "scene/guests"

--- Pennants on a rope that hangs through, from one place to another.
local function Garland(list, from, to)
  local colors, count = {"#D93A4A", "#F6BE3B", "#2E9494", "#FFF6E3", "#6F55A8"}, 13
  local function At(t)
    local x, y, z = from[1] + (to[1] - from[1]) * t, from[2] + (to[2] - from[2]) * t, from[3] + (to[3] - from[3]) * t
    return { x, y - 1.5 * math.sin(math.pi * t), z }
  end
  for i = 0, count do
    local place, last = At(i / count), At((i - 1) / count)
    if i % 4 == 2 then
      Add(list, { Ball({0.3, 0.34, 0.3}, {place[1], place[2] - 0.2, place[3]}, "#FFD66B", true) })
    else
      Add(list, { Cone({0.5, 0.62, 0.05}, {place[1], place[2] - 0.3, place[3]}, colors[i % 5 + 1], {180, 0, 0}) })
    end
    if i > 0 then
      local x, y, z = place[1] - last[1], place[2] - last[2], place[3] - last[3]
      local flat = math.sqrt(x * x + z * z)
      local middle = { (place[1] + last[1]) / 2, (place[2] + last[2]) / 2, (place[3] + last[3]) / 2 }
      local turn = { 0, -math.deg(math.atan(z, x)), math.deg(math.atan(y, flat)) }
      Add(list, { Box({math.sqrt(flat * flat + y * y) + 0.03, 0.05, 0.05}, middle, "#43354F", turn) })
    end
  end
end

local square = { Box({90, 0.4, 70}, {0, -0.24, 24}, "#7FA25C") }
Add(square, inn.Disc(20, 0.1, {0, -0.03, 4}, "#C9A578"))
Add(square, inn.Disc(19, 0.1, {0, -0.02, 4}, "#D8B98C"))
Add(square, {
  {"terrain/inn", -8.6, 12.5, -18, 1.5}, {"terrain/cottage", 9.0, 13, 20, 1.6}, {"terrain/hall", 0.6, 18, 0, 1.2},
  {"terrain/lamp", -5.6, 8.6, 0, 1.4}, {"terrain/lamp", 5.6, 8.6, 180, 1.4}, {"terrain/oak", -15, 13, 0, 1.6},
  {"terrain/oak", 15.4, 12, 60, 1.7}, {"terrain/pine", -13, 19, 0, 1.8}, {"terrain/pine", 12.6, 20, 0, 1.8},
  {"terrain/pine", -6, 24, 0, 1.8}, {"terrain/oak", 7.4, 24, 0, 1.6},
})
for side = -1, 1, 2 do
  Add(square, {
    Round({0.2, 7.4, 0.2}, {side * 9.4, 3.7, 3}, "#6B4A3C"), Ball({0.44, 0.44, 0.44}, {side * 9.4, 7.5, 3}, "#F6BE3B"),
  })
end
Garland(square, {-9.4, 7.2, 3}, {0, 7.6, 8})
Garland(square, {0, 7.6, 8}, {9.4, 7.2, 3})
Garland(square, {-9.4, 7.2, 3}, {9.4, 7.2, 3})
Add(square, { Round({0.22, 7.8, 0.22}, {0, 3.9, 8}, "#6B4A3C") })

--- What can be tapped; its script hears OnClick<name>.
local function Thing(name, position, hit, ...)
  return Object(name) {
    layer = "Anniversary", position = position, Collider { center = {0, hit[2] / 2, 0}, size = hit }, ...
  }
end
local rim = {
  Round({3.2, 0.12, 3.2}, {0, 0, 0.1}, "#8A5A42", {90, 0, 0}), Round({0.6, 0.3, 0.6}, {0, 0, -0.05}, "#FFF6E3", {90, 0, 0}),
}
for i = 0, 7 do
  local angle = i * 45
  local place = { 0.78 * math.sin(math.rad(angle)), 0.78 * math.cos(math.rad(angle)), i % 2 * 0.03 }
  Add(rim, { Box({0.9, 1.1, 0.16}, place, i % 2 == 0 and "#F6BE3B" or "#D93A4A", {0, 0, -angle}) })
end

return Object "anniversary" {
  layer = "Anniversary",
  LuaBehaviour { scriptShortPath = "GameLogic/Scene/Anniversary", IsOnClickPassGameObject = true },
  AnniversaryAvatarScene { _camera = "eye" },
  stage.Air { sky = {0.24, 0.28, 0.50}, air = {0.93, 0.60, 0.52}, ambient = {0.50, 0.45, 0.60}, fog = 0.012 },
  stage.Eye({0, 7.0, -19.6}, 12.4, 0, 33),
  stage.Sun({0, 0, 5}, {44, 40, 0}, {0.74, 0.56, 0.44}, 18),
  stage.Lamp("cake", {0, 6.4, 0.4}, {1.3, 0.85, 0.42}, 9),
  stage.Group("square", square),
  Thing("Cake", {0, 0, 3.4}, {4.8, 5, 4.8}, stage.Group("thing", { {"terrain/cake", 0, 0} })),
  Thing("Presents", {5.2, 0, 0.6}, {4, 2.6, 3}, Put("terrain/presents", 0, 0, 0, 1.15)),
  Thing("Wheel", {-5.6, 0, 1.6}, {3.4, 4.4, 1.4}, stage.Group("stand", {
    Round({0.3, 2.2, 0.3}, {0, 1.1, 0.5}, "#6B4A3C"), Box({1.6, 0.2, 1.0}, {0, 0.1, 0.4}, "#7A5644"),
    Cone({0.3, 0.5, 0.2}, {0, 4.35, -0.1}, "#D93A4A", {180, 0, 0}),
  }), Object "rim" {
    layer = "Anniversary", position = {0, 2.6, 0}, Animation { clips = {"scene/wheel_turns"}, playAutomatically = false },
    stage.Group("wood", rim),
  }),
  Object "strangers" { layer = "Anniversary", Put("figure/mossling", -1.2, -2.4, 190) },
  Guests("Anniversary", {
    {"ulm", -2.7, -0.6, 165}, {"tallow", 2.6, 0.2, 190}, {"wolf", 1.0, -2.6, 120}, {"brannor", -7.7, -1.0, 150},
    {"dally", -4.8, -1.2, 160}, {"linden", 8.2, -0.8, 215}, {"gable", 8.8, 4, 215}, {"velvet", 4, 5.4, 195},
    {"duchess", 3.4, -2.4, 210}, {"snuffer_awake", -3.2, 5, 165}, {"sirelle", 5.9, -2.7, 205},
  }),
  Object "confetti" {
    layer = "Anniversary", position = {0, 10, 3},
    (use "Effect/parts").Particles("star", {
      rays = 4, inner = 0.7, loop = true, playOnAwake = true, prewarm = true, duration = 6, rate = 9, startLifetime = 6,
      startSpeed = -1.3, variation = 0.4, spread = 12, radius = 8,
      startSize = 0.24, rotationSpeed = 140, startColor = "#F6BE3B", endColor = "#D93A4A",
    }),
  },
}
