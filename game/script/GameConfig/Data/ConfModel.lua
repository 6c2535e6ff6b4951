ConfModel = {
  keys = {101, 102, 103, 104},

  [101] = {id = 101, model_path = "character/brannor", model_name = "brannor", ui_scale = 1, stand = "stand"},
  [102] = {id = 102, model_path = "character/sirelle", model_name = "sirelle", ui_scale = 1.1, stand = "stand"},
  [103] = {id = 103, model_path = "character/ulm", model_name = "ulm", ui_scale = 1.1, stand = "stand"},
  [104] = {id = 104, model_path = "character/wolf", model_name = "ember_wolf", ui_scale = 0.8, stand = "stand"},
}
