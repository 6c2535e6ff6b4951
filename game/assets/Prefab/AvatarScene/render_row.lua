-- Five heroes side by side in one picture, as a panel shows it.
local stage = use "scene/stage"

local row = {
  layer = "Avatar",
  RenderTextureAvatarScene {
    avatarPos = {"place1", "place2", "place3", "place4", "place5"}, attachEffectName = "glow",
    posOffset = {500, 0, 0},  -- beside the stage that is seen meanwhile, which may lie at the same height
  },
  RenderSettingLoader { overScene = true, sky = false, other = false, lightmap = false, ambientLight = {0.56, 0.50, 0.58} },
  Object "eye" {
    layer = "Avatar", position = {0, 1.5, -11}, rotation = {3, 0, 0},
    Camera { clear = "Color", background = "#00000000", fieldOfView = 22, farPlane = 24, cullingMask = 0x200000 },
  },
  Object "sun" { layer = "Avatar", rotation = {42, 34, 0}, Light { kind = "Directional", color = {0.84, 0.72, 0.56} } },
}
for i = 1, 5 do table.insert(row, stage.Place("place" .. i, {(i - 3) * 1.7, 0, (i % 2) * 0.3}, 180 + (i - 3) * 6)) end
return Object "render_row"(row)
