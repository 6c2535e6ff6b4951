-- Somebody blows out the lamp and hums three notes.
return AudioClip {
  name = "good_night", seconds = 0.6,
  notes = { { "Match", 300, 0, 0, 0.5 }, { "Bowl", 784, 0.08, 0, 0.35 }, { "Bowl", 659, 0.2, 0, 0.35 }, { "Bowl", 523, 0.32, 0, 0.4 } },
}
