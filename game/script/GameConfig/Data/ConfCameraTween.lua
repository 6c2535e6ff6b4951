-- The camera goes near, rests and returns; in degrees and seconds.
ConfCameraTween = {
  keys = {1},

  [1] = {id = 1, fieldview = -8, neartime = 0.3, cdelay = 0.5, fartime = 0.4},
}
