-- Something drips. Something else breathes.
local Swell = (use "Audio/shared").Swell

math.randomseed(9)
local notes = { { "Reed", 52, 5, 1.1, 0.16 }, { "Reed", 55, 5.2, 1, 0.12 } }
for _, drop in ipairs { {0.3, 990}, {1.7, 1175}, {2.5, 880}, {4.1, 1047}, {7.2, 932} } do
  for echo = 0, 2 do notes[#notes + 1] = { "Bowl", drop[2], drop[1] + 0.23 * echo, 0.2, 0.12 / 3 ^ echo } end
end
Swell(notes, 4.9, 1.6, 0.05)
return AudioClip { name = "cave", seconds = 8.4, notes = notes }
