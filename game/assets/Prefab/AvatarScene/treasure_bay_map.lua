-- The bay on a sailor's chart. There is a cross on each place, and one of them is right.
local stage, inn, map = use "scene/stage", use "scene/inn", use "scene/map"
local Box, Ball, Round, Cone, Add = inn.Box, inn.Ball, inn.Round, inn.Cone, inn.Add
local length = 117

local list = {
  { name = "The pier", z = -0.8, ground = "#3F9EA0", cross = {1.2, 0.24, -1.5}, things = {
    {"terrain/ship", 0.6, 0.9, 6, 0.72}, Box({5.4, 0.2, 1.1}, {-0.2, 0.1, -1.5}, "#A97A55"),
    Box({1.0, 0.2, 2.6}, {-1.8, 0.1, -0.2}, "#9A6B4A"), {"terrain/lamp", -2.3, -1.5, 0, 0.8},
  } },
  {
    name = "Nut island", z = 2.2,
    things = {
      {"terrain/palm", 0.2, 0.6, 0, 1.05}, {"terrain/palm", -1.4, -0.5, 160, 0.8}, {"terrain/palm", 1.7, 1.2, 90, 0.75},
      {"terrain/rock", 1.6, -1.3, 0, 0.7},
    },
  },
  { name = "Old wreck", z = -1.4, ground = "#3F9EA0", things = {
    {"terrain/rock", 1.9, -0.6, 10, 1.1}, {"terrain/rock", -2.1, 1.2, 90, 0.9}, {"terrain/chest", -1.4, -1.7, 20, 0.66},
  },
    more = Object "more" {
      layer = "Avatar", position = {-0.1, -0.5, 0.5}, rotation = {14, 166, 12},
      stage.Group("parts", { {"terrain/ship", 0, 0, 0, 0.68} }),
    } },
  {
    name = "Skull rock", z = 2.4,
    things = { {"terrain/cave", 0, 0.8, 4, 0.56}, {"terrain/palm", 2.4, -0.6, 40, 0.75}, {"terrain/rock", -2.0, -1.2, 0, 0.6} },
  },
  { name = "Fire isle", z = -0.6, ground = "#C9A578", cross = {1.4, 0.02, -1.8}, things = {
    Cone({5.0, 3.6, 5.0}, {0, 1.7, 0.5}, "#7E6A5E"), Round({1.5, 0.5, 1.5}, {0, 3.0, 0.5}, "#5B4038"),
    Ball({1.2, 0.5, 1.2}, {0, 3.24, 0.5}, "#FF8A3C", true),
    Ball({0.5, 1.6, 0.4}, {-0.6, 2.3, -0.7}, "#FF8A3C", true, {30, 0, 0}), {"terrain/palm", 2.3, -1.2, 0, 0.6},
    {"terrain/palm", -2.2, -1.1, 120, 0.55},
  } },
  {
    name = "Lost lamp", z = 2.0,
    things = {
      {"terrain/beacon", 0, 0.6, 0, 0.56}, {"terrain/rock", -1.9, -0.6, 0, 0.8}, {"terrain/palm", 2.1, -0.4, 60, 0.75},
    },
  },
  { name = "Turtle", z = -1.2, ground = "#3F9EA0", things = {
    Ball({4.6, 2.8, 4.0}, {0, 0.1, 0.5}, "#6D9450"), Ball({3.4, 2.4, 2.9}, {0, 0.6, 0.5}, "#7FA65A"),
    Ball({1.4, 1.2, 1.3}, {-2.5, 0.6, -0.5}, "#A9CC70"), Ball({0.16, 0.24, 0.12}, {-2.7, 0.8, -1.12}, "#2E2433"),
    Ball({0.16, 0.24, 0.12}, {-2.2, 0.8, -1.14}, "#2E2433"), {"terrain/palm", 0.4, 0.7, 0, 0.1},
    Ball({1.2, 0.4, 0.7}, {1.7, 0.1, -1.5}, "#A9CC70"), Ball({1.2, 0.4, 0.7}, {-1.1, 0.1, -1.8}, "#A9CC70"),
  } },
  { name = "Treasure", z = 1.2, things = {
    {"terrain/chest", 0, -0.2, -10, 1.5}, {"terrain/palm", -2.0, 0.9, 0, 1}, {"terrain/palm", 2.1, 0.9, 140, 0.9},
  } },
}
for i, place in ipairs(list) do
  place.x = (i - 1) * length / (#list - 1)
  for _, turn in ipairs {45, -45} do
    Add(place.things, { Box({1.9, 0.06, 0.36}, place.cross or {0.2, 0.02, -1.7}, "#C8413A", {0, turn, 0}) })
  end
end

local things = inn.Boards(-40, length + 40, -24, 40, -0.5, 6, {"#7F5742", "#86604A", "#7A523F", "#8C664E"})
Add(things, {
  Box({length + 34, 0.12, 19}, {length / 2, -0.1, 0.6}, "#E6CDA4"),
  Box({length + 32.6, 0.12, 17.8}, {length / 2, -0.07, 0.6}, "#6FB5B0"),
})
math.randomseed(21)
for x = -14, length + 14, 2.3 do  -- waves
  for _, z in ipairs {7.4, 4.4, -3.9, -6.4} do
    local at = x + math.random() * 1.6
    if math.random() < 0.62 then
      Add(things, {
        Box({0.7, 0.04, 0.13}, {at - 0.3, 0, z}, "#A5D8CF", {0, 24, 0}),
        Box({0.7, 0.04, 0.13}, {at + 0.3, 0, z}, "#A5D8CF", {0, -24, 0}),
      })
    end
  end
end
for i, prop in ipairs {"terrain/candle", "terrain/mug", "terrain/bowl", "terrain/candle", "terrain/mug", "terrain/bowl"} do
  Add(things, { {prop, i * 22 - 24, 14.4 + i % 2, i * 70, 1} })
end

return Object "treasure_bay_map" {
  layer = "Avatar",
  LuaBehaviour { scriptShortPath = "GameLogic/Scene/TreasureBayMap" },
  TreasureBayMapScene {
    m_DragObj = "drag", m_LuaBehaviour = ".", m_MoveMin = 0, m_MoveMax = 117, m_NodeObjectContainer = "items",
  },
  stage.Air { ambient = {0.53, 0.50, 0.60}, air = {0.36, 0.25, 0.30}, fog = 0.006 },
  map.Eye(),
  stage.Group("table", things),
  map.Items(list, { rim = "#EBD3A4", ground = "#E2C393", way = "#FFF6E3" }),
  map.Plane(length),
}
