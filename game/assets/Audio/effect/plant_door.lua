-- The same door meets the ground, and stays.
return AudioClip {
  name = "plant_door", seconds = 0.5,
  notes = {
    { "Drum", 55, 0, 0, 0.9 }, { "Knock", 82, 0.02, 0, 0.8 }, { "Knock", 98, 0.16, 0, 0.4 },
  },
}
