-- What is said in cut-scenes.
ConfCinemaLines = {
  keys = {1, 2, 3},

  [1] = {id = 1, text = "Three hundred and eleven. Three hundred and twelve."},
  [2] = {id = 2, text = "Three hundred and... You made me lose count."},
  [3] = {id = 3, text = "Go on, then. It is uphill from here."},
}
