-- Wood on wood: the wheel comes.
return AudioClip { name = "ui_spring_getout", seconds = 0.5, notes = { { "Match", 150, 0, 0, 0.4 }, { "Wood", 440, 0.3, 0, 0.6 } } }
