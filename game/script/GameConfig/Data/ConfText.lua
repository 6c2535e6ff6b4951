-- Texts that the client itself shows, by their numbers.
ConfText = {
  keys = {1},

  [1] = {id = 1, text = "Tap to go on"},
}
