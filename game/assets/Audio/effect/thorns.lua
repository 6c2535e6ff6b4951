-- A hedge, from above.
return AudioClip {
  name = "thorns", seconds = 1.2,
  notes = {
    { "Match", 220, 0, 0, 0.4 }, { "Wood", 700, 0.35, 0, 0.3 }, { "Wood", 620, 0.5, 0, 0.3 },
    { "Wood", 760, 0.65, 0, 0.3 }, { "Wood", 660, 0.85, 0, 0.3 },
  },
}
