-- Something soft, and heavier than it looks.
return AudioClip { name = "sit", seconds = 0.3, notes = { { "Drum", 65, 0, 0, 0.8 }, { "Match", 150, 0.02, 0, 0.2 } } }
