-- It has seen better fields.
return AudioClip {
  name = "crow", seconds = 0.4,
  notes = { { "Reed", 466, 0, 0.05, 0.35 }, { "Reed", 494, 0, 0.05, 0.3 }, { "Reed", 415, 0.15, 0.1, 0.35 }, { "Reed", 440, 0.15, 0.1, 0.3 } },
}
