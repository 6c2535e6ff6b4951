-- Something soft falls into a bag.
return AudioClip { name = "ui_reward_flyin_backpack", seconds = 0.25, notes = { { "Knock", 180, 0, 0, 0.6 }, { "Knock", 140, 0.05, 0, 0.4 } } }
