-- Nobody in there, and all of it stands to attention.
return AudioClip {
  name = "salute", seconds = 0.35,
  notes = { { "Knock", 196, 0, 0, 0.6 }, { "Bowl", 392, 0.01, 0, 0.2 }, { "Knock", 247, 0.14, 0, 0.7 }, { "Bowl", 494, 0.15, 0, 0.2 } },
}
