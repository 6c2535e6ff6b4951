-- Somebody hums while there is nothing to say.
return AudioClip {
  name = "hum", seconds = 3, notes = {
    { "Reed", 220, 0, 0.4, 0.5 }, { "Reed", 262, 0.5, 0.4, 0.5 }, { "Reed", 294, 1, 0.7, 0.5 }, { "Reed", 262, 1.8, 0.3, 0.4 },
    { "Reed", 220, 2.2, 0.7, 0.4 },
  },
}
