ConfFSMInfo = {
  keys = {1},

  [1] = {
    id = 1,
    state_list = {
      {state_type = 2, animation = "stand"},
      {state_type = 3, animation = "win"},
      {state_type = 5, animation = "death"},
      {state_type = 6, animation = "run"},
      {state_type = 7, animation = "hit"},
    },
  },
}
