-- Two spoons on a bowl, and a third that is happy.
return AudioClip {
  name = "heal", seconds = 0.6,
  notes = { { "Bowl", 784, 0, 0, 0.4 }, { "Bowl", 1047, 0.1, 0, 0.4 }, { "Bowl", 1319, 0.2, 0, 0.35 } },
}
