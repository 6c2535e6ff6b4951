-- Somebody steps out of nowhere, and is pleased about it.
return AudioClip {
  name = "hero_born", seconds = 0.5,
  notes = { { "String", 294, 0, 0.1, 0.4 }, { "String", 440, 0.08, 0.1, 0.4 }, { "Bowl", 587, 0.16, 0, 0.3 } },
}
