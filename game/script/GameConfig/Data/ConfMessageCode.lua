-- Notices by their codes. Channel 4 shows them on the screen; show_mode 1 keeps them in the middle.
ConfMessageCode = {
  keys = {2, 3, 4},

  [2] = {id = 2, channel = 4, value = "You are {0} coins short"},
  [3] = {id = 3, channel = 4, value = "You are one coin short"},
  [4] = {id = 4, channel = 4, value = "From now on we speak another language"},
}
