-- What makes a monster stronger than its hero: a part of its hit points (12), and of its attack (32). Kinds: 3 elite, 4
-- boss.
ConfMonsterEnhance = {
  keys = {1, 2},

  [1] = {id = 1, monster_type = 3, model_scale = 1.2,
    att_list = {{att = 12, scale_num = 0.5}, {att = 32, scale_num = 0.2}}},
  [2] = {id = 2, monster_type = 4, model_scale = 1.3,
    att_list = {{att = 12, scale_num = 1.5}, {att = 32, scale_num = 0.3}}},
}
