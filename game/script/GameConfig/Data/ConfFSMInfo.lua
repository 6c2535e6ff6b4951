-- Which animation a figure plays in which state (CharacterStateID). All figures have those of game/assets/moves.lua.
ConfFSMInfo = {
  keys = {1, 990003},

  [1] = {
    id = 1,
    state_list = {
      {state_type = 1, animation = "stand"},
      {state_type = 2, animation = "stand"},
      {state_type = 3, animation = "win"},
      {state_type = 4, animation = "lose"},
      {state_type = 5, animation = "death"},
      {state_type = 6, animation = "run"},
      {state_type = 7, animation = "hit"},
      {state_type = 8, animation = "birth"},
      {state_type = 9, animation = "giddy"},
      {state_type = 12, animation = "hit"},     -- thrown back
      {state_type = 14, animation = "walk"},
      {state_type = 20, animation = "run"},     -- led by others
      {state_type = 21, animation = "relive"},
      {state_type = 22, animation = "stand"},
      {state_type = 23, animation = "float"},   -- in the air, ...
      {state_type = 24, animation = "float"},   -- in a bubble, ...
      {state_type = 26, animation = "float"},   -- and after a blow
    },
  },

  -- The sheep
  [990003] = {id = 990003, state_list = {{state_type = 1, animation = "stand"}, {state_type = 6, animation = "run"}}},
}
