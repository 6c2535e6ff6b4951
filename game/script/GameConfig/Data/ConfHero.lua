-- Heroes that can be owned, hired and fought. Jobs: 0 warrior, 1 thief, 2 mage, 3 priest, 4 ranger.
ConfHero = {
  keys = {1001, 1002, 1003, 1004},

  [1001] = {
    id = 1001, name = "Brannor", short_name = "Brannor", star = 3, model_id = 101, quality = 3, job = 0, race = 1,
    fsminfo_id = 1, max_stage = 6, root_id = 1001, height = 2.1, radius = 0.5, delete_time = 2,
    hp_init = 900, atk_init = 70, def_init = 60, hp_add_lv = 85, atk_add_lv = 6, def_add_lv = 5,
    skill_normal = 100101, skill_active = 100102,
    desc = "Shield first, questions later.",
  },
  [1002] = {
    id = 1002, name = "Sirelle", short_name = "Sirelle", star = 3, model_id = 102, quality = 3, job = 4, race = 2,
    fsminfo_id = 1, max_stage = 6, root_id = 1002, height = 1.8, radius = 0.4, delete_time = 2,
    hp_init = 600, atk_init = 110, def_init = 30, hp_add_lv = 52, atk_add_lv = 11, def_add_lv = 2,
    skill_normal = 100201, skill_active = 100202, skill_other = {100201, 100202},
    desc = "She has never counted her arrows, only her misses. None.",
  },
  [1003] = {
    id = 1003, name = "Mother Ulm", short_name = "Ulm", star = 4, model_id = 103, quality = 4, job = 3, race = 1,
    fsminfo_id = 1, max_stage = 8, root_id = 1003, height = 1.7, radius = 0.4, delete_time = 2,
    hp_init = 700, atk_init = 80, def_init = 35, hp_add_lv = 60, atk_add_lv = 8, def_add_lv = 3,
    skill_normal = 100301, skill_active = 100302,
    item_list = {{need_item = 5001, need_num = 20}},
    desc = "Heals first and scolds afterwards.",
  },
  [1004] = {
    id = 1004, name = "Ember Wolf", short_name = "Wolf", star = 1, model_id = 104, quality = 1, job = 1, race = 3,
    character_type = 2, fsminfo_id = 1, max_stage = 1, root_id = 1004, height = 1.2, radius = 0.6, delete_time = 1.5,
    hp_init = 350, atk_init = 60, def_init = 10, hp_add_lv = 30, atk_add_lv = 5, def_add_lv = 1,
    skill_normal = 100401,
  },
}
