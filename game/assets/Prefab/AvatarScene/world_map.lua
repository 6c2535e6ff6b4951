-- The long road on old parchment: somebody has put a mug on it.
local stage, inn, map = use "scene/stage", use "scene/inn", use "scene/map"
local Box, Round, Cone, Add = inn.Box, inn.Round, inn.Cone, inn.Add
local length = 117

local list = {
  {
    name = "The inn", z = -0.6,
    things = { {"terrain/inn", -0.5, 0.6, -12, 0.95}, {"terrain/lamp", 1.9, -1.2, 180, 1}, {"terrain/oak", 2.2, 1.2, 0, 0.8} },
  },
  { name = "The old arch", z = 2.2, things = {
    {"terrain/arch", 0.2, 0.8, 14, 0.95}, {"terrain/lamp", -1.8, -1.2, 0, 1}, {"terrain/pine", -2.0, 1.4, 0, 0.8},
    {"terrain/pine", 2.4, 0.9, 0, 0.7}, {"terrain/rock", 1.4, -1.6, 0, 0.8},
  } },
  { name = "Mushroom wood", z = -1.4, ground = "#5F8F50", things = {
    {"terrain/mushroom", 0.3, -0.5, 0, 0.95}, {"terrain/mushroom", -1.7, -1.2, 30, 0.55}, {"terrain/pine", -1.6, 1.2, 0, 1},
    {"terrain/pine", 1.8, 1.1, 0, 1.1}, {"terrain/pine", 0.2, 2.1, 0, 1.05}, {"terrain/pine", 2.4, -0.6, 0, 0.7},
  } },
  { name = "Toll bridge", z = 2.6, things = {
    Box({1.9, 0.06, 6.1}, {0, 0.0, 0}, "#3F9EA0"), {"terrain/bridge", 0, 0, 0, 0.94}, {"terrain/cottage", 2.1, 1.9, 20, 0.6},
    {"terrain/bush", -2.1, -1.5, 0, 0.8}, {"terrain/pine", -2, 1.9, 0, 0.8},
  } },
  { name = "The mill", z = -0.8, ground = "#A9B05C", things = {
    {"terrain/mill", 0, 0.8, 0, 0.72}, {"terrain/fence", -1.9, -1.6, 20, 0.5}, {"terrain/fence", 1.9, -1.6, -20, 0.5},
    {"terrain/oak", 2.2, 1.2, 0, 0.7},
  }, more = Object "more" {
    layer = "Avatar", position = {0, 3.5, -0.5}, scale = {0.72, 0.72, 0.72}, Animation { clips = {"Camera/sails"} },
    stage.Group("parts", { {"terrain/sails", 0, 0} }),
  } },
  {
    name = "Growling cave", z = 2.0, ground = "#B0935F",
    things = {
      {"terrain/cave", 0, 0.8, -8, 0.6}, {"terrain/oak", 2.5, -0.6, 0, 0.7}, {"terrain/oak", -2.5, -0.4, 70, 0.6},
      {"terrain/stump", 1.2, -2.2, 0, 0.8},
    },
  },
  {
    name = "Market town", z = -1.6,
    things = {
      {"terrain/market", 0.4, -1.4, 8, 0.7}, {"terrain/cottage", -1.7, 1.0, 20, 0.8}, {"terrain/hall", 1.5, 1.7, -14, 0.56},
      {"terrain/lamp", -2.5, -1.2, 0, 0.9},
    },
  },
  { name = "Quiet stones", z = 2.4, ground = "#8C9A86", things = {
    {"terrain/menhir", -2.0, 0.3, 20, 0.9}, {"terrain/menhir", 2.0, 0.2, -20, 1}, {"terrain/menhir", -0.9, 1.9, 0, 0.9},
    {"terrain/menhir", 1.0, 2.0, 0, 1.1}, {"terrain/rock", 0.2, -1.4, 0, 0.7},
  } },
  { name = "Bay of crabs", z = -0.8, ground = "#E2C393", things = {
    Box({3.4, 0.06, 5.0}, {1.3, 0.0, 0}, "#3F9EA0"), {"terrain/ship", 0.8, 0.5, 8, 0.62}, {"terrain/palm", -2.0, 1.0, 0, 0.8},
    {"terrain/palm", -1.7, -1.5, 140, 0.6}, {"terrain/chest", -0.9, -2.2, -20, 0.6},
  } },
  {
    name = "The last lamp", z = 1.4,
    things = {
      {"terrain/beacon", 0, 0.6, 0, 0.66}, {"terrain/rock", -2.0, -0.8, 0, 0.9}, {"terrain/pine", 2.1, 0.8, 0, 0.9},
      {"terrain/pine", -1.9, 1.6, 0, 0.8},
    },
  },
}
for i, place in ipairs(list) do place.x = (i - 1) * length / (#list - 1) end

local things = inn.Boards(-40, length + 40, -24, 40, -0.5, 6, {"#7F5742", "#86604A", "#7A523F", "#8C664E"})
local ink = "#B08E5E"
Add(things, {
  Box({length + 34, 0.12, 19}, {length / 2, -0.1, 0.6}, "#D9B987"),
  Box({length + 32.6, 0.12, 17.8}, {length / 2, -0.07, 0.6}, "#EBD3A4"),
  Round({1.5, 19.4, 1.5}, {-17, 0.3, 0.6}, "#D9B987", {90, 0, 0}),
  Round({1.5, 19.4, 1.5}, {length + 17, 0.3, 0.6}, "#D9B987", {90, 0, 0}),
})
math.randomseed(12)
for x = -12, length + 12, 3.4 do  -- drawn hills, along the upper and the lower edge
  for _, z in ipairs {7.0, -6.0} do
    local at, high = x + math.random() * 2, 0.9 + math.random() * 0.9
    if math.random() < 0.72 then
      Add(things, {
        Box({0.14, 0.04, high * 1.3}, {at - high * 0.36, 0, z}, ink, {0, 34, 0}),
        Box({0.14, 0.04, high * 1.3}, {at + high * 0.36, 0, z}, ink, {0, -34, 0}),
      })
    else
      Add(things, {
        Cone({0.9, 1.3, 0.02}, {at, 0.0, z + 0.2}, "#C3B37C", {90, 0, 0}), Box({0.12, 0.04, 0.5}, {at, 0, z - 0.6}, ink),
      })
    end
  end
end
for _, x in ipairs {6.6, 71} do  -- where the mug stood
  Add(things, inn.Disc(3.5, 0.04, {x, -0.002, -4.9 + x * 0.01}, "#C9A06C"))
  Add(things, inn.Disc(3.0, 0.04, {x, 0.006, -4.9 + x * 0.01}, "#EBD3A4"))
end
for i, prop in ipairs {"terrain/mug", "terrain/bowl", "terrain/candle", "terrain/mug", "terrain/bowl", "terrain/candle"} do
  Add(things, { {prop, i * 22 - 24, 14.4 + i % 2, i * 70, 1} })
end

return Object "world_map" {
  layer = "Avatar",
  LuaBehaviour { scriptShortPath = "GameLogic/Scene/WorldMap" },
  GuajiWorldMapScene {
    m_DragObj = "drag", m_LuaBehaviour = ".", m_MoveMin = 0, m_MoveMax = 117, m_NodeObjectContainer = "items",
  },
  stage.Air { ambient = {0.53, 0.48, 0.56}, air = {0.36, 0.25, 0.30}, fog = 0.006 },
  map.Eye(),
  stage.Group("table", things),
  map.Items(list, { rim = "#8A5A42", ground = "#86AD5C", way = "#C8413A" }),
  map.Plane(length),
}
