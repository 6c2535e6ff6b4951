-- A string lets go.
return AudioClip {
  name = "bow", seconds = 0.35,
  notes = {
    { "String", 294, 0, 0.05, 0.7 }, { "Match", 260, 0.02, 0, 0.25 },
  },
}
