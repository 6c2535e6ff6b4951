-- The slots in which heroes walk: x and z from the middle, which turn with them.
ConfFormationPosition = {
  keys = {1, 2, 3, 4, 5},

  [1] = {id = 1, position = {1, 0.8}},
  [2] = {id = 2, position = {1, -0.8}},
  [3] = {id = 3, position = {-0.8, 1.6}},
  [4] = {id = 4, position = {-0.8, 0}},
  [5] = {id = 5, position = {-0.8, -1.6}},
}
