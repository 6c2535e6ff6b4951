-- What fighters may suffer, by what they do (the host's numbers of states): 1 stand, 6 run, 7 hit, 15 cast a skill.
-- control_5: a blow can lift them into the air.
ConfSkillState = {
  keys = {1, 6, 7, 15},

  [1] = {id = 1, control_5 = 1},
  [6] = {id = 6, control_5 = 1},
  [7] = {id = 7, control_5 = 1},
  [15] = {id = 15, control_5 = 0},
}
