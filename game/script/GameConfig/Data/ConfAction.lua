-- What skills do, to whom, and where. Targets: 0 the caster, 2 its mates, 3 its team, 4 enemies, 5 only whom the skill
-- aims at; at most `number` of them, the nearest first, or with rules 3 warriors before all others. The place is a fan
-- of range_element1 metres and range_element2 degrees, or with range 1 a strip of that length and width. It begins at
-- the target, with start_point 1 at the caster: then it is a little longer than the distance of the skill (ConfSkill),
-- as fighters stop up to a hundredth short of that. Damage of type 1 hurts, of type 2 heals: damage_act1 times the
-- attack. energy_get is the attacker's rage, energy_send the target's. What bullet_type marks with 1 flies first.
-- bufflist: buffs (ConfBuff) for whom it hits, with buff_target 0 for the caster; buff_pro is the chance. attlist is
-- what the caster has more of meanwhile (ConfProperty).
local welcome = {{att = 101, num = 0.5}}  -- nobody dodges help

ConfAction = {
  keys = {1, 2, 8, 3, 4, 5, 6, 7, 9, 10, 11, 601, 602, 701, 702, 703, 801, 802, 901, 902, 1001, 1002, 1003, 1101, 1102, 1103,
    21, 22, 23, 24, 25, 26, 27, 28, 31, 32, 33, 34, 35, 36, 37, 38, 39, 40, 41, 42, 43, 44},

  -- Brannor
  [1] = {id = 1, range = 1, range_element1 = 1.55, range_element2 = 1, number = 1, target = 4, start_point = 1,
    damage_type = 1, damage_act1 = 1, energy_get = 20, energy_send = 5},
  [2] = {id = 2, range_element1 = 1, range_element2 = 360, number = 1, target = 0, start_point = 1, damage_type = 2,
    damage_act1 = 1.5, attlist = welcome, bufflist = {{buff_target = 1, buff_pro = 1, buffid = "1"}}},
  [8] = {id = 8, range_element1 = 6, range_element2 = 360, number = 4, target = 2, start_point = 1,
    attlist = welcome, bufflist = {{buff_target = 1, buff_pro = 1, buffid = "2"}}},

  -- Sirelle
  [3] = {id = 3, bullet_type = 1, bullet_speed = 12, range_element1 = 7, range_element2 = 360, number = 1, target = 4,
    damage_type = 1, damage_act1 = 1, energy_get = 20, energy_send = 5},
  [4] = {id = 4, range_element1 = 2.5, range_element2 = 360, number = 5, target = 4, damage_type = 1,
    damage_act1 = 0.7, bufflist = {{buff_target = 1, buff_pro = 0.4, buffid = "3"}}},

  -- Mother Ulm; her soup is for warriors first, since monsters go for them
  [5] = {id = 5, range = 1, range_element1 = 4.05, range_element2 = 1, number = 1, target = 4, start_point = 1,
    damage_type = 1, damage_act1 = 0.8, energy_get = 25, energy_send = 5,
    bufflist = {{buff_target = 1, buff_pro = 0.1, buffid = "13"}}},
  [6] = {id = 6, range_element1 = 8, range_element2 = 360, number = 2, target = 3, rules = 3, start_point = 1,
    damage_type = 2, damage_act1 = 2, attlist = welcome, bufflist = {{buff_target = 1, buff_pro = 1, buffid = "4"}}},

  -- Ember Wolf
  [7] = {id = 7, range_element1 = 1.25, range_element2 = 60, number = 1, target = 4, start_point = 1, damage_type = 1,
    damage_act1 = 1, energy_get = 20, energy_send = 5},
  [9] = {id = 9, range_element1 = 1.25, range_element2 = 60, number = 1, target = 4, start_point = 1, damage_type = 1,
    damage_act1 = 1.6, health = 4, health_num = 0.3, add_damage = 0.5,  -- half as much again for the badly hurt
    bufflist = {{buff_target = 1, buff_pro = 1, buffid = "5"}}},

  -- Tallow
  [10] = {id = 10, bullet_type = 1, bullet_speed = 9, range_element1 = 6, range_element2 = 360, number = 1, target = 4,
    damage_type = 1, damage_act1 = 0.9, energy_get = 25, energy_send = 5, istan = 1, tan_radius = 3, tan_max = 1},
  [11] = {id = 11, range_element1 = 3, range_element2 = 360, number = 5, target = 4, damage_type = 1,
    damage_act1 = 1.2, bufflist = {{buff_target = 1, buff_pro = 0.7, buffid = "6"},
      {buff_target = 1, buff_pro = 0.2, buffid = "11"}}},

  -- Dally; letters bring rage, and each great skill is ready the sooner
  [601] = {id = 601, bullet_type = 1, bullet_speed = 10, range_element1 = 6, range_element2 = 360, number = 1, target = 4,
    damage_type = 1, damage_act1 = 0.9, energy_get = 25, energy_send = 5},
  [602] = {id = 602, range_element1 = 8, range_element2 = 360, number = 5, target = 3, start_point = 1, damage_type = 2,
    damage_act1 = 0.4, energy_send = 30, less_active2 = 3, attlist = welcome},

  -- Linden; nobody stays in a rage among bees, and honey is for those who need it most
  [701] = {id = 701, bullet_type = 1, bullet_speed = 8, range_element1 = 6, range_element2 = 360, number = 1, target = 4,
    damage_type = 1, damage_act1 = 0.7, energy_get = 20, istan = 1, tan_radius = 3, tan_max = 2},
  [702] = {id = 702, range_element1 = 3, range_element2 = 360, number = 5, target = 4, damage_type = 1,
    damage_act1 = 0.8, energy_send = -20, bufflist = {{buff_target = 1, buff_pro = 1, buffid = "701"}}},
  [703] = {id = 703, range_element1 = 8, range_element2 = 360, number = 3, target = 3, rules = 8, start_point = 1,
    damage_type = 2, damage_act1 = 1.8, attlist = welcome},

  -- Gable
  [801] = {id = 801, range = 1, range_element1 = 2.05, range_element2 = 1.6, number = 3, target = 4, start_point = 1,
    damage_type = 1, damage_act1 = 1.5, energy_get = 30, energy_send = 5},
  [802] = {id = 802, range_element1 = 8, range_element2 = 360, number = 5, target = 3, start_point = 1, damage_type = 2,
    damage_act1 = 0.6, attlist = welcome, bufflist = {{buff_target = 1, buff_pro = 1, buffid = "801"}}},

  -- Lady Velvet
  [901] = {id = 901, range_element1 = 1.6, range_element2 = 360, number = 3, target = 4, damage_type = 1,
    damage_act1 = 0.8, energy_get = 25, energy_send = 5},
  [902] = {id = 902, range_element1 = 3.5, range_element2 = 360, number = 5, target = 4, damage_type = 1,
    damage_act1 = 1.4, bufflist = {{buff_target = 1, buff_pro = 0.8, buffid = "901"}}},

  -- The Duchess
  [1001] = {id = 1001, range_element1 = 1.45, range_element2 = 70, number = 1, target = 4, start_point = 1, damage_type = 1,
    damage_act1 = 1.1, health = 4, health_num = 0.4, add_damage = 0.5, energy_get = 20, energy_send = 5},
  [1002] = {id = 1002, range_element1 = 3.5, range_element2 = 360, number = 5, target = 4, start_point = 1, damage_type = 1,
    damage_act1 = 1.8, bufflist = {{buff_target = 1, buff_pro = 0.6, buffid = "6"}}},
  [1003] = {id = 1003, range_element1 = 8, range_element2 = 360, number = 4, target = 2, start_point = 1,
    attlist = welcome, bufflist = {{buff_target = 1, buff_pro = 1, buffid = "1001"}}},

  -- The Snuffer, at home
  [1101] = {id = 1101, range = 1, range_element1 = 3.05, range_element2 = 1, number = 1, target = 4, start_point = 1,
    damage_type = 1, damage_act1 = 0.9, energy_get = 25, energy_send = -8},
  [1102] = {id = 1102, range_element1 = 0.5, range_element2 = 360, number = 1, target = 4, damage_type = 1, damage_act1 = 0.8,
    bufflist = {{buff_target = 1, buff_pro = 1, buffid = "901"}}},
  [1103] = {id = 1103, range_element1 = 8, range_element2 = 360, number = 2, target = 3, rules = 8, start_point = 1,
    damage_type = 2, damage_act1 = 2.4, attlist = welcome},

  -- Monsters
  [21] = {id = 21, range_element1 = 1.05, range_element2 = 90, number = 1, target = 4, start_point = 1, damage_type = 1,
    damage_act1 = 1, energy_send = 10, bufflist = {{buff_target = 1, buff_pro = 0.5, buffid = "7"}}},
  [22] = {id = 22, range = 1, range_element1 = 3.05, range_element2 = 0.6, number = 1, target = 4, start_point = 1,
    damage_type = 1, damage_act1 = 1, energy_send = 10, bufflist = {{buff_target = 1, buff_pro = 0.5, buffid = "8"}}},
  [23] = {id = 23, range = 1, range_element1 = 2.5, range_element2 = 1.4, number = 3, target = 4, start_point = 1,
    damage_type = 1, damage_act1 = 0.9, energy_send = 10},
  [24] = {id = 24, bullet_type = 1, bullet_speed = 8, range_element1 = 6, range_element2 = 360, number = 1, target = 4,
    damage_type = 1, damage_act1 = 1, energy_send = 10},
  [25] = {id = 25, range = 1, range_element1 = 2.25, range_element2 = 0.5, number = 1, target = 4, start_point = 1,
    damage_type = 1, damage_act1 = 1.1, energy_send = 10},
  [26] = {id = 26, range_element1 = 2.55, range_element2 = 120, number = 3, target = 4, start_point = 1,
    damage_type = 1, damage_act1 = 2.1, energy_get = 20, energy_send = 10},
  [27] = {id = 27, range_element1 = 2, range_element2 = 360, number = 5, target = 4, damage_type = 1,
    damage_act1 = 3.2, bufflist = {{buff_target = 1, buff_pro = 0.3, buffid = "12"}}},
  [28] = {id = 28, number = 1, target = 5, bufflist = {{buff_target = 1, buff_pro = 1, buffid = "9"}}},

  -- Toll Master: a long tongue, and everybody near whom it lands on
  [31] = {id = 31, range_element1 = 0.5, range_element2 = 360, number = 1, target = 4, damage_type = 1, damage_act1 = 2,
    energy_get = 20, energy_send = 10, bufflist = {{buff_target = 1, buff_pro = 0.5, buffid = "8"}}},
  [32] = {id = 32, range_element1 = 0.5, range_element2 = 360, number = 1, target = 4, damage_type = 1, damage_act1 = 3.6,
    bufflist = {{buff_target = 1, buff_pro = 1, buffid = "8"}}},

  -- Harvest King: what he throws bounces on
  [33] = {id = 33, bullet_type = 1, bullet_speed = 8, range_element1 = 7, range_element2 = 360, number = 1, target = 4,
    damage_type = 1, damage_act1 = 1, energy_get = 20, energy_send = 5, istan = 1, tan_radius = 2.4, tan_max = 2, tan_add = 0.1},
  [34] = {id = 34, range_element1 = 3, range_element2 = 360, number = 5, target = 4, start_point = 1, damage_type = 1,
    damage_act1 = 1.6},

  -- Grandfather Boar: each one he hits makes him angrier
  [35] = {id = 35, range_element1 = 2, range_element2 = 360, number = 5, target = 4, start_point = 1,
    damage_type = 1, damage_act1 = 1, energy_get = 20, energy_send = 5,
    bufflist = {{buff_target = 0, buff_pro = 1, buffid = "15"}}},
  [36] = {id = 36, range_element1 = 3, range_element2 = 360, number = 5, target = 4, start_point = 1, damage_type = 1,
    damage_act1 = 1.5},

  -- Captain Rust, and his call
  [37] = {id = 37, range = 1, range_element1 = 2.55, range_element2 = 0.5, number = 1, target = 4, start_point = 1,
    damage_type = 1, damage_act1 = 1.6, energy_get = 20, energy_send = 10},
  [38] = {id = 38, range_element1 = 12, range_element2 = 360, number = 4, target = 2, start_point = 1,
    bufflist = {{buff_target = 1, buff_pro = 1, buffid = "14"}}},

  -- Old Pinch, and its tea
  [39] = {id = 39, range_element1 = 0.5, range_element2 = 360, number = 1, target = 4, damage_type = 1, damage_act1 = 2,
    energy_get = 20, energy_send = 5},
  [40] = {id = 40, range_element1 = 1, range_element2 = 360, number = 1, target = 0, start_point = 1, damage_type = 2,
    damage_act1 = 8},

  -- The Snuffer, and what he tells the brightest
  [41] = {id = 41, range_element1 = 1.5, range_element2 = 360, number = 2, target = 4, damage_type = 1, damage_act1 = 1.6,
    energy_get = 34, energy_send = 5},
  [42] = {id = 42, range_element1 = 0.5, range_element2 = 360, number = 1, target = 4, damage_type = 1, damage_act1 = 1,
    bufflist = {{buff_target = 1, buff_pro = 1, buffid = "16"}}},

  -- Old Milestone at home: now and then it counts everybody, wherever they stand
  [43] = {id = 43, range_element1 = 2.55, range_element2 = 360, number = 3, target = 4, start_point = 1, damage_type = 1,
    damage_act1 = 1.25, energy_get = 8, energy_send = 5},
  [44] = {id = 44, range_element1 = 12, range_element2 = 360, number = 5, target = 4, start_point = 1, damage_type = 1,
    damage_act1 = 3.3},
}
