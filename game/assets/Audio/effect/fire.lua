-- A match that has great plans.
return AudioClip { name = "fire", seconds = 0.5, notes = { { "Match", 300, 0, 0, 0.7 }, { "Match", 190, 0.08, 0, 0.5 } } }
