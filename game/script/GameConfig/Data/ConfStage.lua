ConfStage = {
  keys = {1, 2, 3},

  [1] = {id = 1, lv_cap = 20, next_lv_cap = 40, hp_add = 1, atk_add = 1, def_add = 1},
  [2] = {id = 2, lv_cap = 40, next_lv_cap = 60, hp_add = 1.2, atk_add = 1.15, def_add = 1.15},
  [3] = {id = 3, lv_cap = 60, hp_add = 1.5, atk_add = 1.4, def_add = 1.4},
}
