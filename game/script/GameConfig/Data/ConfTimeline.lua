-- Cut-scenes that differ by language, see timeline_language in ConfBattleCinema.
ConfTimeline = {
  keys = {1},

  [1] = {id = 1, path = "Cinema/old_milestone"},
}
