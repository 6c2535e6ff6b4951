-- A lamp that has waited for this.
return AudioClip {
  name = "lamp", seconds = 1,
  notes = {
    { "Match", 260, 0, 0, 0.6 }, { "Bowl", 523, 0.1, 0, 0.5 }, { "Bowl", 784, 0.2, 0, 0.5 },
    { "Bowl", 1047, 0.3, 0, 0.4 },
  },
}
