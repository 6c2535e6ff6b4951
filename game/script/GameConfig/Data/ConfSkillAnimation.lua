-- How skills look and sound, by the id of the skill: the caster's animation, effects (ConfEffect) that begin after their
-- delay, a sound (ConfSoundInfo) unless the blow or the arrow makes it, shakes (ConfShock) of the camera and of the
-- device. With seq_type 1 any one entry of action_list plays as well, with 2 all do. range and what follows say how the
-- ground would be marked before the skill strikes; no fight here shows that.
ConfSkillAnimation = {
  keys = {100101, 100102, 100201, 100202, 100301, 100302, 100401, 100402, 100501, 100502, 100601, 100602, 100701,
    100702, 100801, 100802, 100901, 100902, 101001, 101002, 101101, 101102, 200101, 200201, 200301, 200401, 200501, 200601,
    200602, 200701, 200702, 200801, 200802, 200901, 200902, 201001, 201002, 201101, 201102, 201201, 201202, 201301, 201302},

  [100101] = {id = 100101, skill_action = "attack", shake_id = {1}, camera_shake = {0.3}},
  [100102] = {id = 100102, skill_action = "skill", effect = {"guard"}, delay = {0.35}, shake_id = {1},
    camera_shake = {0.4}, vibrate_delay = 0.4, vibrate_duration = 0.2, vibrate_intensity = 0.5},

  [100201] = {id = 100201, skill_action = "attack"},
  [100202] = {id = 100202, skill_action = "skill", effect = {"thorns"}, delay = {0.3}, audio = "thorns",
    vibrate_delay = 0.4, vibrate_duration = 0.6, vibrate_intensity = 0.3},

  [100301] = {id = 100301, skill_action = "attack", effect = {"soup"}, delay = {0.3}, audio = "swing"},
  [100302] = {id = 100302, skill_action = "skill", effect = {"glow"}, delay = {0.2}},

  [100401] = {id = 100401, skill_action = "attack"},
  -- Three bites
  [100402] = {id = 100402, audio = "growl", seq_type = 2, action_list = {
    {action_seq = "attack"},
    {action_seq = "again", delay_seq = 0.2},
    {action_seq = "skill", delay_seq = 0.4, effect_seq = {"dust"}, effect_delay_seq = {0.4}},
  }},

  [100501] = {id = 100501, skill_action = "attack"},
  [100502] = {id = 100502, skill_action = "skill", effect = {"lamplight"}, delay = {0.75}, audio = "lamp", shake_id = {1},
    camera_shake = {0.8}},

  [100601] = {id = 100601, skill_action = "attack", audio = "swing"},
  [100602] = {id = 100602, skill_action = "skill", effect = {"post"}, delay = {0.4}, audio = "post"},

  [100701] = {id = 100701, skill_action = "attack", audio = "bees"},
  [100702] = {id = 100702, skill_action = "skill", effect = {"swarm"}, delay = {0.45}, audio = "bees",
    vibrate_delay = 0.5, vibrate_duration = 0.5, vibrate_intensity = 0.2},

  [100801] = {id = 100801, skill_action = "attack", effect = {"dust"}, delay = {0.4}, shake_id = {1}, camera_shake = {0.5}},
  [100802] = {id = 100802, skill_action = "skill", effect = {"welcome"}, delay = {0.4}, audio = "come_in"},

  [100901] = {id = 100901, skill_action = "attack", audio = "flutter"},
  [100902] = {id = 100902, skill_action = "skill", effect = {"lights_out"}, delay = {0.7}, audio = "good_night"},
  [101001] = {id = 101001, skill_action = "attack"},
  [101002] = {id = 101002, skill_action = "skill", effect = {"honk"}, delay = {0.55}, audio = "honk", shake_id = {2},
    camera_shake = {0.6}, vibrate_delay = 0.6, vibrate_duration = 0.4, vibrate_intensity = 0.6},
  [101101] = {id = 101101, skill_action = "attack", audio = "swing"},
  [101102] = {id = 101102, skill_action = "skill", effect = {"glow"}, delay = {0.3}, audio = "good_night"},

  [200101] = {id = 200101, skill_action = "attack", effect = {"moss"}, delay = {0.4}},
  [200201] = {id = 200201, skill_action = "attack", audio = "croak"},
  -- It butts, or it kicks
  [200301] = {id = 200301, audio = "growl", effect = {"dust"}, delay = {0.1}, seq_type = 1,
    action_list = {{action_seq = "attack"}, {action_seq = "cast"}}},
  [200401] = {id = 200401, skill_action = "attack", audio = "swing"},
  [200501] = {id = 200501, skill_action = "attack"},
  [200601] = {id = 200601, skill_action = "attack", effect = {"dust"}, delay = {0.7}, audio = "grind", shake_id = {1},
    camera_shake = {0.7}},
  [200602] = {id = 200602, skill_action = "skill", effect = {"stones", "landing"}, delay = {0.6, 1}, audio = "grind",
    shake_id = {2}, camera_shake = {1}, vibrate_delay = 1, vibrate_duration = 0.5, vibrate_intensity = 0.8, range = 1,
    range_element1 = 2, range_time = 1, duration = 0.8, range_effect_1 = "area_circle", range_effect_2 = "area_circle"},
  [200701] = {id = 200701, skill_action = "attack", audio = "croak"},
  [200702] = {id = 200702, skill_action = "attack", effect = {"dust"}, delay = {0.3}, audio = "croak", shake_id = {1},
    camera_shake = {0.3}},
  [200801] = {id = 200801, skill_action = "attack", audio = "swing"},
  [200802] = {id = 200802, skill_action = "skill", effect = {"dust"}, delay = {0.4}, audio = "crow", shake_id = {1},
    camera_shake = {0.5}},
  [200901] = {id = 200901, skill_action = "attack", effect = {"dust"}, delay = {0.4}, audio = "growl", shake_id = {1},
    camera_shake = {0.5}},
  [200902] = {id = 200902, skill_action = "attack", effect = {"dust", "landing"}, delay = {0.1, 0.5}, audio = "snore",
    shake_id = {2}, camera_shake = {0.5}},
  [201001] = {id = 201001, skill_action = "attack", audio = "swing"},
  [201002] = {id = 201002, skill_action = "skill", effect = {"guard"}, delay = {0.5}, audio = "salute"},
  [201101] = {id = 201101, skill_action = "attack", audio = "lid"},
  [201102] = {id = 201102, skill_action = "skill", effect = {"steam"}, delay = {0.5}, audio = "heal"},
  [201201] = {id = 201201, skill_action = "attack", audio = "swing"},
  [201202] = {id = 201202, skill_action = "skill", effect = {"glow"}, delay = {0.3}, audio = "yawn"},
  [201301] = {id = 201301, skill_action = "attack", effect = {"dust"}, delay = {0.7}, audio = "grind", shake_id = {1},
    camera_shake = {0.7}},
  [201302] = {id = 201302, skill_action = "skill", effect = {"stones", "landing"}, delay = {0.6, 1}, audio = "grind",
    shake_id = {2}, camera_shake = {1}, vibrate_delay = 1, vibrate_duration = 0.5, vibrate_intensity = 0.8},
}
