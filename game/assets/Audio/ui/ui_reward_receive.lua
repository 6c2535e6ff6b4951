-- A small drawer opens.
return AudioClip { name = "ui_reward_receive", seconds = 0.3, notes = { { "Wood", 330, 0, 0, 0.5 }, { "Bowl", 880, 0.06, 0, 0.3 } } }
