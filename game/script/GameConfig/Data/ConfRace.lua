-- How much more damage a race does to each of the others. Races: 1 road, 2 light, 3 wild.
ConfRace = {
  keys = {0, 1, 2, 3, 4},

  [0] = {id = 0},
  [1] = {id = 1, race_3 = 0.1},
  [2] = {id = 2, race_1 = 0.1},
  [3] = {id = 3, race_2 = 0.1},
  [4] = {id = 4},
}
