-- What a formation gains when so many of its members are of one race.
ConfHalo = {
  keys = {1, 2},

  [1] = {id = 1, name = "Old Friends", desc = "Two of the road do more damage.", buff_id = {10},
    race_list = {{race_id = 1, num = 2}}},
  [2] = {id = 2, name = "Lantern Walk", desc = "So do two of the light.", buff_id = {10},
    race_list = {{race_id = 2, num = 2}}},
}
