-- A spoon on a bowl.
return AudioClip { name = "heal", seconds = 0.6, notes = { { "Bowl", 1175, 0, 0, 0.5 }, { "Bowl", 1568, 0.09, 0, 0.4 } } }
