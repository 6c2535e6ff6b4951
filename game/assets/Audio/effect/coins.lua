-- Somebody else's money.
return AudioClip {
  name = "coins", seconds = 0.4,
  notes = {
    { "Bowl", 1568, 0, 0, 0.3 }, { "Bowl", 1760, 0.05, 0, 0.3 }, { "Bowl", 1397, 0.12, 0, 0.25 },
  },
}
