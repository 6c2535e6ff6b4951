ConfUIPanel = {
  keys = {"login_panel", "main_panel", "hero_panel", "tip_panel"},

  login_panel = {id = "login_panel", groupid = 1},
  main_panel = {id = "main_panel", groupid = 1, stack = 1},
  hero_panel = {id = "hero_panel", groupid = 2, stack = 1, mask_type = 1, autoremove = true, deletetime = 30},
  tip_panel = {id = "tip_panel", groupid = 3, paneldepth = 950},
}
