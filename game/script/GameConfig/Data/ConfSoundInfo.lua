-- Music, which is type 100, plays without end. 300 are skills, 400 blows, 900 the interface.
ConfSoundInfo = {
  keys = {"login", "road_by_day", "arena", "hit", "heal", "fire", "level_up", "step", "button", "ui_reward_receive",
    "ui_reward_flyin_general", "ui_reward_flyin_backpack", "bash", "plant_door", "bow", "thorns", "swing", "bite", "growl",
    "lamp", "sit", "croak", "coins", "grind", "Boss_Appear_Show", "hero_born",
    "ui_spring_change", "ui_spring_getout", "ui_spring_getin", "ui_card_recover"},

  login = {id = "login", audio_type = 100, audio_play_times = -1, volume = 0.6, path = "music"},
  road_by_day = {id = "road_by_day", audio_type = 100, audio_play_times = -1, volume = 0.6, fadein = 2, path = "music"},
  arena = {id = "arena", audio_type = 100, audio_play_times = -1, volume = 0.8, path = "music"},

  hit = {id = "hit", audio_type = 400, audio_play_times = 1, volume = 0.9, path = "effect"},
  heal = {id = "heal", audio_type = 300, audio_play_times = 1, volume = 0.8, path = "effect"},
  fire = {id = "fire", audio_type = 300, audio_play_times = 1, volume = 0.8, path = "effect"},
  level_up = {id = "level_up", audio_type = 300, audio_play_times = 1, volume = 0.9, path = "effect"},
  Boss_Appear_Show = {id = "Boss_Appear_Show", audio_type = 300, audio_play_times = 1, volume = 1, path = "effect"},
  step = {id = "step", audio_type = 200, audio_play_times = 1, volume = 0.4, path = "effect"},
  button = {id = "button", audio_type = 900, audio_play_times = 1, volume = 0.8, path = "ui"},
  ui_reward_receive = {id = "ui_reward_receive", audio_type = 900, audio_play_times = 1, volume = 0.7, path = "ui"},
  ui_reward_flyin_general = {id = "ui_reward_flyin_general", audio_type = 900, audio_play_times = 1, volume = 0.7, path = "ui"},
  ui_reward_flyin_backpack = {id = "ui_reward_flyin_backpack", audio_type = 900, audio_play_times = 1, volume = 0.7, path = "ui"},

  bash = {id = "bash", audio_type = 300, audio_play_times = 1, volume = 0.8, path = "effect"},
  plant_door = {id = "plant_door", audio_type = 300, audio_play_times = 1, volume = 0.9, path = "effect"},
  bow = {id = "bow", audio_type = 300, audio_play_times = 1, volume = 0.8, path = "effect"},
  thorns = {id = "thorns", audio_type = 300, audio_play_times = 1, volume = 0.8, path = "effect"},
  swing = {id = "swing", audio_type = 300, audio_play_times = 1, volume = 0.6, path = "effect"},
  bite = {id = "bite", audio_type = 400, audio_play_times = 1, volume = 0.8, path = "effect"},
  growl = {id = "growl", audio_type = 300, audio_play_times = 1, volume = 0.7, path = "effect"},
  lamp = {id = "lamp", audio_type = 300, audio_play_times = 1, volume = 0.9, path = "effect"},
  sit = {id = "sit", audio_type = 300, audio_play_times = 1, volume = 0.7, path = "effect"},
  croak = {id = "croak", audio_type = 300, audio_play_times = 1, volume = 0.7, path = "effect"},
  coins = {id = "coins", audio_type = 400, audio_play_times = 1, volume = 0.7, path = "effect"},
  hero_born = {id = "hero_born", audio_type = 300, audio_play_times = 1, volume = 0.7, path = "effect"},
  grind = {id = "grind", audio_type = 300, audio_play_times = 1, volume = 0.9, path = "effect"},

  -- The wheel of lands, and a hero put down on the board
  ui_spring_change = {id = "ui_spring_change", audio_type = 900, audio_play_times = 1, volume = 0.5, path = "ui"},
  ui_spring_getout = {id = "ui_spring_getout", audio_type = 900, audio_play_times = 1, volume = 0.7, path = "ui"},
  ui_spring_getin = {id = "ui_spring_getin", audio_type = 900, audio_play_times = 1, volume = 0.7, path = "ui"},
  ui_card_recover = {id = "ui_card_recover", audio_type = 900, audio_play_times = 1, volume = 0.8, path = "ui"},
}
