-- For heroes inside panels: each has a place, an eye and a picture of their own, which are copied from this one.

return Object "render_slots" {
  layer = "Avatar",
  RenderTextureAvatarScene {
    multiRT = true, maxAvatarNum = 10, avatarPosTmpl = "slot", avatarPosGap = {3, 0, 0}, avatarLight = "light",
    posOffset = {500, 0, 0},  -- beside the stage that is seen meanwhile, which may lie at the same height
  },
  Object "slot" {
    layer = "Avatar", active = false, rotation = {0, 180, 0},
    Object "eye" {
      position = {0, 1.68, 5.6}, rotation = {3, 180, 0},
      -- heroes on show
      Camera { clear = "Color", background = "#00000000", fieldOfView = 32, farPlane = 12, cullingMask = 0x200000 },
    },
  },
  Object "light" {  -- on while somebody is seen; afterwards the road has its own again
    layer = "Avatar", active = false,
    RenderSettingLoader { overScene = true, sky = false, other = false, lightmap = false, ambientLight = {0.56, 0.50, 0.58} },
    Object "sun" { rotation = {36, 30, 0}, Light { kind = "Directional", color = {0.84, 0.72, 0.56} } },
  },
}
