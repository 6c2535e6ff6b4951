-- Who shall see the great lamp? Four lands go round on the inn's table, and the one in front is asked.
local stage, inn, parts = use "scene/stage", use "scene/inn", use "Effect/parts"
local Box, Ball, Round, Cone, Add = inn.Box, inn.Ball, inn.Round, inn.Cone, inn.Add

--- A land of the wheel, and what stands on it. In front is what the wheel turns to when it stands at `angle`.
local function Land(name, angle, colors, things, more)
  Add(things, inn.Disc(5.3, 0.3, {0, -0.2, 0}, "#5B4038"))
  Add(things, inn.Disc(5.0, 0.3, {0, -0.14, 0}, colors[1]))
  Add(things, { Box({1.0, 0.04, 2.3}, {0, 0.02, -1.3}, colors[2]) })
  local x, z = 3.9 * math.sin(math.rad(angle)), -3.9 * math.cos(math.rad(angle))
  return Object(name) {
    layer = "Avatar", position = {x, 0.42, z}, rotation = {0, -angle, 0}, stage.Group("land", things), more,
  }
end

local wheel = {}
for _, disc in ipairs { {13.6, 0.02, "#6B4A3C"}, {13.0, 0.14, "#C98F58"}, {4.4, 0.22, "#8A5A42"}, {4.0, 0.30, "#C98F58"} } do
  Add(wheel, inn.Disc(disc[1], 0.3, {0, disc[2], 0}, disc[3]))
end
for i = 0, 15 do
  local x, z = 6.55 * math.sin(math.rad(i * 22.5)), 6.55 * math.cos(math.rad(i * 22.5))
  Add(wheel, { Ball({0.36, 0.36, 0.36}, {x, 0.16, z}, "#F6BE3B") })
end

--- Hangs before the stones until somebody finds the key.
local padlock = {
  Box({0.9, 0.78, 0.3}, {0, 0, 0}, "#F6BE3B"), Box({0.98, 0.16, 0.34}, {0, 0.3, 0}, "#D99A2B"),
  Ball({0.2, 0.2, 0.1}, {0, 0.02, -0.16}, "#43354F"), Box({0.09, 0.26, 0.1}, {0, -0.12, -0.14}, "#43354F"),
  Round({0.14, 0.5, 0.14}, {-0.28, 0.56, 0}, "#8F8896"), Round({0.14, 0.5, 0.14}, {0.28, 0.56, 0}, "#8F8896"),
  Round({0.14, 0.66, 0.14}, {0, 0.8, 0}, "#8F8896", {0, 0, 90}),
}
local lock = Object "lock" {
  layer = "Avatar", position = {0, 0, -0.25},
  Animation { playAutomatically = false, clips = {"Camera/lock_shake", "Camera/lock_open"} },
  Object "padlock" { layer = "Avatar", position = {0, 1.26, 0}, stage.Group("brass", padlock) },
  Object "lock_dust" {
    layer = "Avatar", position = {0, 1.2, -0.3}, active = false,
    parts.Particles("star", {
      playOnAwake = true, rays = 4, inner = 0.4, loop = true, duration = 2, rate = 5, startLifetime = 0.9, startSpeed = 0.8,
      spread = 180, radius = 0.4, startSize = 0.22, startColor = "#FFF6E3", endColor = "#F6BE3B",
    }),
  },
}

local lands = {
  Land("road", 0, {"#86AD5C", "#D8B98C"}, {
    {"terrain/inn", -0.9, 0.6, -14, 0.52}, {"terrain/cottage", 1.35, 0.5, 18, 0.48}, {"terrain/lamp", -0.75, -1.4, 0, 0.62},
    {"terrain/lamp", 0.75, -1.0, 180, 0.62}, {"terrain/oak", 0.5, 1.8, 0, 0.5}, {"terrain/pine", -1.95, -0.6, 0, 0.4},
  }),
  Land("forest", 90, {"#5F8F50", "#A9B884"}, {
    {"terrain/pine", -1.5, 0.3, 0, 0.62}, {"terrain/pine", 1.6, 0.4, 0, 0.56}, {"terrain/pine", -0.5, 1.5, 0, 0.7},
    {"terrain/pine", 0.9, 1.6, 0, 0.62}, {"terrain/mushroom", 1.1, -0.8, 0, 0.56}, {"terrain/mushroom", -1.2, -1.0, 0, 0.4},
    {"terrain/pine", -2.0, -0.6, 0, 0.42},
  }),
  Land("wild", 180, {"#B0935F", "#D0AD7E"}, {
    {"terrain/cave", 0, 0.7, 0, 0.42}, {"terrain/oak", 1.9, -0.4, 0, 0.5}, {"terrain/oak", -1.9, -0.2, 60, 0.46},
    {"terrain/bush", 1.1, -1.5, 0, 0.5}, {"terrain/rock", -1.2, -1.4, 0, 0.5},
  }),
  Land("stones", 270, {"#8C9A86", "#BDB2B4"}, {
    {"terrain/arch", 0, 0.3, 0, 0.66}, {"terrain/menhir", -1.7, -0.3, 14, 0.6}, {"terrain/menhir", 1.75, -0.2, -20, 0.66},
    {"terrain/menhir", -0.9, 1.6, 0, 0.6}, {"terrain/menhir", 1.0, 1.6, 0, 0.7}, {"terrain/rock", 1.3, -1.5, 0, 0.4},
  }, lock),
}

