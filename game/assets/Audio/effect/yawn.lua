-- It is late, and the lamps are on.
return AudioClip {
  name = "yawn", seconds = 0.6,
  notes = { { "Reed", 262, 0, 0.12, 0.35 }, { "Reed", 233, 0.13, 0.12, 0.4 }, { "Reed", 165, 0.27, 0.26, 0.45 } },
}
