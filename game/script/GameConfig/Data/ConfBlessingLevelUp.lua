-- Levels of the blessing altar: thousandths added to hit points, attack and defence.
ConfBlessingLevelUp = {
  keys = {1, 2},

  [1] = {id = 1, level_cap = 20, hp_add = 50, atk_add = 50, def_add = 50},
  [2] = {id = 2, level_cap = 40, hp_add = 250, atk_add = 100, def_add = 100},
}
