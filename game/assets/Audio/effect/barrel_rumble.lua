-- A cider barrel goes downhill, and is not empty.
return AudioClip {
  name = "barrel_rumble", seconds = 0.56,
  notes = { { "Drum", 82, 0, 0, 0.6 }, { "Drum", 98, 0.14, 0, 0.4 }, { "Drum", 82, 0.28, 0, 0.6 }, { "Wood", 196, 0.42, 0, 0.3 } },
}
