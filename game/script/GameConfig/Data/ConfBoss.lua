-- Bosses that stand on the board of a formation, and the skills that they show there (ConfSkillAnimation).
ConfBoss = {
  keys = {1},

  [1] = {id = 1, model_id = 206, fsm = 1, radius = 1, height = 3, scale = 1,
    formation_skillanimation = {{skillanimation_id = 200601}, {skillanimation_id = 200602}}},
}
