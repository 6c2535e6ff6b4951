ConfStar = {
  keys = {1, 3, 4},

  [1] = {id = 1, star = 1, stage = 1, star_num = 1},
  [3] = {id = 3, star = 3, stage = 2, star_num = 3},
  [4] = {id = 4, star = 4, stage = 3, star_num = 4},
}
