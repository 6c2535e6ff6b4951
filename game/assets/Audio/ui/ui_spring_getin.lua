-- Wood on wood: the wheel goes.
return AudioClip { name = "ui_spring_getin", seconds = 0.5, notes = { { "Match", 110, 0, 0, 0.4 }, { "Wood", 330, 0.3, 0, 0.6 } } }
