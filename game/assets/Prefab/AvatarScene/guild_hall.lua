-- Inside the guild's hall: a long wall with something to do every few steps. A finger pulls it past.
local stage, inn, house, places = use "scene/stage", use "scene/inn", use "scene/house", use "scene/places"
local Box, Ball, Round, Cone, Add = inn.Box, inn.Ball, inn.Round, inn.Cone, inn.Add
local left, right, top, wall = -19, 14, 7.2, 3.6  -- also narrow screens see no sky above it

local room = {}
Add(room, inn.Boards(left, right, -5, wall, 0))
Add(room, inn.Wall(left, right, 0, top, wall))
for x = left + 1.6, right, 4.4 do Add(room, { inn.Post(x, 0, top, wall, 0.34) }) end
for i, x in ipairs {-11.2, -2.4, 6.4} do
  Add(room, house.Banner(x, 3.9, wall - 0.14, i % 2 == 0 and "#B5523A" or "#2E9494", 1.1))
end
for _, x in ipairs {-11.4, -7.0, -2.6, 1.8, 6.2} do Add(room, inn.Lantern(x, 3.9, 1.0, 2.2)) end

--- Where everybody sits, sooner or later.
local bench = {
  Box({4.6, 0.14, 1.2}, {0, 0.86, 0}, "#C98F58"), Box({0.3, 0.8, 0.9}, {-1.8, 0.4, 0}, "#7A5644"),
  Box({0.3, 0.8, 0.9}, {1.8, 0.4, 0}, "#7A5644"), Box({4.4, 0.1, 0.5}, {0, 0.48, -1.1}, "#A97A55"),
}
for i = -1, 1 do
  Add(bench, {
    Box({0.12, 0.44, 0.4}, {i * 1.8, 0.22, -1.1}, "#7A5644"),
    Round({0.26, 0.3, 0.26}, {i * 1.2 + 0.3, 1.07, 0.1}, i == 0 and "#2E9494" or "#3F7FBF"),
    Round({0.6, 0.1, 0.6}, {i * 1.3 - 0.2, 0.97, -0.1}, "#FBF0DA"),
    Ball({0.34, 0.2, 0.34}, {i * 1.3 - 0.2, 1.04, -0.1}, "#C2622E"),
  })
end

local board = {
  Box({2.5, 1.7, 0.12}, {0, 1.95, 0}, "#B58760"), Box({2.7, 0.14, 0.2}, {0, 2.84, 0}, "#6B4A3C"),
  Box({2.7, 0.14, 0.2}, {0, 1.06, 0}, "#6B4A3C"), Box({0.14, 1.9, 0.2}, {-1.3, 1.95, 0}, "#6B4A3C"),
  Box({0.14, 1.9, 0.2}, {1.3, 1.95, 0}, "#6B4A3C"),
}
for i, paper in ipairs {
  {-0.8, 2.3, 4, "#FFF6E3"}, {0.05, 2.36, -5, "#FBF0DA"}, {0.82, 2.2, 3, "#F4D98C"}, {-0.62, 1.56, -6, "#F4D98C"},
  {0.3, 1.5, 5, "#FFF6E3"},
} do
  Add(board, {
    Box({0.62, 0.7, 0.04}, {paper[1], paper[2], -0.08}, paper[4], {0, 0, paper[3]}),
    Ball({0.1, 0.1, 0.08}, {paper[1], paper[2] + 0.26, -0.12}, "#D93A4A"),
    Box({0.4, 0.05, 0.02}, {paper[1], paper[2], -0.11}, "#8F8796", {0, 0, paper[3]}),
  })
end

local kettle = {
  Round({1.9, 0.2, 1.9}, {0, 0.1, 0}, "#8F8896"), Round({0.2, 1.4, 0.2}, {0.1, 0.32, 0.1}, "#6B4A3C", {0, 30, 90}),
  Round({0.2, 1.4, 0.2}, {0, 0.34, -0.1}, "#5B4038", {0, -40, 90}),
  Cone({0.5, 0.6, 0.4}, {-0.3, 0.6, -0.4}, "#F08A34", nil, true), Cone({0.5, 0.6, 0.4}, {0.3, 0.6, -0.4}, "#E0561F", nil, true),
  Round({0.12, 0.9, 0.12}, {-0.72, 0.6, -0.1}, "#5B5468"), Round({0.12, 0.9, 0.12}, {0.72, 0.6, -0.1}, "#5B5468"),  -- its legs
  Ball({1.8, 1.3, 1.8}, {0, 1.42, 0}, "#43354F"), Round({1.66, 0.2, 1.66}, {0, 2.0, 0}, "#5B5468"),
  Round({1.46, 0.1, 1.46}, {0, 2.09, 0}, "#E0993F"), Ball({0.3, 0.2, 0.3}, {-0.3, 2.14, -0.2}, "#6DB257"),
  Ball({0.3, 0.2, 0.3}, {0.3, 2.14, 0.1}, "#E8622A"),
}

