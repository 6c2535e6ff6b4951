-- A match is struck, and the lamp takes it.
return AudioClip { name = "lamp", seconds = 0.5, notes = { { "Match", 440, 0, 0, 0.5 }, { "Bowl", 660, 0.16, 0, 0.25 } } }
