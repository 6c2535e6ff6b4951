-- Music, which is type 100, plays without end.
ConfSoundInfo = {
  keys = {"login", "road_by_day", "arena"},

  login = {id = "login", audio_type = 100, audio_play_times = -1, volume = 0.6, path = "music"},
  road_by_day = {id = "road_by_day", audio_type = 100, audio_play_times = -1, volume = 0.6, fadein = 2, path = "music"},
  arena = {id = "arena", audio_type = 100, audio_play_times = -1, volume = 0.8, path = "music"},
}
