-- What ends the wait for the peak arena. Type 3 is a button, by its way through the interface, or a place in the town.
ConfWorldArenaForbid = {
  keys = {1, 2, 3, 4, 5, 6, 7},

  [1] = {id = 1, ID = 1, type = "3", param = "peak_arena_panel/lower_right/Match"},
  [2] = {id = 2, ID = 2, type = "3", param = "menu_panel/lower_right/Boss"},
  [3] = {id = 3, ID = 3, type = "3", param = "peak_arena_panel/lower_right/Watch"},
  [4] = {id = 4, ID = 4, type = "3", param = "main_city (copy)/wild/WorldBoss"},
  [5] = {id = 5, ID = 5, type = "3", param = "main_city (copy)/wild/Raid"},
  [6] = {id = 6, ID = 6, type = "3", param = "endless_raid_panel/lower_right/Fight"},
  [7] = {id = 7, ID = 7, type = "3", param = "hero_formation_panel/Anchor_Center/Window/Ready"},
}
