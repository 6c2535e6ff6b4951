-- Coins on a wooden table.
return AudioClip {
  name = "ui_reward_flyin_general", seconds = 0.35,
  notes = { { "Bowl", 1320, 0, 0, 0.3 }, { "Bowl", 1760, 0.05, 0, 0.25 }, { "Bowl", 1480, 0.11, 0, 0.2 } },
}
