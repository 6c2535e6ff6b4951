-- A foot on sand.
return AudioClip { name = "step", seconds = 0.12, notes = { { "Drum", 95, 0, 0, 0.35 }, { "Match", 140, 0, 0, 0.12 } } }
