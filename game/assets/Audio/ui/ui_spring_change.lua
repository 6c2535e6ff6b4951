-- A tooth of a music box.
return AudioClip { name = "ui_spring_change", seconds = 0.2, notes = { { "Bowl", 1047, 0, 0, 0.35 }, { "Wood", 660, 0, 0, 0.3 } } }
