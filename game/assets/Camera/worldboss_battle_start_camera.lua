-- Shows how a world boss is born.
return Object "worldboss_battle_start_camera" {
  WorldBossFightStartController { m_AttachTarget = "eye", m_Animation = "." },
  Animation { clips = { "Camera/battle_start" }, playAutomatically = false },
  Object "eye" { position = { 2, 1.3, -4 }, rotation = { 4, -8, 0 } },
}
