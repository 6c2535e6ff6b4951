-- Where the monsters of a group stand on the road: to the side and ahead, as seen by the heroes who come.
ConfHangupMonsterPosition = {
  keys = {1, 2, 3, 4, 5},

  [1] = {id = 1, position = {0.9, 0.4}, rotation = 180},
  [2] = {id = 2, position = {-0.9, 0.8}, rotation = 180},
  [3] = {id = 3, position = {0, 2.4}, rotation = 180},
  [4] = {id = 4, position = {1.3, 3.8}, rotation = 180},
  [5] = {id = 5, position = {-1.3, 4}, rotation = 180},
}
