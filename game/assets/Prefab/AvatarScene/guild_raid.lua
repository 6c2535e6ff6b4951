-- Under the hill: posts three metres apart, ways between them, and dark where nobody of the guild has been. A finger
-- pulls the eye along.
local shapes, stage, inn = use "shapes", use "scene/stage", use "scene/inn"
local Box, Ball, Round, Cone, Add = inn.Box, inn.Ball, inn.Round, inn.Cone, inn.Add

local things = { Box({90, 0.4, 60}, {16, -0.32, 8}, "#42465A") }
math.randomseed(6)
local tones = {"#62667A", "#5B5F72", "#6A6E82", "#565A6C"}
for column = -5, 13 do  -- slabs, each as large as a field
  for row = -2, 5 do
    local place = { column * 3, -0.16 + math.random() * 0.03, row * 3 }
    Add(things, { Box({2.9, 0.3, 2.9}, place, tones[math.random(4)], {0, math.random(-1, 1), 0}) })
  end
end
for i = -8, 17 do  -- the wall behind
  local high = 3 + math.random() * 3
  local place = { i * 2.4 + math.random(), high / 2 - 0.3, 17.6 + math.random() * 1.6 }
  local turn = { math.random(-6, 6), math.random(0, 60), math.random(-8, 8) }
  Add(things, { Box({3.4, high, 3}, place, i % 2 == 0 and "#7C7086" or "#6E6478", turn) })
end
for i, thing in ipairs {
  {"terrain/mushroom", -5.4, 13.6, 0, 1.3}, {"terrain/mushroom", 7.4, 14.4, 90, 1}, {"terrain/mushroom", 22.5, 13.8, 40, 1.5},
  {"terrain/rock", -6.6, 5, 20, 1.6}, {"terrain/rock", 1.4, 14.3, 120, 1.5}, {"terrain/rock", 15, 14.8, 60, 1.8},
  {"terrain/chest", 11.6, 14.2, -10, 1.3}, {"terrain/lamp", -1.6, 13.4, 180, 1.3}, {"terrain/lamp", 13.4, 13.4, 180, 1.3},
  {"terrain/lamp", 28, 13.4, 180, 1.3}, {"terrain/chest", 30, 14, 20, 1.3}, {"terrain/rock", -6, -3.4, 80, 1.2},
  {"terrain/stump", 32, 4, 0, 1.4}, {"terrain/menhir", -8.4, 10, 30, 1.4}, {"terrain/menhir", 35, 9, -40, 1.6},
} do things[#things + 1] = thing end

--- The script shows what fits: who has won has a flag, what is still closed a padlock.
local node = Object "node" {
  layer = "Avatar", active = false, position = {0, 0, -40},
  Collider { center = {0, 0.62, -0.35}, size = {2.2, 1.25, 0.9} },  -- a tap reaches all that lie behind each other
  GuildRaidNodeNew { luaBehaviour = ".", avatarNode = "monster" },
  LuaBehaviour {
    scriptShortPath = "GameLogic/Scene/GuildRaidNode",
    luaVals = (use "UI/page").Values {
      post = "post", flag = "flag", closed = "closed", number = "number:TextMesh", gloom = "gloom",
    },
  },
  Object "gloom" { layer = "Avatar", shapes.Group("cloud", "Avatar", { {"terrain/gloom", 0, 0} }) },
  Object "monster" { layer = "Avatar", position = {0, 0.24, 0.3}, rotation = {0, 180, 0} },
  shapes.Group("post", "Avatar", { {"terrain/post", 0, 0} }),
  Object "flag" {
    layer = "Avatar", position = {0.62, 0.2, 0.4},
    shapes.Group("cloth", "Avatar", {
      Round({0.08, 2.0, 0.08}, {0, 1.0, 0}, "#4A3A48"), Cone({0.5, 0.9, 0.04}, {0.46, 1.7, 0}, "#2E9494", {0, 0, -90}),
    }),
  },
  Object "closed" {
    layer = "Avatar", position = {0, 0.62, 0},
    shapes.Group("padlock", "Avatar", {
      Box({0.66, 0.56, 0.24}, {0, 0, 0}, "#8F8896"), Ball({0.15, 0.15, 0.08}, {0, 0.02, -0.13}, "#43354F"),
      Round({0.1, 0.4, 0.1}, {-0.2, 0.4, 0}, "#5B5468"), Round({0.1, 0.4, 0.1}, {0.2, 0.4, 0}, "#5B5468"),
      Round({0.1, 0.5, 0.1}, {0, 0.58, 0}, "#5B5468", {0, 0, 90}),
    }),
  },
  Object "number" {
    layer = "Avatar", position = {-0.36, 0.34, -0.82}, rotation = {40, 0, 0},
    TextMesh { text = "12", font = "UI/Font/bold", size = 0.5, color = "#FFF6E3", castShadows = false },
  },
}

return Object "guild_raid" {
  layer = "Avatar",
  AvatarGuildRaidSceneNew {
    avatarPos = {"first"}, cellWidth = 3, cellHeight = 3, moveSpeed = 0.03, dragDistance = 20, siteNodePanel = "nodes",
    siteNodeTemplate = "node", ground = "ground", warFog = "fog",
  },
  stage.Air { sky = {0.10, 0.09, 0.16}, air = {0.17, 0.13, 0.22}, ambient = {0.52, 0.48, 0.64}, fog = 0.018 },
  stage.Eye({5.5, 15.6, -16.4}, 37, 0, 30,
    stage.Sun({0, 0, 22}, {16.5, 26.6, -23.8}, {0.72, 0.60, 0.52}, 17),
    stage.Lamp("torch", {-5, 3, 18}, {1.5, 0.9, 0.4}, 15), stage.Lamp("glow", {7, 3, 19}, {1.2, 0.7, 0.5}, 13)),
  Object "first" { layer = "Avatar", rotation = {0, 90, 0} },  -- column 0, row 0; it looks where the eye travels
  Object "ground" { layer = "Avatar", position = {16, -0.2, 6}, Collider { size = {90, 0.2, 40} } },
  Object "land" { layer = "Avatar", position = {0, -0.14, 0}, shapes.Group("cave", "Avatar", things) },  -- ways lie at 0
  Object "nodes" { layer = "Avatar" },
  node,
  Object "fog" { layer = "Avatar", WarFog { padding = 2 } },
}
