-- The cave is taken.
return AudioClip {
  name = "snore", seconds = 0.6,
  notes = { { "Reed", 73, 0, 0.2, 0.7 }, { "Reed", 78, 0.02, 0.2, 0.6 }, { "Match", 180, 0.32, 0, 0.25 } },
}
