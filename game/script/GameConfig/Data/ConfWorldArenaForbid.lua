-- What ends the wait for the peak arena. Type 3 is a button, by its way through the interface.
ConfWorldArenaForbid = {
  keys = {1, 2},

  [1] = {id = 1, ID = 1, type = "3", param = "peak_arena_panel/lower_right/Match"},
  [2] = {id = 2, ID = 2, type = "3", param = "menu_panel/lower_right/Boss"},
}
