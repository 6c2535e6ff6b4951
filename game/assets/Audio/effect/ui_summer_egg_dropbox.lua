-- A chestnut in a basket.
return AudioClip {
  name = "ui_summer_egg_dropbox", seconds = 0.4, notes = { { "Drum", 196, 0, 0, 0.5 }, { "Bowl", 988, 0.05, 0, 0.4 } },
}
