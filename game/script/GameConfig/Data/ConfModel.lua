ConfModel = {
  keys = {101, 102, 103, 104, 105, 201, 202, 203, 204, 205, 206},

  [101] = {id = 101, model_path = "character/brannor", model_name = "brannor", ui_scale = 1, stand = "stand"},
  [102] = {id = 102, model_path = "character/sirelle", model_name = "sirelle", ui_scale = 1.1, stand = "stand"},
  [103] = {id = 103, model_path = "character/ulm", model_name = "ulm", ui_scale = 1.1, stand = "stand"},
  [104] = {id = 104, model_path = "character/wolf", model_name = "ember_wolf", ui_scale = 0.8, stand = "stand"},
  [105] = {id = 105, model_path = "character/tallow", model_name = "tallow", ui_scale = 1, stand = "stand"},

  [201] = {id = 201, model_path = "character/mossling", model_name = "mossling", ui_scale = 1, stand = "stand"},
  [202] = {id = 202, model_path = "character/toad", model_name = "toll_toad", ui_scale = 1, stand = "stand"},
  [203] = {id = 203, model_path = "character/boar", model_name = "thorn_boar", ui_scale = 1, stand = "stand"},
  [204] = {id = 204, model_path = "character/strawjack", model_name = "strawjack", ui_scale = 1, stand = "stand"},
  [205] = {id = 205, model_path = "character/squire", model_name = "rusty_squire", ui_scale = 1, stand = "stand"},
  [206] = {id = 206, model_path = "character/milestone", model_name = "old_milestone", ui_scale = 0.7, stand = "stand"},
}
