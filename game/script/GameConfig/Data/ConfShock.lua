-- Shakes of the camera: seconds, metres along each axis, and which may interrupt which.
ConfShock = {
  keys = {1, 2},

  [1] = {id = 1, duration = 0.25, strength_y = 0.12, count = 8, shake_priority = 1},
  [2] = {id = 2, duration = 0.6, strength_x = 0.1, strength_y = 0.3, count = 16, shake_priority = 2},
}
