-- Three hundred years of standing still, and now this.
return AudioClip {
  name = "grind", seconds = 1,
  notes = {
    { "Match", 90, 0, 0, 0.7 }, { "Drum", 45, 0.3, 0, 0.9 }, { "Drum", 41, 0.6, 0, 0.9 },
    { "Knock", 61, 0.62, 0, 0.6 },
  },
}
