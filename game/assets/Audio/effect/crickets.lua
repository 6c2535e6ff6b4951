-- Two crickets who agree on everything.
local notes = {}
for chirp = 0, 7 do
  for beat = 0, 2 do
    notes[#notes + 1] = { "Reed", 4186, chirp * 0.8 + 0.06 * beat, 0.03, 0.10 }
    notes[#notes + 1] = { "Reed", 3729, chirp * 0.8 + 0.37 + 0.06 * beat, 0.03, 0.06 }
  end
end
return AudioClip { name = "crickets", seconds = 6.4, notes = notes }
