-- A short climb on strings, and a lamp at the top.
return AudioClip {
  name = "level_up", seconds = 0.6,
  notes = {
    { "String", 392, 0, 0.1, 0.5 }, { "String", 494, 0.08, 0.1, 0.5 }, { "String", 587, 0.16, 0.1, 0.5 },
    { "Bowl", 784, 0.25, 0, 0.45 },
  },
}
