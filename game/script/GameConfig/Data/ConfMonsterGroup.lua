-- Who waits together; formation_id is the slot.
ConfMonsterGroup = {
  keys = {1, 2},

  [1] = {id = 1, monster_list = {{hero_id = 2001, formation_id = 1}, {hero_id = 2005, formation_id = 2},
    {hero_id = 2002, formation_id = 3}, {hero_id = 2003, formation_id = 4}, {hero_id = 2004, formation_id = 5}}},
  [2] = {id = 2, monster_list = {{hero_id = 2006, formation_id = 1}, {hero_id = 2001, formation_id = 3},
    {hero_id = 2004, formation_id = 5}}},
}
