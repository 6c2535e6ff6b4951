-- A game for long evenings: from stone to stone round the village, with two dice. The last one home buys the soup.
local shapes, stage, inn = use "shapes", use "scene/stage", use "scene/inn"
local Box, Round, Add = inn.Box, inn.Round, inn.Add
local size, side = 2.5, 7  -- of a field; so many on each side

local things = inn.Boards(-40, 40, -24, 40, -0.6, 6, {"#7F5742", "#86604A", "#7A523F", "#8C664E"})
Add(things, {
  Box({side * size + 1.2, 0.5, side * size + 1.2}, {0, -0.32, 0}, "#6B4A3C"),
  Box({side * size + 0.4, 0.5, side * size + 0.4}, {0, -0.28, 0}, "#86AD5C"),
  Box({side * size - 1.8, 0.5, side * size - 1.8}, {0, -0.27, 0}, "#D8B98C"),
  Box({side * size - 3.2, 0.5, side * size - 3.2}, {0, -0.26, 0}, "#7FA25C"), {"terrain/candle", 14.4, 8, 0, 1},
  {"terrain/mug", -14.6, 8.4, 200, 1}, {"terrain/signpost", 0, 1.2, 0, 0.9}, {"terrain/oak", -3.4, 3.6, 0, 0.9},
  {"terrain/pine", 3.8, 3.4, 0, 0.9}, {"terrain/pine", 4.6, 1.6, 0, 0.7}, {"terrain/rock", -4.4, 0.8, 0, 0.8},
  {"terrain/bush", 2.0, 4.6, 0, 0.8},
})
--- Where the dots of a number are, from the middle of a side.
local dots = {
  { {0, 0} }, { {-1, 1}, {1, -1} }, { {-1, 1}, {0, 0}, {1, -1} }, { {-1, 1}, {1, 1}, {-1, -1}, {1, -1} },
  { {-1, 1}, {1, 1}, {0, 0}, {-1, -1}, {1, -1} }, { {-1, 1}, {1, 1}, {-1, 0}, {1, 0}, {-1, -1}, {1, -1} },
}
--- Where a dot lies on each side, and how it is turned there. Opposite sides make seven.
local sides = {
  { function(a, b) return {a, 0.55, b} end }, { function(a, b) return {a, b, -0.55} end, {90, 0, 0} },
  { function(a, b) return {0.55, a, b} end, {0, 0, 90} }, { function(a, b) return {-0.55, a, b} end, {0, 0, 90} },
  { function(a, b) return {a, b, 0.55} end, {90, 0, 0} }, { function(a, b) return {a, -0.55, b} end },
}
--- A die that shows its one; the script turns it.
local function Die(number, x, z, turn)
  local die = { Box({1.1, 1.1, 1.1}, {0, 0, 0}, "#FFF6E3") }
  for side, spots in ipairs(dots) do
    local Place, tilt = table.unpack(sides[side])
    for _, spot in ipairs(spots) do
      Add(die, { Round({0.2, 0.04, 0.2}, Place(spot[1] * 0.28, spot[2] * 0.28), "#2E2433", tilt) })
    end
  end
  return Object("die" .. number) {
    layer = "Avatar", position = {x, 0, z}, rotation = {0, turn, 0}, Collider { center = {0, 0.55, 0}, size = {1.6, 1.1, 1.6} },
    LuaBehaviour { scriptShortPath = "GameLogic/Scene/BoardField" },
    Object "cube" { layer = "Avatar", position = {0, 0.55, 0}, shapes.Group("bone", "Avatar", die) },
  }
end

local places = {
  [1] = { {"terrain/inn", 0, 0, 0, 0.48} }, [7] = { {"terrain/cave", 0, 0.2, 0, 0.24} },
  [13] = { {"terrain/beacon", 0, 0, 0, 0.34} }, [19] = { {"terrain/market", 0, 0, 0, 0.5} },
  [4] = { {"terrain/mill", 0, 0.2, 0, 0.38} }, [10] = { {"terrain/cottage", 0, 0, 0, 0.56} },
  [16] = { {"terrain/smithy", -0.3, 0, 0, 0.46} }, [22] = { {"terrain/arena_gate", 0, 0, 0, 0.24} },
  [3] = { {"terrain/chest", 0, 0, 0, 0.8} }, [9] = { {"terrain/mushroom", 0, 0, 0, 0.5} },
  [15] = { {"terrain/chest", 0, 0, 0, 0.8} }, [20] = { {"terrain/well", 0, 0, 0, 0.5} },
}
local colors = {"#C8413A", "#3F7FBF", "#2E9494", "#6F55A8"}
local fields = { layer = "Avatar" }
for i = 0, side * 4 - 5 do  -- from the near left corner, clockwise
  local edge, step = i // (side - 1), i % (side - 1)
  local a, b = (step - (side - 1) / 2) * size, (side - 1) / 2 * size
  local x, z = table.unpack(({ {-b, a}, {a, b}, {b, -a}, {-a, -b} })[edge + 1])
  local look = { table.unpack(places[i + 1] or {}) }
  Add(look, inn.Disc(step == 0 and 2.9 or 2.3, 0.3, {0, -0.17, 0}, step == 0 and "#F6BE3B" or colors[i % 4 + 1]))
  Add(look, inn.Disc(step == 0 and 2.6 or 1.94, 0.3, {0, -0.14, 0}, "#FBF0DA"))
  fields[#fields + 1] = Object(string.format("Field%02d", i + 1)) {
    layer = "Avatar", position = {x, 0.06, z}, Collider { size = {size - 0.1, 0.1, size - 0.1} },
    LuaBehaviour { scriptShortPath = "GameLogic/Scene/BoardField" },
    shapes.Group("field", "Avatar", look),
  }
end
fields[#fields + 1] = Object "piece" {  -- whoever is on the way home
  layer = "Avatar", position = {-7.5, 0.06, -8.4},
  shapes.Group("wood", "Avatar", {
    Round({0.9, 0.2, 0.9}, {0, 0.12, 0}, "#A83C14"), inn.Cone({0.8, 1.3, 0.8}, {0, 0.85, 0}, "#E0561F"),
    inn.Ball({0.62, 0.62, 0.62}, {0, 1.6, 0}, "#F6BE3B"),
  }),
}

return Object "board_game" {
  layer = "Avatar",
  AvatarMonopolyScene {},
  stage.Air { ambient = {0.52, 0.46, 0.56}, fog = 0.004 },
  stage.Eye({0, 26.8, -28.1}, 47.2, 0, 30),
  stage.Sun({0, 0, 2}, {48, 40, 0}, {0.76, 0.64, 0.48}, 20),
  stage.Lamp("candle", {13.6, 6.6, 6.4}, {1.1, 0.7, 0.34}, 14),
  stage.Group("table", things),
  Object "fields"(fields),
  Die(1, -1.6, -2.6, 20), Die(2, 0.9, -3.0, -34),
}
