-- Heroes and monsters. Hit points are hp_init + level * hp_add_lv, times the stage's factor (ConfStage); attack and
-- defence likewise. Jobs: 0 warrior, 1 thief, 2 mage, 3 priest, 4 ranger. Kinds (character_type): 0 hero, 2 monster,
-- 4 boss. Skills are those of ConfSkill.
ConfHero = {
  keys = {1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008, 1009, 1010, 2001, 2002, 2003, 2004, 2005, 2006, 990003},

  [1001] = {
    id = 1001, name = "Brannor", short_name = "Brannor", star = 3, model_id = 101, quality = 3, job = 0, race = 1,
    fsminfo_id = 1, max_stage = 6, root_id = 1001, height = 2.1, radius = 0.5, delete_time = 2,
    hp_init = 900, atk_init = 70, def_init = 60, hp_add_lv = 85, atk_add_lv = 6, def_add_lv = 5,
    skill_normal = 100101, skill_active = 100102, skill_passive1 = 100103,
    desc = "Shield first, questions later.",
  },
  [1002] = {
    id = 1002, name = "Sirelle", short_name = "Sirelle", star = 3, model_id = 102, quality = 3, job = 4, race = 2,
    fsminfo_id = 1, max_stage = 6, root_id = 1002, height = 1.8, radius = 0.4, delete_time = 2,
    hp_init = 600, atk_init = 110, def_init = 30, hp_add_lv = 52, atk_add_lv = 11, def_add_lv = 2,
    skill_normal = 100201, skill_active = 100202, skill_passive1 = 100203, skill_other = {100201, 100202},
    desc = "Never counts her arrows, only her misses. None.",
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
    fsminfo_id = 1, max_stage = 1, root_id = 1004, height = 1.2, radius = 0.6, delete_time = 1.5,
    hp_init = 550, atk_init = 95, def_init = 25, hp_add_lv = 48, atk_add_lv = 9, def_add_lv = 2,
    skill_normal = 100401, skill_active = 100402,
    desc = "Bites. Regrets nothing.",
  },
  [1005] = {
    id = 1005, name = "Tallow", short_name = "Tallow", star = 3, model_id = 105, quality = 3, job = 2, race = 2,
    fsminfo_id = 1, max_stage = 6, root_id = 1005, height = 2.2, radius = 0.4, delete_time = 2,
    hp_init = 560, atk_init = 105, def_init = 25, hp_add_lv = 50, atk_add_lv = 10, def_add_lv = 2,
    skill_normal = 100501, skill_active = 100502,
    desc = "Lights the lamps. The barn was an accident.",
  },
  [1006] = {
    id = 1006, name = "Dally", short_name = "Dally", star = 3, model_id = 106, quality = 3, job = 4, race = 1,
    fsminfo_id = 1, max_stage = 6, root_id = 1006, height = 2.4, radius = 0.4, delete_time = 2,
    hp_init = 580, atk_init = 90, def_init = 30, hp_add_lv = 52, atk_add_lv = 9, def_add_lv = 2,
    skill_normal = 100601, skill_active = 100602,
    desc = "Has never lost a letter. Only time.",
  },
  [1007] = {
    id = 1007, name = "Linden", short_name = "Linden", star = 3, model_id = 107, quality = 3, job = 3, race = 2,
    fsminfo_id = 1, max_stage = 6, root_id = 1007, height = 2.4, radius = 0.4, delete_time = 2,
    hp_init = 620, atk_init = 85, def_init = 30, hp_add_lv = 54, atk_add_lv = 8, def_add_lv = 2,
    skill_normal = 100701, skill_active = 100702,
    desc = "Tells the bees everything. They tell nobody.",
  },
  [1008] = {
    id = 1008, name = "Gable", short_name = "Gable", star = 4, model_id = 108, quality = 4, job = 0, race = 3,
    fsminfo_id = 1, max_stage = 8, root_id = 1008, height = 2.2, radius = 0.7, delete_time = 2,
    hp_init = 1000, atk_init = 75, def_init = 50, hp_add_lv = 92, atk_add_lv = 6, def_add_lv = 4,
    skill_normal = 100801, skill_active = 100802,
    desc = "Always at home. Wipe your feet.",
  },
  -- Only the great lamp brings these two.
  [1009] = {
    id = 1009, name = "Lady Velvet", short_name = "Velvet", star = 4, model_id = 109, quality = 4, job = 2, race = 2,
    fsminfo_id = 1, max_stage = 8, root_id = 1009, height = 2.1, radius = 0.5, delete_time = 2,
    hp_init = 680, atk_init = 115, def_init = 32, hp_add_lv = 60, atk_add_lv = 12, def_add_lv = 3,
    skill_normal = 100901, skill_active = 100902,
    desc = "Came for the lamp. Stayed for the lamp.",
  },
  [1010] = {
    id = 1010, name = "The Duchess", short_name = "Duchess", star = 4, model_id = 110, quality = 4, job = 1, race = 3,
    fsminfo_id = 1, max_stage = 8, root_id = 1010, height = 2.3, radius = 0.5, delete_time = 2,
    hp_init = 860, atk_init = 105, def_init = 50, hp_add_lv = 80, atk_add_lv = 11, def_add_lv = 5,
    skill_normal = 101001, skill_active = 101002,
    desc = "Owns the pond. Has never lost an argument.",
  },

  [2001] = {
    id = 2001, name = "Mossling", short_name = "Mossling", star = 1, model_id = 201, quality = 1, job = 0, race = 2,
    character_type = 2, fsminfo_id = 1, max_stage = 1, root_id = 2001, height = 0.9, radius = 0.5, delete_time = 1.5,
    hp_init = 420, atk_init = 45, def_init = 30, hp_add_lv = 40, atk_add_lv = 4, def_add_lv = 2,
    skill_normal = 200101,
    desc = "Sits on the road. That is all.",
  },
  [2002] = {
    id = 2002, name = "Toll Toad", short_name = "Toad", star = 1, model_id = 202, quality = 1, job = 1, race = 1,
    character_type = 2, fsminfo_id = 1, max_stage = 1, root_id = 2002, height = 1, radius = 0.7, delete_time = 1.5,
    hp_init = 480, atk_init = 55, def_init = 20, hp_add_lv = 42, atk_add_lv = 5, def_add_lv = 2,
    skill_normal = 200201,
    desc = "Asks for a toll. There never was one.",
  },
  [2003] = {
    id = 2003, name = "Thorn Boar", short_name = "Boar", star = 1, model_id = 203, quality = 2, job = 0, race = 3,
    character_type = 2, fsminfo_id = 1, max_stage = 1, root_id = 2003, height = 1.3, radius = 0.7, delete_time = 1.5,
    hp_init = 520, atk_init = 65, def_init = 35, hp_add_lv = 46, atk_add_lv = 6, def_add_lv = 3,
    skill_normal = 200301,
    desc = "Has right of way.",
  },
  [2004] = {
    id = 2004, name = "Strawjack", short_name = "Jack", star = 1, model_id = 204, quality = 1, job = 4, race = 2,
    character_type = 2, fsminfo_id = 1, max_stage = 1, root_id = 2004, height = 2, radius = 0.4, delete_time = 1.5,
    hp_init = 380, atk_init = 70, def_init = 10, hp_add_lv = 34, atk_add_lv = 7, def_add_lv = 1,
    skill_normal = 200401,
    desc = "Nobody told him the harvest is in.",
  },
  [2005] = {
    id = 2005, name = "Rusty Squire", short_name = "Squire", star = 1, model_id = 205, quality = 2, job = 0, race = 1,
    character_type = 2, fsminfo_id = 1, max_stage = 1, root_id = 2005, height = 2, radius = 0.4, delete_time = 1.5,
    hp_init = 560, atk_init = 60, def_init = 55, hp_add_lv = 50, atk_add_lv = 5, def_add_lv = 5,
    skill_normal = 200501,
    desc = "Empty, and still on duty.",
  },
  [2006] = {
    id = 2006, name = "Old Milestone", short_name = "Old Milestone", star = 1, model_id = 206, quality = 4,
    job = 0, race = 1, character_type = 4, fsminfo_id = 1, max_stage = 1, root_id = 2006, height = 3.3, radius = 1.2,
    delete_time = 3, hp_init = 2400, atk_init = 90, def_init = 80, hp_add_lv = 210, atk_add_lv = 8, def_add_lv = 6,
    skill_normal = 200601, skill_active = 200602,
    desc = "Has counted travellers for 300 years.",
  },
  -- Whoever is bewitched
  [990003] = {
    id = 990003, name = "Sheep", short_name = "Sheep", star = 1, model_id = 990003, quality = 1, job = 0, race = 3,
    character_type = 2, fsminfo_id = 990003, max_stage = 1, root_id = 990003, height = 1.3, radius = 0.5, delete_time = 1,
    desc = "Has no plans.",
  },
}
