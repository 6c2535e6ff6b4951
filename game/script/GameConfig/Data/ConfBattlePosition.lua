-- The slots of a fight's formation: x and z from its middle, which turn with it. The first five are for
-- heroes, two in front and three behind; all together are the ground that glows before a fight for a mile.
ConfBattlePosition = {
  keys = {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16},

  [1] = {id = 1, position = {1, 1}},
  [2] = {id = 2, position = {1, -1}},
  [3] = {id = 3, position = {-1, 2}},
  [4] = {id = 4, position = {-1, 0}},
  [5] = {id = 5, position = {-1, -2}},
  [6] = {id = 6, position = {1, 3}},
  [7] = {id = 7, position = {1, -3}},
  [8] = {id = 8, position = {-1, 4}},
  [9] = {id = 9, position = {-1, -4}},
  [10] = {id = 10, position = {-3, 1}},
  [11] = {id = 11, position = {-3, -1}},
  [12] = {id = 12, position = {-3, 3}},
  [13] = {id = 13, position = {-3, -3}},
  [14] = {id = 14, position = {-5, 0}},
  [15] = {id = 15, position = {-5, 2}},
  [16] = {id = 16, position = {-5, -2}},
}
