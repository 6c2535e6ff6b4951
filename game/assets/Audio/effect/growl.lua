-- It means it.
return AudioClip {
  name = "growl", seconds = 0.5,
  notes = {
    { "Reed", 62, 0, 0.3, 0.7 }, { "Reed", 66, 0.05, 0.3, 0.5 },
  },
}
