-- What skills do. Damage of type 1 hurts, of type 2 heals.
ConfAction = {
  keys = {1, 2, 3, 4, 5, 6, 7},

  [1] = {id = 1, range = 1, range_element1 = 1.5, range_element2 = 1, number = 1, target = 4, start_point = 1,
    damage_type = 1, damage_act1 = 1, energy_get = 20},
  [2] = {id = 2, range_element1 = 1, range_element2 = 360, number = 1, target = 0, start_point = 1, damage_type = 2,
    damage_act1 = 1.5},
  [3] = {id = 3, bullet_type = 1, bullet_speed = 12, range_element1 = 7, number = 1, target = 4, damage_type = 1,
    damage_act1 = 1, energy_get = 20},
  [4] = {id = 4, range_element1 = 2.5, range_element2 = 360, number = 5, target = 4, damage_type = 1,
    damage_act1 = 0.7},
  [5] = {id = 5, range = 1, range_element1 = 4, range_element2 = 1, number = 1, target = 4, start_point = 1,
    damage_type = 1, damage_act1 = 0.8, energy_get = 25},
  [6] = {id = 6, range_element1 = 8, range_element2 = 360, number = 2, target = 3, rules = 8, start_point = 1,
    damage_type = 2, damage_act1 = 2},
  [7] = {id = 7, range_element1 = 1.2, range_element2 = 60, number = 1, target = 4, start_point = 1, damage_type = 1,
    damage_act1 = 1, energy_get = 20},
}
