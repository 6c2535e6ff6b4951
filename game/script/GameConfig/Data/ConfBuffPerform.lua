-- How buffs look: effects (ConfEffect) on whoever has them, an icon in the row of buffs, and with show_cooldown its time.
ConfBuffPerform = {
  keys = {1, 2, 3, 4, 5, 6, 7, 8, 11, 12, 13},

  [1] = {id = 1, icon = "buff_shield", effect = {"shield"}, show_cooldown = 1},
  [2] = {id = 2, icon = "buff_bond", effect = {"bond"}, show_cooldown = 1},
  [3] = {id = 3, icon = "buff_thorns", effect = {"bleeding"}, show_cooldown = 1},
  [4] = {id = 4, icon = "buff_soup", effect = {"steam"}, show_cooldown = 1},
  [5] = {id = 5, icon = "buff_fire", effect = {"burning"}, show_cooldown = 1},
  [6] = {id = 6, icon = "buff_stars", effect = {"dizzy"}, show_cooldown = 1},
  [7] = {id = 7, icon = "buff_moss", effect = {"mossy"}, show_cooldown = 1},
  [8] = {id = 8, icon = "buff_toll", effect = {"toll"}, show_cooldown = 1},
  [11] = {id = 11, icon = "buff_sheep", show_cooldown = 1},
  [12] = {id = 12, icon = "buff_frost", effect = {"frost"}, show_cooldown = 1},
  [13] = {id = 13, icon = "buff_bubble", effect = {"bubble"}, show_cooldown = 1},
}
