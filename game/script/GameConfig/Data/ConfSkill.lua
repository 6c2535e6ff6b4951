-- Targets: 0 the caster, 3 its team, 4 enemies. What isnormal marks with 2 costs rage.
ConfSkill = {
  keys = {100101, 100102, 100201, 100202, 100301, 100302, 100401},

  [100101] = {id = 100101, name = "Shield Bash", isnormal = 1, level = 1, cd = 1.4, target = 4, distance = 1.5,
    keep_time = 0.8, action_groups = {{single_time = {0.3}, single_action = {1}, animation_id = 1}}},
  [100102] = {id = 100102, name = "Stand Fast", isnormal = 2, level = 1, cd = 9, target = 0, energy_cost = 100,
    keep_time = 1.2, action_groups = {{single_time = {0.4}, single_action = {2}, animation_id = 2}}},
  [100201] = {id = 100201, name = "Arrow", isnormal = 1, level = 1, cd = 1.1, target = 4, distance = 7,
    keep_time = 0.6, action_groups = {{single_time = {0.25}, single_action = {3}, animation_id = 3}}},
  [100202] = {id = 100202, name = "Rain of Thorns", isnormal = 2, level = 1, cd = 11, target = 4, distance = 7,
    energy_cost = 100, keep_time = 1.6,
    action_groups = {{single_time = {0.4, 0.7, 1.0}, single_action = {4, 4, 4}, animation_id = 4}}},
  [100301] = {id = 100301, name = "Staff", isnormal = 1, level = 1, cd = 1.6, target = 4, distance = 4,
    keep_time = 0.8, action_groups = {{single_time = {0.4}, single_action = {5}, animation_id = 5}}},
  [100302] = {id = 100302, name = "There, There", isnormal = 2, level = 1, cd = 8, target = 3, distance = 8,
    energy_cost = 100, keep_time = 1.2, action_groups = {{single_time = {0.5}, single_action = {6}, animation_id = 6}}},
  [100401] = {id = 100401, name = "Bite", isnormal = 1, level = 1, cd = 1.2, target = 4, distance = 1.2,
    keep_time = 0.5, action_groups = {{single_time = {0.2}, single_action = {7}, animation_id = 7}}},
}
