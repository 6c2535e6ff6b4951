-- How buffs look: effects (ConfEffect) on whoever has them, an icon in the row of buffs, and with show_cooldown its time.
-- dec says what they do; what stands in braces are columns of ConfBuff, as GameLogic/Common/Words.lua says.
ConfBuffPerform = {
  keys = {1, 2, 3, 4, 5, 6, 7, 8, 11, 12, 13},

  [1] = {id = 1, icon = "buff_shield", effect = {"shield"}, show_cooldown = 1,
    dec = "{attlist.1.num%} less damage for {keep_time} seconds."},
  [2] = {id = 2, icon = "buff_bond", effect = {"bond"}, show_cooldown = 1,
    dec = "Brannor takes {param%} of their damage on his shield for {keep_time} seconds."},
  [3] = {id = 3, icon = "buff_thorns", effect = {"bleeding"}, show_cooldown = 1,
    dec = "Bleeds for {keep_time} seconds and loses {damage_act1%} of the attack in each. It adds up."},
  [4] = {id = 4, icon = "buff_soup", effect = {"steam"}, show_cooldown = 1,
    dec = "Heals {damage_act1%} of the attack every second, for {keep_time} seconds."},
  [5] = {id = 5, icon = "buff_fire", effect = {"burning"}, show_cooldown = 1,
    dec = "Burns for {keep_time} seconds: {damage_act1%} of the attack, twice a second."},
  [6] = {id = 6, icon = "buff_stars", effect = {"dizzy"}, show_cooldown = 1,
    dec = "Sees stars and uses no skills for {keep_time} seconds."},
  [7] = {id = 7, icon = "buff_moss", effect = {"mossy"}, show_cooldown = 1,
    dec = "Walks in moss for {keep_time} seconds."},
  [8] = {id = 8, icon = "buff_toll", effect = {"toll"}, show_cooldown = 1,
    dec = "{borrow_list.1.num} less attack for {keep_time} seconds. The toad has it."},
  [11] = {id = 11, icon = "buff_sheep", show_cooldown = 1,
    dec = "Is a sheep for {keep_time} seconds. The others do not laugh."},
  [12] = {id = 12, icon = "buff_frost", effect = {"frost"}, show_cooldown = 1,
    dec = "Does nothing at all for {keep_time} seconds."},
  [13] = {id = 13, icon = "buff_bubble", effect = {"bubble"}, show_cooldown = 1,
    dec = "Floats about for {keep_time} seconds."},
}
