-- The town under the great lamp, and the wild outside its fence. What has a sign can be entered.
local shapes, stage, inn, places = use "shapes", use "scene/stage", use "scene/inn", use "scene/places"
local Box, Add, Place, Put = inn.Box, inn.Add, places.Place, (use "scene/land").Put
local Guests = use "scene/guests"

--- A way of sand from one point to another.
local function Way(list, x1, z1, x2, z2, width)
  local length = math.sqrt((x2 - x1) ^ 2 + (z2 - z1) ^ 2)
  local turn = math.deg(math.atan(x2 - x1, z2 - z1))
  list[#list + 1] = Box({width or 2, 0.1, length}, {(x1 + x2) / 2, -0.02, (z1 + z2) / 2}, "#D8B98C", {0, turn, 0})
end

local ground = { Box({140, 0.4, 110}, {0, -0.2, 30}, "#86AD5C") }
Add(ground, inn.Disc(11.4, 0.1, {0, -0.01, 2}, "#C9A578"))
Add(ground, inn.Disc(10.8, 0.1, {0, 0, 2}, "#D8B98C"))
Add(ground, inn.Disc(5, 0.1, {0, 0.01, 2}, "#E6CDA4"))
for _, to in ipairs { {0, -24, 3}, {-11, 10, 2}, {11, 10, 2}, {0, 14, 2.4}, {-12, -3, 2}, {12, -3, 2} } do
  Way(ground, 0, 2, to[1], to[2], to[3])
end
Add(ground, {
  {"terrain/well", 0, 2, 20, 1.1}, {"terrain/lamp", -4.6, -1.6, 0, 1.1}, {"terrain/lamp", 4.6, -1.6, 180, 1.1},
  {"terrain/lamp", -4.6, 6, 0, 1.1}, {"terrain/lamp", 4.6, 6, 180, 1.1}, {"terrain/lamp", -2.1, -8, 0, 1.1},
  {"terrain/lamp", 2.1, -12, 180, 1.1}, {"terrain/cottage", 6.9, 18, -16, 1.1}, {"terrain/cottage", -17.6, 4.6, 40, 1},
  {"terrain/cottage", 18, 4, -36, 1}, {"terrain/bush", -7.4, -7, 0, 1.1}, {"terrain/bush", 8.2, -8, 60, 1.2},
  {"terrain/stump", -4, -10, 0, 1},
})
for i = -9, 9 do  -- the fence behind the town
  local x = i * 4.2
  Add(ground, { {i % 3 == 0 and "terrain/palisade" or "terrain/fence", x, 24 - i * i * 0.16, i * 4.2, 1.05} })
end
math.randomseed(4)
local trees = {}
for _ = 1, 3000 do
  local x, z = math.random() * 110 - 55, math.random() * 70 - 12
  local free = (x / 20) ^ 2 + ((z - 6) / 19.5) ^ 2 > 1 and (math.abs(x) > 24 or z > 12)
  for _, tree in ipairs(trees) do free = free and (x - tree[1]) ^ 2 + (z - tree[2]) ^ 2 > 8 end
  if free and #trees < 190 then
    trees[#trees + 1] = {x, z}
    Add(ground, {
      {math.random() < 0.4 and "terrain/oak" or "terrain/pine", x, z, math.random(0, 359), 1.1 + 0.5 * math.random()},
    })
  end
end

-- Outside: a sea on the right, and things that are better left alone.
local wild = {
  Box({140, 0.4, 110}, {0, -0.2, 30}, "#9AA35C"), Box({60, 0.3, 120}, {37.4, -0.08, 30}, "#E2C393", {0, -9, 0}),
  Box({60, 0.3, 120}, {40.4, -0.05, 30}, "#3F9EA0", {0, -9, 0}),
}
for _, to in ipairs { {0, -24, 3}, {-12, 6, 2.2}, {8.6, 1.2, 2.2}, {1, 17, 2.2}, {-13, -7, 2.2} } do
  Way(wild, 0, 2, to[1], to[2], to[3])
end
Add(wild, inn.Disc(7, 0.1, {0, -0.01, 2}, "#C9A578"))
Add(wild, inn.Disc(6.5, 0.1, {0, 0, 2}, "#D8B98C"))
for i = 0, 4 do  -- a pier
  Add(wild, { Box({0.9, 0.2, 2.2}, {8.6 + i, 0.14, 0.8 - i * 0.14}, i % 2 == 0 and "#A97A55" or "#9A6B4A", {0, 8, 0}) })
end
for i = 0, 6 do
  local angle = math.rad(i * 51 + 12)
  Add(wild, { {"terrain/menhir", 1 + 5.2 * math.sin(angle), 19.5 + 3.6 * math.cos(angle), i * 51, 1.05} })
end
Add(wild, {
  {"terrain/palm", 10.6, 8, 0, 1.2}, {"terrain/palm", 9.2, -5.4, 90, 1.1}, {"terrain/palm", 12.6, 13.4, 190, 1.3},
  {"terrain/rock", -7, -1.4, 30, 1.4}, {"terrain/rock", 6.4, 7.4, 80, 1.3}, {"terrain/stump", 4.6, -6, 0, 1.2},
  {"terrain/lamp", -2.1, -7, 0, 1.1}, {"terrain/lamp", 2.1, -11, 180, 1.1},
})
for _, tree in ipairs(trees) do
  if tree[1] < 6 and (tree[2] > 20 or tree[1] < -17) then
    local kind = math.random() < 0.75 and "terrain/oak" or "terrain/pine"
    Add(wild, { {kind, tree[1], tree[2], math.random(0, 359), 1.1 + 0.5 * math.random()} })
  end
end

return Object "main_city" {
  layer = "Avatar",
  MainInterface { m_MainScene = "town", m_WildScene = "wild", m_MainCamera = "town/eye", m_WildCamera = "wild/eye" },
  LuaBehaviour {
    scriptShortPath = "GameLogic/Scene/MainCity", IsOnClickPassGameObject = true,
    luaVals = (use "UI/page").Values {
      Market = "Market/sign/waiting", Guild = "Guild/sign/waiting", Smithy = "Smithy/sign/waiting", Bay = "Bay/sign/waiting",
    },
  },
  stage.Air { ambient = {0.53, 0.50, 0.62}, air = {0.97, 0.80, 0.64}, sky = {0.40, 0.58, 0.76}, fog = 0.009 },
  Object "town" {
    layer = "Avatar",
    stage.Eye({0, 20, -37}, 24.6, 0, 30),
    stage.Sun({0, 0, 4}, {46, 44, 0}, {0.80, 0.66, 0.48}, 26),
    stage.Group("ground", ground),
    Guests("Avatar", {
      {"ulm", -1.9, 0.4, 60}, {"tallow", 4.9, 5, 230}, {"brannor", -5.8, 4.2, 150}, {"wolf", -4.4, -4.8, 100},
      {"dally", 3, -5.4, 215}, {"linden", -6.6, -0.8, 130}, {"gable", -9.6, 2.4, 130}, {"velvet", 3.1, 9.2, 200},
      {"duchess", 2, -0.2, 150}, {"snuffer_awake", -2.9, 8.2, 165}, {"sirelle", 0.4, -4.4, 200},
    }),
    Place("Mill", "terrain/mill", {-5.6, 17, 0, 1.1}, "Heroes", {0.2, 2.9, -2.1}, { {0.07, 3.68, 0}, {4.4, 8.6} }, {
      size = 1.4,
      sound = "effect/grind",
      parts = {
        Object "sails" {
          layer = "MainInterface", position = {0, 5.4, -2}, scale = {1.1, 1.1, 1.1}, Animation { clips = {"Camera/sails"} },
          shapes.Group("wood", "MainInterface", { {"terrain/sails", 0, 0} }),
        },
      },
    }),
    Place("Inn", "terrain/inn", {-10.6, 8.6, -14, 1.35}, "The inn", {0, 6.5, -1}, { {0.7, 3.69, -2}, {6.3, 7.9} }, {
      size = 1.4,
    }),
    Place("Beacon", "terrain/beacon", {0, 13.4, 0, 0.98}, "Great lamp", {0, 3.2, -2}, { {0, 4.36, 0}, {5.8, 9.5} }, {
      sound = "effect/lamp", size = 1.4,
    }),
    Place("Arena", "terrain/arena_gate", {11, 9, 12, 1.15}, "Line-up", {0, 6.6, -2}, { {-0.6, 3.76, -1}, {8.5, 8.4} }, {
      size = 1.4,
    }),
    Place("Guild", "terrain/hall", {-12.6, -3, -18, 1}, "Guild", {0, 6.3, -1}, { {-0.47, 3.48, -2}, {5.4, 7.8} }, {
      daily = true, size = 1.2,
    }),
    Place("Market", "terrain/market", {6.7, -4.2, -8, 1.1}, "Birthday", {0, 4.2, -0.6}, { {0, 2.41, -1}, {5.2, 5.2} }, {
      sound = "effect/coins", daily = true, size = 1.2,
    }),
    Place("Smithy", "terrain/smithy", {13.6, -1.4, 10, 1.1}, "The cellar", {0.9, 5.4, -0.4}, { {1.35, 2.74, -1}, {6.1, 6.8} }, {
      sound = "effect/hit", daily = true, size = 1.1,
    }),
  },
  Object "wild" {
    layer = "Avatar", active = false,
    stage.Eye({0, 20, -37}, 24.6, 0, 30),
    stage.Sun({0, 0, 4}, {46, 44, 0}, {0.80, 0.66, 0.48}, 26),
    stage.Group("ground", wild),
    Object "people" {
      layer = "Avatar", Put("figure/mossling", -2.6, -5.4, 150, 1.2), Put("figure/rusty_squire", 4.2, 13, 200, 1.2),
      Put("figure/toll_toad", 2.9, -2.6, 200, 1.2),
    },
    Place("WorldMap", "terrain/signpost", {0, 2, 0, 1.3}, "The long road", {0, 6.5, -0.4}, { {0, 3.3, 0}, {5.6, 6.9} }),
    Place("Raid", "terrain/cave", {-13, 8, -18, 1.25}, "Guild raid", {1.4, 6.4, -1}, { {0, 3.1, -1}, {13.6, 7.7} }, {
      sound = "effect/growl", size = 1.4,
    }),
    Place("PeakArena", "terrain/arch", {1, 18.4, 0, 1.2}, "Peak arena", {0, 5.2, -0.6}, { {0, 3.7, 0}, {11.6, 4.5} }, {
      size = 1.4,
    }),
    Place("Bay", "terrain/ship", {14.4, 1.8, 10, 1.1}, "Treasure bay", {-0.6, 7.6, -0.6}, { {0.84, 3.6, 0}, {8.7, 8.6} }, {
      daily = true, size = 1.2,
    }),
    Object "WorldBoss" {
      layer = "MainInterface", position = {-12.5, 0, -6.4},
      Collider { center = {-0.25, 1.96, 0}, size = {6, 6.7, 0.2} },
      UIPlaySound { audioClip = "Audio/effect/grind" },
      Put("figure/old_milestone", 0, 0, 140, 1.3), places.Sign("The boss", {0, 5.2, -0.6}, 1.2),
    },
  },
}
