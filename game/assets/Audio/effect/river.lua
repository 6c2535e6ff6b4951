-- Water under a bridge, which is in no hurry.
math.randomseed(6)
local notes = {}
for _ = 1, 240 do notes[#notes + 1] = { "Match", 300, 5.9 * math.random(), 0, 0.03 + 0.05 * math.random() } end
for _ = 1, 14 do notes[#notes + 1] = { "Bowl", 380 + 500 * math.random(), 5.6 * math.random(), 0.1, 0.05 } end
return AudioClip { name = "river", seconds = 6, notes = notes }
