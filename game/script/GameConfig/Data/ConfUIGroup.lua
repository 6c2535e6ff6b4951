-- 1 stays whatever opens, 2 are windows, 3 lies above all, 4 is the main screen, 5 takes the whole screen, and so does 6,
-- which has a stage of its own behind it.
ConfUIGroup = {
  keys = {1, 2, 3, 4, 5, 6},

  [1] = {id = 1, groupdepth = 100},
  [2] = {id = 2, groupdepth = 300, exclusion = {2}},
  [3] = {id = 3, groupdepth = 900},
  [4] = {id = 4, groupdepth = 200},
  [5] = {id = 5, groupdepth = 400, exclusion = {2, 4}},
  [6] = {id = 6, groupdepth = 250, exclusion = {2, 4, 6}},
}
