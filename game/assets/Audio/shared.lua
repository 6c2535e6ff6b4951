local steps = {C = 0, D = 2, E = 4, F = 5, G = 7, A = 9, B = 11}

--- The pitch of a note by its name, such as "A4" or "F#3".
local function Pitch(name)
  local letter, sharp, octave = name:match "^(%u)(#?)(%d)$"
  if not letter then error(name .. " is no note", 2) end
  return 440 * 2 ^ ((steps[letter] + #sharp + 12 * octave - 57) / 12)
end

--- Music from lines of notes, one for each beat: Tune("walk", 0.4, { { "String", 0.5, "C3 - G3 -", 2 } }) is a string at
--- half the volume whose notes are held for two beats.
local function Tune(name, beat, voices)
  local notes, longest = {}, 0
  for _, voice in ipairs(voices) do
    local at = 0
    for word in voice[3]:gmatch "%S+" do
      if word ~= "-" then
        notes[#notes + 1] = { voice[1], Pitch(word), at * beat, (voice[4] or 1) * beat, voice[2] }
      end
      at = at + 1
    end
    longest = math.max(longest, at)
  end
  for _, note in ipairs(notes) do  -- the last ones fade before it all begins again
    note[4] = math.min(note[4], longest * beat - note[3] - 0.05)
  end
  return AudioClip { name = name, seconds = longest * beat, notes = notes }
end

--- Adds what swells and fades like a wave or a gust, to the notes of a clip.
local function Swell(notes, at, seconds, volume)
  for _ = 1, seconds * 40 do
    local share = math.random()
    notes[#notes + 1] = { "Match", 300, at + share * seconds, 0, volume * math.sin(math.pi * share) ^ 2 }
  end
end

return { Pitch = Pitch, Tune = Tune, Swell = Swell }
