-- A door meets somebody.
return AudioClip { name = "bash", seconds = 0.3, notes = { { "Knock", 110, 0, 0, 0.9 }, { "Drum", 70, 0.01, 0, 0.7 } } }
