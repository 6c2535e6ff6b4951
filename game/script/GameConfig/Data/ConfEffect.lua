-- Effects by name: how long they last, and how actors carry them.
ConfEffect = {
  keys = {"hit", "heal", "fire_ball", "level_up", "dust", "trail"},

  hit = {id = "hit", remove_time = 0.6, offset = "0,1,0"},
  heal = {id = "heal", remove_time = 1.5, offset = "0,0,0"},
  fire_ball = {id = "fire_ball", remove_time = 0, offset = "0,1,0"},
  level_up = {id = "level_up", remove_time = 1.6, offset = "0,0,0"},
  dust = {id = "dust", remove_time = 0.8, offset = "0,0,0"},
  trail = {id = "trail", remove_time = 0, offset = "0,1,0"},
}
