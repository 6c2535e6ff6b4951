-- The sounds of the interface, by the numbers that widgets use.
ConfAudio = {
  keys = {1},

  [1] = {id = 1, type = "button", audio_name = "button"},
}
