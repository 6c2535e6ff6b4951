-- The levels of "Chestnut drop": how many chestnuts there are, and the baskets of the prizes, from the left.
ConfPachinkoLevel = {
  keys = {1, 2, 3},

  [1] = {id = 1, nuts = 12, golden = {4}, purple = {2, 3, 6}, blue = {1, 5, 7}},
  [2] = {id = 2, nuts = 9, golden = {2}, purple = {3, 5, 7}, blue = {1, 4, 6}},
  [3] = {id = 3, nuts = 6, golden = {1}, purple = {3, 4, 6}, blue = {2, 5, 7}},
}
