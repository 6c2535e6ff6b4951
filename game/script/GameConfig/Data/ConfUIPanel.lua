ConfUIPanel = {
  keys = {"login_panel", "menu_panel", "hero_panel", "settings_panel", "result_panel", "message_panel", "main_mask",
    "tip_panel", "tip_download_panel", "heroes_panel", "formation_panel"},

  login_panel = {id = "login_panel", groupid = 1},
  menu_panel = {id = "menu_panel", groupid = 4, stack = 1},
  hero_panel = {id = "hero_panel", groupid = 2, stack = 1, mask_type = 1, autoremove = true, deletetime = 30},
  heroes_panel = {id = "heroes_panel", groupid = 2, stack = 1, mask_type = 1, autoremove = true, deletetime = 30},
  formation_panel = {id = "formation_panel", groupid = 2, stack = 1, mask_type = 1, autoremove = true, deletetime = 30},
  settings_panel = {id = "settings_panel", groupid = 2, stack = 1, mask_type = 1, autoremove = true, deletetime = 30},
  result_panel = {id = "result_panel", groupid = 5, stack = 1, autoremove = true, deletetime = 30},
  message_panel = {id = "message_panel", groupid = 3},
  main_mask = {id = "main_mask", groupid = 1},
  tip_download_panel = {id = "tip_download_panel", groupid = 3, paneldepth = 940, autoremove = true, deletetime = 30},
  tip_panel = {id = "tip_panel", groupid = 3, paneldepth = 950},
}
