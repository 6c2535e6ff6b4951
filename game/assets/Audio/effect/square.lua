-- A market that whispers, because of the guard.
local Swell = (use "Audio/shared").Swell

math.randomseed(8)
local notes = { { "Bowl", 523, 0.2, 0, 0.14 }, { "Bowl", 440, 1.1, 0, 0.12 } }
for _ = 1, 60 do
  notes[#notes + 1] = { "Reed", 120 + 150 * math.random(), 7.6 * math.random(), 0.06 + 0.12 * math.random(), 0.035 }
end
Swell(notes, 2, 5, 0.03)
return AudioClip { name = "square", seconds = 8, notes = notes }
