-- Something large wakes up.
return AudioClip {
  name = "Boss_Appear_Show", seconds = 0.6,
  notes = { { "Knock", 62, 0, 0, 1 }, { "Wood", 98, 0.12, 0, 0.8 }, { "Knock", 55, 0.3, 0, 1 } },
}
