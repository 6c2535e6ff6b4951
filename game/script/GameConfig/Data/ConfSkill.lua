-- When a skill is ready (cd), how far it reaches (distance) and which actions happen how long after the cast. Times are
-- in seconds. Targets: 0 the caster, 3 its team, 4 enemies. What isnormal marks with 2 needs full rage and costs it. Each
-- looks as the row of ConfSkillAnimation with its own id says; freez marks those that stop the fight for a moment.
ConfSkill = {
  keys = {100101, 100102, 100201, 100202, 100301, 100302, 100401, 100402, 100501, 100502, 200101, 200201, 200301,
    200401, 200501, 200601, 200602},

  [100101] = {id = 100101, name = "Shield Bash", icon = "skill_shield_bash", isnormal = 1, level = 1, cd = 1.4,
    target = 4, distance = 1.5, keep_time = 0.8,
    action_groups = {{single_time = {0.3}, single_action = {1}, animation_id = 100101}}},
  [100102] = {id = 100102, name = "Stand Fast", icon = "skill_stand_fast", isnormal = 2, level = 1, cd = 9, target = 0,
    energy_cost = 100, keep_time = 1.2,
    action_groups = {{single_time = {0.4, 0.4}, single_action = {2, 8}, animation_id = 100102}}},

  [100201] = {id = 100201, name = "Arrow", icon = "skill_arrow", isnormal = 1, level = 1, cd = 1.1, target = 4,
    distance = 7, keep_time = 0.6,
    action_groups = {{single_time = {0.25}, single_action = {3}, animation_id = 100201}}},
  [100202] = {id = 100202, name = "Rain of Thorns", icon = "skill_rain_of_thorns", isnormal = 2, level = 1, cd = 11,
    target = 4, distance = 7, energy_cost = 100, keep_time = 1.6,
    action_groups = {{single_time = {0.4, 0.7, 1.0}, single_action = {4, 4, 4}, animation_id = 100202}}},

  [100301] = {id = 100301, name = "Staff", icon = "skill_staff", isnormal = 1, level = 1, cd = 1.6, target = 4,
    distance = 4, keep_time = 0.8,
    action_groups = {{single_time = {0.4}, single_action = {5}, animation_id = 100301}}},
  [100302] = {id = 100302, name = "There, There", icon = "skill_there_there", isnormal = 2, level = 1, cd = 8,
    target = 3, distance = 8, energy_cost = 100, keep_time = 1.2,
    action_groups = {{single_time = {0.5}, single_action = {6}, animation_id = 100302}}},

  [100401] = {id = 100401, name = "Bite", icon = "skill_bite", isnormal = 1, level = 1, cd = 1.2, target = 4,
    distance = 1.2, keep_time = 0.5,
    action_groups = {{single_time = {0.2}, single_action = {7}, animation_id = 100401}}},
  [100402] = {id = 100402, name = "No Regrets", icon = "skill_bite", isnormal = 2, level = 1, cd = 7, target = 4,
    distance = 1.2, energy_cost = 100, keep_time = 1,
    action_groups = {{single_time = {0.2, 0.4, 0.6}, single_action = {7, 7, 9}, animation_id = 100402}}},

  [100501] = {id = 100501, name = "Spark", icon = "skill_lamplight", isnormal = 1, level = 1, cd = 1.5, target = 4,
    distance = 6, keep_time = 0.7,
    action_groups = {{single_time = {0.35}, single_action = {10}, animation_id = 100501}}},
  [100502] = {id = 100502, name = "Lamplight", icon = "skill_lamplight", isnormal = 2, level = 1, cd = 12, target = 4,
    distance = 6, energy_cost = 100, start_time = 0.5, keep_time = 1.4,
    action_groups = {{single_time = {0.8}, single_action = {11}, animation_id = 100502}}},

  [200101] = {id = 200101, name = "Sit Down", isnormal = 1, level = 1, cd = 2, target = 4, distance = 1,
    keep_time = 0.8, action_groups = {{single_time = {0.4}, single_action = {21}, animation_id = 200101}}},
  [200201] = {id = 200201, name = "Toll, Please", isnormal = 1, level = 1, cd = 1.8, target = 4, distance = 3,
    keep_time = 0.8, action_groups = {{single_time = {0.3}, single_action = {22}, animation_id = 200201}}},
  [200301] = {id = 200301, name = "Right of Way", isnormal = 1, level = 1, cd = 2.2, target = 4, distance = 2,
    keep_time = 1, action_groups = {{single_time = {0.5}, single_action = {23}, animation_id = 200301}}},
  [200401] = {id = 200401, name = "Pitchfork", isnormal = 1, level = 1, cd = 1.7, target = 4, distance = 6,
    keep_time = 0.6, action_groups = {{single_time = {0.3}, single_action = {24}, animation_id = 200401}}},
  [200501] = {id = 200501, name = "On Duty", isnormal = 1, level = 1, cd = 1.6, target = 4, distance = 2.2,
    keep_time = 0.8, action_groups = {{single_time = {0.4}, single_action = {25}, animation_id = 200501}}},
  [200601] = {id = 200601, name = "Count", isnormal = 1, level = 1, cd = 2.4, target = 4, distance = 2.5,
    keep_time = 1.2, action_groups = {{single_time = {0.7}, single_action = {26}, animation_id = 200601}}},
  [200602] = {id = 200602, name = "Three Hundred Years", isnormal = 2, level = 1, cd = 10, target = 4, distance = 6,
    energy_cost = 100, start_time = 0.8, keep_time = 2, freez = 1, frzeffect_time = 0.6,
    action_groups = {{single_time = {1, 1.2}, single_action = {27, 28}, animation_id = 200602}}},
}
