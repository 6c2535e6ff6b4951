-- The slots in which heroes stand, from the middle: x ahead and z to the side. On the road the others keep these places
-- around the one who leads.
ConfFormationPosition = {
  keys = {1, 2, 3, 4, 5},

  [1] = {id = 1, position = {0.6, 0}},
  [2] = {id = 2, position = {-0.7, 1.1}},
  [3] = {id = 3, position = {-0.9, -1.1}},
  [4] = {id = 4, position = {-2.1, 0.5}},
  [5] = {id = 5, position = {-2.3, -0.9}},
}
