-- Wind among stones, and an owl who has seen it all.
local Swell = (use "Audio/shared").Swell

math.randomseed(10)
local notes = { { "Reed", 392, 4.6, 0.3, 0.08 }, { "Reed", 349, 5.2, 0.7, 0.08 } }
Swell(notes, 0, 4, 0.09)
Swell(notes, 3.4, 5, 0.07)
return AudioClip { name = "dusk", seconds = 8.6, notes = notes }
