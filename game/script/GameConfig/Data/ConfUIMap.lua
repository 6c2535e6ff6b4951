ConfUIMap = {
  keys = {1, 2, 30, 31},

  [1] = {id = 1, accompany = {"menu_panel", "phb_hpbar_panel", "hero_bubble_Panel", "head_name_panel"}},
  [2] = {id = 2, accompany = {"battle_panel", "phb_hpbar_panel", "hero_bubble_Panel", "head_name_panel"}},
  [30] = {id = 30, accompany = {"fair_panel"}},
  [31] = {id = 31, accompany = {"pinball_panel"}},
}
