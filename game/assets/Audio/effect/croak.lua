-- Toll, please.
return AudioClip {
  name = "croak", seconds = 0.35,
  notes = {
    { "Reed", 131, 0, 0.08, 0.6 }, { "Reed", 98, 0.12, 0.12, 0.7 },
  },
}
