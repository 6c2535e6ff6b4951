-- The sea comes, looks, and goes again.
local Swell = (use "Audio/shared").Swell

math.randomseed(11)
local notes = { { "Reed", 1175, 6.1, 0.12, 0.03 }, { "Reed", 988, 6.3, 0.3, 0.03 } }
Swell(notes, 0, 3.4, 0.08)
Swell(notes, 3.6, 4, 0.08)
return AudioClip { name = "waves", seconds = 7.8, notes = notes }
