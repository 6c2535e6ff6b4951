-- What needs a newer package than the first: panels (type 1, by name) and buttons (type 2, by the row's id).
ConfUpdatePanel = {
  keys = {1, 2},

  [1] = {id = 1, type = 1, param = "guild_panel", version = 2},
  [2] = {id = 2, type = 2, version = 3},
}
