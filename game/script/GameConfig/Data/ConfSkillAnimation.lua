ConfSkillAnimation = {
  keys = {1, 2, 3, 4, 5, 6, 7},

  [1] = {id = 1, skill_action = "attack"},
  [2] = {id = 2, skill_action = "skill"},
  [3] = {id = 3, skill_action = "attack"},
  [4] = {id = 4, skill_action = "skill", vibrate_delay = 0.4, vibrate_duration = 0.6, vibrate_intensity = 0.5},
  [5] = {id = 5, skill_action = "attack"},
  [6] = {id = 6, skill_action = "skill"},
  [7] = {id = 7, skill_action = "attack"},
}
