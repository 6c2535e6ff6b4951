-- The crossroads at night. The lamps are lit, and somebody steps into the light.
local stage, inn, birth = use "scene/stage", use "scene/inn", use "Effect/birth"
local Box, Cone, Add = inn.Box, inn.Cone, inn.Add

local ground = {}
for _, disc in ipairs {  -- width, height, colour
  {9.4, -0.30, "#6E6478"}, {8.7, -0.16, "#857A8C"}, {7.9, -0.02, "#9A8F9E"}, {6.3, -0.01, "#857A8C"}, {6.0, 0, "#9A8F9E"},
  {3.3, 0.01, "#6E6478"}, {3.1, 0.02, "#B3A8B2"},
} do Add(ground, inn.Disc(disc[1], 0.2, {0, disc[2] - 0.1, 0}, disc[3])) end
for i = 0, 11 do  -- paving
  local x, z = math.sin(math.rad(i * 30 + 15)), math.cos(math.rad(i * 30 + 15))
  Add(ground, { Box({0.07, 0.02, 1.36}, {x * 2.33, 0.0, z * 2.33}, "#857A8C", {0, i * 30 + 15, 0}) })
end
for i = 0, 7 do  -- a wind rose
  local long = i % 2 == 0 and 1.5 or 1.0
  local x, z = math.sin(math.rad(i * 45)), math.cos(math.rad(i * 45))
  Add(ground, {
    Cone({0.44, long, 0.02}, {x * long * 0.5, 0.03, z * long * 0.5}, i % 2 == 0 and "#E8A23B" or "#8F8896", {90, i * 45, 0}),
  })
end

for _, place in ipairs(birth.places) do Add(ground, inn.Standing(place[1], place[3], place[2])) end

return Object "hero_summon" {
  layer = "Avatar",
  AvatarHeroSummonScene {
    avatarPos = {"place1"}, delayShowEffectTime = 0.4, cameraAnimation = "rig", inEffectObj = "coming",
    _showEffectList = {"birth_five", "birth_four", "birth_less", "birth_outfit"},
  },
  stage.Air { sky = {0.17, 0.19, 0.40}, air = {0.80, 0.47, 0.50}, ambient = {0.42, 0.38, 0.58}, fog = 0.022 },
  Object "rig" {
    layer = "Avatar", Animation { playAutomatically = false, clips = {"Camera/summon_arrive", "Camera/summon_rare"} },
    stage.Eye({0, 2.0, -8.8}, 6.5, 0, 30),
  },
  stage.Sun({0, 0, 2}, {46, 36, 0}, {0.66, 0.52, 0.44}, 11),
  stage.Lamp("light", {-0.6, 3.4, -2.2}, {1.1, 0.78, 0.42}, 8),
  stage.Place("place1", {0, 0.03, 0}, 180),
  stage.Group("ground", ground),
  Object "sce_summon_bg" { layer = "Avatar" },
  birth.Steps "coming",
  birth.Birth("birth_five", "#F6BE3B", 1), birth.Birth("birth_four", "#E8A0D8", 0.8), birth.Birth("birth_less", "#8CC4E8", 0.4),
  birth.Birth("birth_outfit", "#8FE0B8", 0.8),
}
