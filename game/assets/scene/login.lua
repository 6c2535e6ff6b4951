-- The heroes set out with whoever has joined on the way, and somebody has lit the lamps.
local land = use "scene/land"
local Put = land.Put

math.randomseed(9)
local scene = {
  Animation { clips = {"scene/login_walk"} },
  Object "day" {
    Surroundings {
      skybox = "material/sky", skyColor = {0.33, 0.47, 0.66}, ambientLight = {0.64, 0.57, 0.72},
      fog = true, fogColor = {0.99, 0.78, 0.56}, fogDensity = 0.017,
    },
    Object "sun" {
      position = {6, 0, 0}, rotation = {27, 244, 0},
      Light { kind = "Directional", color = {0.95, 0.66, 0.42} },
      ShadowMap { size = 20 },
    },
  },
  land.Eye({-9.2, 3.4, -1.7}, 4.6, 99, 42,
    CameraAdjust {}, PPController {}, PostProcessLayer { volumeLayer = 1 }, PostProcessVolume { isGlobal = true, sharedProfile = "Camera/evening" }),
  (use "scene/guests")(nil, {
    {"brannor", 0.4, -0.4, 96}, {"sirelle", -0.9, 1.2, 84}, {"ulm", -1.3, -1.5, 92}, {"wolf", 2.6, 0.5, 80},
    {"tallow", 1.6, 1.7, 88},
    {"dally", 4.6, -0.9, 92, late = true}, {"linden", 4.4, 2, 84, late = true}, {"gable", 9.6, -0.5, 94, late = true},
    {"velvet", 7.8, 1.2, 88, late = true}, {"duchess", 7.2, -1.7, 90, late = true}, {"snuffer_awake", 3.8, 3.9, 92, late = true},
  }),
}
for k = 0, 7 do
  land.Add(scene, { Put("terrain/lamp", k * 8 - 1, 2.5, 180), Put("terrain/lamp", k * 8 + 3, -2.5, 0) })
end
land.Add(scene, land.Road(-12, 64, {-21.8, -13.8, -5.8, 5.8, 13.8, 21.8}))
land.Add(scene, land.Forest(4, 64, 5.6, 24, 70, 0.3))
land.Add(scene, land.Forest(4, 64, -24, -5.6, 60, 0.3))
return Object "login"(scene)
