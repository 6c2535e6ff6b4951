-- The slots of a fight's formation: x and z from its middle, which turn with it. Two in front, three behind.
ConfBattlePosition = {
  keys = {1, 2, 3, 4, 5},

  [1] = {id = 1, position = {1, 1}},
  [2] = {id = 2, position = {1, -1}},
  [3] = {id = 3, position = {-1, 2}},
  [4] = {id = 4, position = {-1, 0}},
  [5] = {id = 5, position = {-1, -2}},
}