local things = inn.Boards(-40, 40, -30, 66, -0.12, 6, {"#7F5742", "#86604A", "#7A523F", "#8C664E"})
Add(things, { {"terrain/bowl", -15.5, 9, 0, 1}, {"terrain/mug", 15, 10, 200, 1} })

--- Heroes are laid on their backs before they are put there; so the place stands on its head for them.
local function Half(name, place, x)
  return Object(name) {
    layer = "Avatar", position = {x, 0.7, 0}, scale = {1.9, 1.9, 1.9}, stage.Group("board", { {"terrain/turntable", 0, 0} }),
    Object(place) { layer = "Avatar", position = {0, 0.03, 0}, rotation = {-90, 180, 0} },
  }
end
local sack = {
  Ball({2.3, 2.2, 2.0}, {0, 1.0, 0}, "#C98F58"), Ball({1.9, 1.5, 1.7}, {0, 1.7, 0}, "#B9794A"),
  Cone({1.2, 1.0, 1.2}, {0, 2.9, 0}, "#C98F58", {180, 0, 0}), Round({0.62, 0.2, 0.62}, {0, 2.5, 0}, "#D93A4A"),
  Ball({0.34, 0.44, 0.1}, {-0.3, 1.55, -0.86}, "#FFE75E", true), Ball({0.34, 0.44, 0.1}, {0.3, 1.55, -0.86}, "#FFE75E", true),
}

--- What the great lamp does when it is lit for a land, and when somebody comes.
local shots = { layer = "Avatar", position = {0, 4.6, -1} }
for land = 1, 4 do
  for name, effect in pairs { ["shot" .. land] = "great_lamp_" .. land, ["end" .. land] = "great_lamp_end" } do
    table.insert(shots, Object(name) {
      layer = "Avatar", active = false, UIParticleController { m_EffectName = effect, m_Duration = 2, bNotInUI = true },
    })
  end
end

return Object "hero_summon_race" {
  layer = "Avatar",
  HeroSummonRaceAvatarScene {
    rotateObject = "wheel", raceRotate = "wheel", anim = "table",
    cameraAnim = "rig", summonRaceCameraTweenRotation = "eye", summonRaceCameraTweenPosition = "eye", summonEff = "pushed",
    exchangeEff = "pushed", exchangeObject = "exchange", leftHeroObj = "left_hero", rightHeroObj = "right_hero",
    questionObject = "question", lockAnimation = "lock", lockEffect = "lock_dust",
    raceAngles = { {"RACE_TYPE_1", 0}, {"RACE_TYPE_2", 90}, {"RACE_TYPE_3", 180}, {"RACE_TYPE_4", 270} },
    cameraFxs = { {"RACE_TYPE_1", "shot1"}, {"RACE_TYPE_2", "shot2"}, {"RACE_TYPE_3", "shot3"}, {"RACE_TYPE_4", "shot4"} },
    cameraEndFxs = { {"RACE_TYPE_1", "end1"}, {"RACE_TYPE_2", "end2"}, {"RACE_TYPE_3", "end3"}, {"RACE_TYPE_4", "end4"} },
  },
  stage.Air { air = {0.36, 0.25, 0.30}, ambient = {0.52, 0.45, 0.55}, fog = 0.012 },
  Object "rig" {
    layer = "Avatar",
    Animation {
      playAutomatically = false,
      clips = {"Camera/Sce_ui_shilianchou_camera", "Camera/Sce_ui_shilianchou_camera2", "Camera/Sce_ui_shilianchou_camera_tx"},
    },
    stage.Eye({0, 11, -22}, 26, 0, 30,  -- these two bring it back
      TweenRotation { enabled = false, duration = 0.6, method = "EaseInOut", to = {26, 0, 0} },
      TweenPosition { enabled = false, duration = 0.6, method = "EaseInOut", to = {0, 11, -22} }),
  },
  stage.Sun({0, 0, 2}, {48, 40, 0}, {0.78, 0.64, 0.46}, 15),
  stage.Lamp("lamp", {0, 5.6, -1.6}, {1.1, 0.8, 0.4}, 9),
  stage.Group("top", things),
  Object "shots"(shots),
  Object "table" {
    layer = "Avatar",
    Animation { playAutomatically = false, clips = {"Camera/Sce_ui_shilianchou_race", "Camera/Sce_ui_shilianchou_down"} },
    parts.Effect("pushed", nil, {  -- where the wheel has been pushed, there was dust
      Object "dust" {
        position = {0, 0.2, -5},
        parts.Particles("ball", {
          burst = 22, startLifetime = 0.9, startSpeed = 3, variation = 0.5, spread = 85, radius = 5, drag = 3, startSize = 0.8,
          startColor = parts.color.dust, endColor = parts.Clear(parts.color.dust, 0),
        }),
      },
    }),
    Object "exchange" {  -- one for another; where nobody is chosen yet, there is a sack
      layer = "Avatar", position = {-26, 0, 0},
      Half("left", "left_hero", -4), Half("right", "right_hero", 4),
      Object "question" { layer = "Avatar", position = {4, 0.7, 0}, stage.Group("sack", sack) },
    },
    Object "wheel" {
      layer = "Avatar",
      TweenRotation { enabled = false, duration = 0.45, method = "EaseOut" },
      stage.Group("disc", wheel),
      Object "beacon" {
        layer = "Avatar", position = {0, 0.44, 0}, stage.Group("tower", { {"terrain/beacon", 0, 0, 0, 0.62} }),
      },
      table.unpack(lands),
    },
  },
}
