-- A mill at work: one sail after the other, and a beam that complains.
local Swell = (use "Audio/shared").Swell

math.randomseed(7)
local notes = {}
for at = 0, 3.5, 3.5 do
  Swell(notes, at, 2.4, 0.07)
  notes[#notes + 1] = { "Knock", 73, at + 1.2, 0, 0.12 }
  notes[#notes + 1] = { "Reed", 147 + at * 3, at + 1.9, 0.26, 0.07 }
  notes[#notes + 1] = { "Reed", 165 + at * 3, at + 2.2, 0.16, 0.05 }
end
return AudioClip { name = "sails", seconds = 7, notes = notes }
