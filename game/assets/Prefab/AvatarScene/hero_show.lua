-- A hero by the fire, on a board that turns. Behind them is the doorway; its door is out with Brannor.
local stage, inn, Spoken = use "scene/stage", use "scene/inn", use "scene/sign"
local Box, Add = inn.Box, inn.Add
local floor, top, wall = -0.36, 5.4, 3.4

local room = { {"terrain/turntable", 0, 0} }
Add(room, inn.Disc(4.3, 0.04, {0, floor, 0}, "#EBB052"))
Add(room, inn.Disc(4.1, 0.04, {0, floor + 0.01, 0}, "#7E3F55"))
Add(room, inn.Disc(3.5, 0.04, {0, floor + 0.02, 0}, "#8F4A5E"))
Add(room, inn.Boards(-8, 12, -4, wall, floor))
Add(room, inn.Wall(-8, 0.65, floor, top, wall))
Add(room, inn.Wall(2.45, 12, floor, top, wall))
Add(room, inn.Wall(0.65, 2.45, 2.5, top, wall))
Add(room, { inn.Post(0.55, floor, top, wall, 0.32), inn.Post(2.55, floor, top, wall, 0.32), inn.Post(-0.7, floor, top, wall) })
Add(room, inn.Hearth(-2.5, floor, wall))
Add(room, inn.Shelf(4.7, 1.95, wall, 2.6, 0))
Add(room, inn.Shelf(4.7, 2.8, wall, 2.6, 4))
Add(room, inn.Barrel(4.0, floor, 2.7, 0.95, true))
Add(room, inn.Barrel(5.1, floor, 2.7, 0.95, true))
Add(room, inn.Barrel(4.55, floor + 0.86, 2.7, 0.9, true))
Add(room, inn.Lantern(0.0, 3.0, 2.6, 1.4))
Add(room, {
  -- Hinges that miss something, and an explanation.
  Box({0.34, 0.09, 0.1}, {0.83, 1.95, wall - 0.12}, "#5B5468"),
  Box({0.34, 0.09, 0.1}, {0.83, 0.45, wall - 0.12}, "#5B5468", {0, 0, -11}),
  Box({1.16, 0.36, 0.06}, {1.55, 3.02, wall - 0.02}, "#FBF0DA", {0, 0, -2}),
})

local outside = {
  Box({30, 0.4, 30}, {4, floor - 0.3, 18.6}, "#86AD5C"), Box({1.7, 0.4, 30}, {1.9, floor - 0.27, 18.6}, "#D8B98C"),
  {"terrain/lamp", 3.3, 7, 180, 0.95}, {"terrain/lamp", 0.9, 13, 0, 0.95}, {"terrain/pine", -0.5, 14, 20, 1.2},
  {"terrain/pine", 5.2, 14, 80, 1.4}, {"terrain/oak", -1.8, 19, 0, 1.3}, {"terrain/pine", 0.2, 22, 80, 1.2},
  {"terrain/pine", 4.3, 21, 80, 1.2}, {"terrain/oak", 6.6, 18, 0, 1.3},
}

return Object "hero_show" {
  layer = "Avatar",
  AvatarScene { avatarPos = {"place1", "place2", "place3"} },
  Animation { clips = {"scene/flicker"} },
  stage.Air { ambient = {0.44, 0.37, 0.47} },
  stage.Eye({1.3, 1.75, -8}, 5, 0, 30, Focus {
    _Material = "material/focus", NearBlur = 3, NearFocus = 6, FarFocus = 9.4, FarBlur = 15, BlurValue = 1,
  }),
  stage.Sun({0, 0, 0}, {42, 38, 0}, {0.80, 0.60, 0.42}, 9),
  stage.Lamp("fire", {-2.5, 0.7, 2.1}, {1.4, 0.6, 0.2}, 6.5),
  stage.Lamp("lantern", {0.0, 2.8, 2}, {0.8, 0.58, 0.28}, 4),
  stage.Place("place1", {0, 0, 0}, 172), stage.Place("place2", {1.75, floor, -0.7}, 190, 0.9),
  stage.Place("place3", {-1.75, floor, -0.7}, 165, 0.9),
  stage.Group("room", room),
  stage.Group("outside", outside),
  inn.Sparks(-2.5, 0.4, 2.9),
  inn.Dust(0, 1.6, 0.5, 2.4),
  Object "note" {
    position = {1.55, 3.03, wall - 0.08}, rotation = {0, 0, -2},
    Spoken(),
    Object "words" {
      layer = "Avatar",
      TextMesh { text = "Door is out.", font = "UI/Font/bold", size = 0.2, color = "#43354F", castShadows = false },
    },
  },
}
