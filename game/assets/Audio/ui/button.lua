-- A wood block on the kitchen table.
return AudioClip { name = "button", seconds = 0.2, notes = { { instrument = "Wood", pitch = 880, volume = 0.7 } } }
