ConfUIMap = {
  keys = {1, 2, 3, 4, 5, 30, 31, 32, 33, 34, 35, 36, 37, 38, 39},

  [1] = {id = 1, accompany = {"menu_panel", "phb_hpbar_panel", "hero_bubble_Panel", "head_name_panel"}},
  [2] = {id = 2, accompany = {"battle_panel", "phb_hpbar_panel", "hero_bubble_Panel", "head_name_panel"}},
  [3] = {id = 3, accompany = {"journey_panel"}},
  [4] = {id = 4, accompany = {"collecting_panel"}},
  [5] = {id = 5, accompany = {"guild_war_panel"}},
  [30] = {id = 30, accompany = {"fair_panel"}},
  [31] = {id = 31, accompany = {"pinball_panel"}},
  [32] = {id = 32, accompany = {"one_line_panel"}},
  [33] = {id = 33, accompany = {"pachinko_panel"}},
  [34] = {id = 34, accompany = {"rope_panel"}},
  [35] = {id = 35, accompany = {"flight_panel"}},
  [36] = {id = 36, accompany = {"crowd_panel", "phb_hpbar_panel", "head_name_panel"}},
  [37] = {id = 37, accompany = {"fruit_panel"}},
  [38] = {id = 38, accompany = {"survival_panel"}},
  [39] = {id = 39, accompany = {"repair_panel"}},
}
