-- Somebody knocks on wood, hard.
return AudioClip { name = "hit", seconds = 0.25, notes = { { "Knock", 165, 0, 0, 0.9 }, { "Wood", 520, 0.01, 0, 0.4 } } }
