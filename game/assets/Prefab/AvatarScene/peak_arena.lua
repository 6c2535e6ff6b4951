-- Where the best stand, above the clouds: five places in a row, and a plus over each that is free.
local shapes, stage, inn, house = use "shapes", use "scene/stage", use "scene/inn", use "scene/house"
local Box, Ball, Round, Cone, Add = inn.Box, inn.Ball, inn.Round, inn.Cone, inn.Add

local places = { {0, 1.5, -0.6}, {-2.7, 1.05, 0.1}, {2.7, 1.05, 0.1}, {-5.3, 0.65, 0.9}, {5.3, 0.65, 0.9} }

local peak = {}
Add(peak, inn.Disc(17, 0.5, {0, -0.3, 1}, "#6E6478"))
Add(peak, inn.Disc(16, 0.5, {0, -0.24, 1}, "#A39CA8"))
Add(peak, inn.Disc(9, 0.5, {0, -0.23, 1}, "#B3A8B2"))
Add(peak, { Cone({26, 14, 26}, {0, -7.6, 3}, "#7C7086", {180, 0, 0}) })
for i = -2, 2 do
  if i ~= 0 then Add(peak, { {"terrain/menhir", i * 3.9, 6.6 - math.abs(i) * 0.9, -i * 16, 1.25} }) end
end
Add(peak, { {"terrain/arch", 0, 6.4, 0, 1.5}, {"terrain/rock", -7.2, -1.2, 20, 0.9}, {"terrain/rock", 7.1, -0.8, 90, 0.8} })
for side = -1, 1, 2 do
  Add(peak, {
    Round({0.16, 5.6, 0.16}, {side * 7.0, 2.8, 3.2}, "#4A3A48"),
    Round({0.12, 1.3, 0.12}, {side * 6.5, 5.2, 3.1}, "#4A3A48", {0, 0, 90}),
  })
  Add(peak, house.Banner(side * 6.5, 4.3, 3.1, side < 0 and "#2E9494" or "#D93A4A", 1.8))
end
math.randomseed(3)
for i = 1, 46 do  -- clouds below
  local angle, far = math.random() * math.pi - 0.1, 13 + math.random() * 26
  local size = 4 + math.random() * 6
  local place = { far * 1.3 * math.cos(angle), -3.6 - math.random() * 1.6, far * math.sin(angle) }
  Add(peak, { Ball({size * 1.6, size * 0.62, size}, place, i % 3 == 0 and "#F6D9D2" or "#EBC6C9") })
end

local stage_ = {
  layer = "Avatar",
  LuaBehaviour { scriptShortPath = "GameLogic/Scene/PeakArena" },
  RenderTextureAvatarSceneForPeakArena {
    avatarPos = {"place1", "place2", "place3", "place4", "place5"}, btnAddList = {"Add1", "Add2", "Add3", "Add4", "Add5"},
    _LuaBehaviour = ".",
  },
  stage.Air { sky = {0.30, 0.42, 0.70}, air = {0.98, 0.74, 0.64}, ambient = {0.54, 0.50, 0.64}, fog = 0.011 },
  stage.Eye({0, 4.6, -16}, 8.5, 0, 32),
  stage.Sun({0, 0, 2}, {40, 40, 0}, {0.80, 0.64, 0.48}, 14),
}
for i, place in ipairs(places) do
  local x, y, z = table.unpack(place)
  for _, disc in ipairs {
    {2.4, 0.3, 0.1, "#8F8896"}, {1.9, y, y / 2, "#BDB2B4"}, {2.14, 0.2, y - 0.08, "#CFC5C2"}, {1.8, 0.06, y, "#F6BE3B"},
    {1.66, 0.06, y + 0.01, "#CFC5C2"},
  } do
    Add(peak, inn.Disc(disc[1], disc[2], {x, disc[3], z}, disc[4]))
  end
  table.insert(stage_, stage.Place("place" .. i, {x, y + 0.04, z}, 180 + x * 2.4, 1.1))
  table.insert(stage_, Object("Add" .. i) {  -- its script hears OnClickAdd<number>
    layer = "Avatar", position = {x, y + 1.2, z}, Collider { size = {1.8, 2.4, 1.4} },
    shapes.Group("plus", "Avatar", {
      { "bar", "box", {0.9, 0.26, 0.16}, {0, 0, 0}, "#F6BE3B", glow = true },
      { "bar", "box", {0.26, 0.9, 0.16}, {0, 0, 0}, "#F6BE3B", glow = true }, Box({1.06, 0.42, 0.1}, {0, 0, 0.06}, "#43354F"),
      Box({0.42, 1.06, 0.1}, {0, 0, 0.06}, "#43354F"),
    }),
  })
end
table.insert(stage_, stage.Group("peak", peak))
return Object "peak_arena"(stage_)
