-- Opens a fight. It stands on the first hero's place and looks at the enemies, along +z; their middle is 4 units ahead.
return Object "battle_start_camera" {
  NormalFightStartController { anim = ".", attachTargetNode = "eye", startFOV = 52, endFOV = 40 },
  Animation { clips = { "Camera/battle_start" }, playAutomatically = false },
  Object "eye" { position = { 2, 1.3, -4 }, rotation = { 4, -8, 0 } },
}
