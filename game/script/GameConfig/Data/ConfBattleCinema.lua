-- Cut-scenes that a won fight stops for, by the group of monsters (ConfMonsterGroup). trigger_type 0: all enemies are dead;
-- 1: monster_template has this part of its health left. timeline_language: pairs of ConfLanguage and ConfTimeline.
ConfBattleCinema = {
  keys = {2},

  [2] = {id = 2, trigger_type = 0, timeline_language = "2:1", path = "Cinema/old_milestone"},
}
