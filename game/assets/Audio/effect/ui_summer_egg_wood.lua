-- A chestnut on a nail.
return AudioClip { name = "ui_summer_egg_wood", seconds = 0.15, notes = { { "Knock", 880, 0, 0, 0.5 } } }
