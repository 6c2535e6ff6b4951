ConfUIMap = {
  keys = {1, 2, 3, 4, 5, 30, 31},

  [1] = {id = 1, accompany = {"menu_panel", "phb_hpbar_panel", "hero_bubble_Panel", "head_name_panel"}},
  [2] = {id = 2, accompany = {"battle_panel", "phb_hpbar_panel", "hero_bubble_Panel", "head_name_panel"}},
  [3] = {id = 3, accompany = {"journey_panel"}},
  [4] = {id = 4, accompany = {"collecting_panel"}},
  [5] = {id = 5, accompany = {"guild_war_panel"}},
  [30] = {id = 30, accompany = {"fair_panel"}},
  [31] = {id = 31, accompany = {"pinball_panel"}},
}
