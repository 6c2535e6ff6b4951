-- Fights are planned on the inn's table, between supper and the candle. Own heroes stand on the left, the others on the
-- right; four rows each, of which 0 to 3 is the one in front.
local stage, inn = use "scene/stage", use "scene/inn"
local Box, Ball, Add = inn.Box, inn.Ball, inn.Add
local size, gap = 3, 3  -- of a field, and between the sides

local things = inn.Boards(-40, 40, -24, 36, -0.6, 6, {"#7F5742", "#86604A", "#7A523F", "#8C664E"})
local length, width = 8 * size + gap, 4 * size
Add(things, {
  Box({length + 2.4, 0.6, width + 2.4}, {0, -0.34, 0}, "#5B4038"),
  Box({length + 1.8, 0.6, width + 1.8}, {0, -0.31, 0}, "#C98F58"),
  Box({length + 0.5, 0.6, width + 0.5}, {0, -0.29, 0}, "#6B4A3C"),
  Box({gap - 0.3, 0.6, width + 0.5}, {0, -0.28, 0}, "#D8B98C"),
  {"terrain/mug", -17.6, 7.4, 200, 1}, {"terrain/bowl", -3.4, 13.2, 0, 1}, {"terrain/candle", 17.8, 6.6, 0, 1},
  {"terrain/lamp", -0.2, 6.6, 0, 1}, {"terrain/lamp", 0.2, -6.6, 180, 1},
})
for i = 0, 5 do  -- the road between them
  Add(things, { Box({1.1, 0.1, 0.7}, {(i % 2 - 0.5) * 0.8, 0.02, -5 + 2 * i}, "#E6CDA4", {0, i * 37 % 30 - 15, 0}) })
end

local places, names = { own = {}, enemy = {} }, { own = {}, enemy = {} }
for side, colors in pairs { own = {"#C6CC9C", "#A9B884"}, enemy = {"#BD9C80", "#A4826B"} } do
  local to = side == "own" and -1 or 1
  for slot = 0, 15 do
    local row, column = slot // 4, slot % 4
    local x, z = to * (gap / 2 + (row + 0.5) * size), (1.5 - column) * size
    Add(things, { Box({size - 0.1, 0.6, size - 0.1}, {x, -0.28, z}, colors[(row + column) % 2 + 1]) })
    places[side][slot + 1] = stage.Place(side .. slot, {x, 0.02, z - 0.9}, -to * 90, 1.5)
    names[side][slot + 1] = side .. slot
  end
end

-- The soup is hot: nobody sees who stands on the other side.
local steam = {}
math.randomseed(2)
for i = 0, 23 do
  local x, z, wide = 2.6 + i % 6 * 2.2 + math.random(), -5.6 + i // 6 * 3.5 + math.random(), 3.8 + math.random() * 1.6
  Add(steam, { Ball({wide, wide * 0.62, wide}, {x, 2.1 + math.random() * 0.8, z}, i % 2 == 0 and "#EFE6DA" or "#DDD2CC") })
end

return Object "hero_formation" {
  layer = "Avatar",
  AvatarScene { avatarPos = names.own, enemyPos = names.enemy, cloudEffect = "cloud" },
  stage.Air { ambient = {0.50, 0.44, 0.54}, fog = 0.004 },
  stage.Eye({0, 43.7, -27.2}, 60, 0, 24),
  stage.Sun({0, 0, 2}, {48, 40, 0}, {0.76, 0.62, 0.46}, 24),
  stage.Lamp("candle", {17.4, 7, 5}, {1.2, 0.75, 0.35}, 16),
  stage.Group("table", things),
  Object "own" { table.unpack(places.own) },
  Object "enemy" { table.unpack(places.enemy) },
  Object "cloud" {
    layer = "Avatar", active = false, Animation { clips = {"Camera/steam"} },
    Object "puffs" { layer = "Avatar", stage.Group("steam", steam) },
  },
  -- What a finger moves over. It is as high as a hero's belt: whoever is pulled is lifted, and a tap on a head does not
  -- mean the field behind. It reaches far beyond the picture, where somebody may let go as well.
  Object "pull" { layer = "Avatar", position = {0, 2, 0}, Collider { size = {1000, 0.02, 1000} } },
}
