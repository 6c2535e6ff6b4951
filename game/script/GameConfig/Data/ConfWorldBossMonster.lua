-- The world's boss: whom all players fight together.
ConfWorldBossMonster = {
  keys = {1},

  [1] = {id = 1, model_id = 206, fsm = 1, radius = 1, height = 3, birth_effect = {"stones"}},
}
