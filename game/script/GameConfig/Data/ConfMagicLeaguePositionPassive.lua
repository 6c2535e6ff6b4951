-- What waits on a field of the formation board for whoever stands there.
ConfMagicLeaguePositionPassive = {
  keys = {1, 2, 3},

  [1] = {id = 1, type = 1, position_effect = "position_soup"},
  [2] = {id = 2, type = 1, position_effect = "position_shield"},
  [3] = {id = 3, type = 1, position_effect = "position_fire"},
}
