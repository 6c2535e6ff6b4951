-- Parameters by number; the texts are read as their readers need them.
ConfCommonParam = {
  keys = {16},
  [16] = {id = 16, info = "seconds of a logic frame", param1 = "0.2"},
}