local counter = {
  Box({3.0, 1.0, 0.9}, {0, 0.5, 0}, "#9A6B4A"), Box({3.2, 0.14, 1.1}, {0, 1.06, 0}, "#C98F58"), {"terrain/chest", 0, 0, 0, 0.1},
}
Add(counter, inn.Shelf(0, 2.0, 1.3, 2.8, 1))
Add(counter, inn.Shelf(0, 2.9, 1.3, 2.8, 4))
Add(counter, {
  Ball({0.4, 0.5, 0.4}, {-0.9, 1.36, 0}, "#6F55A8"), Ball({0.36, 0.36, 0.36}, {-0.2, 1.3, 0}, "#F6BE3B"),
  Round({0.5, 0.1, 0.5}, {0.8, 1.18, 0}, "#F6BE3B"), Round({0.5, 0.1, 0.5}, {0.84, 1.28, 0}, "#F6BE3B"),
})

local hatch = {  -- down to the raid
  Box({2.2, 2.9, 0.2}, {0, 1.45, 0.1}, "#8F8896"), Box({1.6, 2.5, 0.2}, {0, 1.25, 0}, "#2E2433"),
  Box({2.5, 0.4, 0.5}, {0, 3.0, 0}, "#BDB2B4"), Box({0.4, 2.8, 0.4}, {-1.1, 1.4, -0.05}, "#BDB2B4"),
  Box({0.4, 2.8, 0.4}, {1.1, 1.4, -0.05}, "#BDB2B4"), Box({1.6, 0.24, 0.5}, {0, 0.12, -0.3}, "#A39CA8"),
  Ball({0.17, 0.22, 0.06}, {-0.26, 1.5, -0.14}, "#FFE75E", true), Ball({0.17, 0.22, 0.06}, {0.12, 1.5, -0.14}, "#FFE75E", true),
}

local function Wall(name, things, x, z, words, high, sound)
  local top = math.max(high + 0.4, 3.7)  -- a finger also meets the sign
  return places.Place(name, things, {x, z}, words, {0, high, -0.5}, { {0, top / 2 - 0.05, 0}, {3.5, top + 0.1} }, {
    sound = sound, lean = 6, size = 0.62,
  })
end

return Object "guild_hall" {
  layer = "Avatar",
  LuaBehaviour { scriptShortPath = "GameLogic/Scene/GuildHall", IsOnClickPassGameObject = true },
  GuildScene { dragObj = "drag", luaBehaviour = ".", moveDelta = 0.025, moveMin = -5, moveMax = 0 },
  AvatarSceneClickCheck {},
  Animation { clips = {"scene/flicker"} },
  stage.Air { ambient = {0.46, 0.40, 0.50} },
  stage.Eye({0, 2.7, -10.2}, 5, 0, 32),
  stage.Sun({-2.5, 0, 0}, {42, 36, 0}, {0.78, 0.60, 0.42}, 14),
  stage.Lamp("fire", {-4.7, 1.6, 0.4}, {1.5, 0.7, 0.25}, 6), stage.Lamp("lantern", {2.4, 3.6, 0}, {0.9, 0.65, 0.3}, 6),
  stage.Lamp("lantern2", {-9.6, 3.6, 0}, {0.9, 0.65, 0.3}, 6),
  Object "drag" { layer = "Avatar", position = {-2.5, 2, 4.2}, Collider { size = {40, 12, 0.1} } },
  stage.Group("room", room),
  Wall("Raid", hatch, -9.2, 3.3, "Raid", 3.3, "effect/growl"),
  Wall("Kettle", kettle, -4.7, 2.2, "Soup fund", 2.7, "effect/heal"),
  Wall("Board", board, -0.5, 3.4, "Ranking", 3.1),
  Wall("Shop", counter, 4.0, 2.1, "Your share", 3.7, "effect/coins"),
  Object "table" { layer = "Avatar", position = {0.6, 0, -1.6}, stage.Group("wood", bench) },
  (use "scene/guests")("Avatar", {
    {"brannor", -2.3, 1.4, 150}, {"wolf", -7.4, -1.4, 120}, {"dally", 1.7, 1.8, 200}, {"duchess", -11.4, 0.4, 140},
  }),
  inn.Dust(-3, 2, 0.5, 5),
}
