-- Teeth.
return AudioClip { name = "bite", seconds = 0.2, notes = { { "Wood", 880, 0, 0, 0.6 }, { "Wood", 790, 0.03, 0, 0.6 } } }
