ConfUIMap = {
  keys = {1, 2},

  [1] = {id = 1, accompany = {"menu_panel"}},
  [2] = {id = 2},
}
