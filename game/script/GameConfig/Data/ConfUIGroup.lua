ConfUIGroup = {
  keys = {1, 2, 3},

  [1] = {id = 1, groupdepth = 100},
  [2] = {id = 2, groupdepth = 300, exclusion = {2}},
  [3] = {id = 3, groupdepth = 900},
}
