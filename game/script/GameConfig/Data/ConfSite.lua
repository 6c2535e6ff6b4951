-- Where heroes fight while nobody looks: which groups they meet, and how strong these are.
ConfSite = {
  keys = {2001, 2002, 2003},

  [2001] = {id = 2001, site_order = 1, idle_monster_group = {11, 12}, idle_monster_level = 20, monster_kill_num = 30,
    next_id = 2002},
  [2002] = {id = 2002, site_order = 2, idle_monster_group = {11, 12, 13}, idle_monster_level = 21, monster_kill_num = 60,
    next_id = 2003},
  [2003] = {id = 2003, site_order = 3, idle_monster_group = {12, 13}, idle_monster_level = 22, monster_kill_num = 100},
}
