-- Air that gets out of the way.
return AudioClip { name = "swing", seconds = 0.25, notes = { { "Match", 420, 0, 0, 0.45 } } }
