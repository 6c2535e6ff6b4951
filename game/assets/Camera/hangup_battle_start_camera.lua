-- Opens the fight for the next mile. Both formations glow on the ground meanwhile.
local moss, berry, honey = { 0.43, 0.7, 0.34 }, { 0.85, 0.23, 0.29 }, { 0.96, 0.75, 0.23 }

--- A ring that lies on the ground. Its alpha is what the opening fades.
local function Ring(name, width, inner, color)
  return Object(name) {
    active = false,
    Object "ring" {
      rotation = { 90, 0, 0 },
      Renderer {
        mesh = Mesh { shapes = { { shape = "Box", size = { width, width, 0.001 } } } },
        materials = {
          Material { shader = "Effect/Shape", _Shape = 2, _Inner = inner, _TintColor = { color[1], color[2], color[3], 0 } },
        },
      },
    },
  }
end

return Object "hangup_battle_start_camera" {
  ChallengeFightStartController {
    anim = ".", attachTargetNode = "eye", startFOV = 52, endFOV = 40,
    Effects = { "enemy_cell", "enemy_marker", "own_cell", "own_marker", "elite_marker" },
  },
  Animation { clips = { "Camera/battle_start" }, playAutomatically = false },
  Object "eye" { position = { 2, 1.3, -4 }, rotation = { 4, -8, 0 } },
  Ring("own_cell", 0.7, 0.8, moss), Ring("own_marker", 1.5, 0.7, moss), Ring("enemy_cell", 0.7, 0.8, berry),
  Ring("enemy_marker", 1.5, 0.7, berry), Ring("elite_marker", 2.2, 0.7, honey),
}
