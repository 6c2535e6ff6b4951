-- Texts that the client itself shows, by their numbers.
ConfText = {
  keys = {1, 100080},

  [1] = {id = 1, text = "Tap to go on"},
  [100080] = {id = 100080, text = ""},  -- before a level on the formation board
}
