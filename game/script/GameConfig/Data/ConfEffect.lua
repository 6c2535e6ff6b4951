-- Effects by name: where they are and how long they last, in seconds; 0 is until they are ended. attach_on_target: 1 on
-- whoever shows it, 3 on its target. attatch_mode: 0 where that one stands, 3 goes with its bone (stick_bone), 1 hangs
-- on the bone, and is larger on large figures.
ConfEffect = {
  keys = {"hit", "heal", "fire_ball", "level_up", "dust", "trail", "guard", "glow", "thorns", "bite", "lamplight", "arrow",
    "straw", "moss", "soup", "coins", "stones", "landing", "shield", "bond", "bleeding", "steam", "burning", "dizzy", "mossy",
    "toll", "frost", "bubble", "wool", "parcel", "post", "letter", "bee", "swarm", "welcome", "stung", "roof", "wing_dust", "lights_out", "asleep", "honk", "goslings", "Player/fx_nm_chuxianjuese1", "fx_nm_chuxianjuese1", "fx_nm_shengji", "fx_nm_red_line_lod",
    "fx_bz_blue_line_lod", "fx_bz_red_line_lod"},

  hit = {id = "hit", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Hit", remove_time = 0.6},
  heal = {id = "heal", attach_on_target = 1, attatch_mode = 3, stick_bone = "Base_Root", remove_time = 1.5},
  fire_ball = {id = "fire_ball", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Bullet", remove_time = 0},
  level_up = {id = "level_up", attach_on_target = 1, attatch_mode = 3, stick_bone = "Base_Root", remove_time = 1.6},
  dust = {id = "dust", attach_on_target = 1, remove_time = 0.8},
  trail = {id = "trail", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_R_Weapon", remove_time = 0},

  guard = {id = "guard", attach_on_target = 1, remove_time = 1.2},
  glow = {id = "glow", attach_on_target = 1, attatch_mode = 3, stick_bone = "Base_Root", remove_time = 1},
  soup = {id = "soup", attach_on_target = 1, remove_time = 0.4},
  thorns = {id = "thorns", attach_on_target = 3, attatch_mode = 0, remove_time = 1.4},
  bite = {id = "bite", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Hit", remove_time = 0.5},
  lamplight = {id = "lamplight", attach_on_target = 3, attatch_mode = 0, remove_time = 1.1},
  arrow = {id = "arrow", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Bullet", remove_time = 0},
  wing_dust = {id = "wing_dust", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Hit", remove_time = 0.9},
  lights_out = {id = "lights_out", attach_on_target = 3, attatch_mode = 0, remove_time = 1.5},
  honk = {id = "honk", attach_on_target = 1, remove_time = 1.2},
  straw = {id = "straw", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Bullet", remove_time = 0},
  moss = {id = "moss", attach_on_target = 1, remove_time = 1},
  coins = {id = "coins", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Hit", remove_time = 0.8},
  parcel = {id = "parcel", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Bullet", remove_time = 0},
  post = {id = "post", attach_on_target = 1, remove_time = 1.4},
  letter = {id = "letter", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Head_Up", remove_time = 1.1},
  bee = {id = "bee", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Bullet", remove_time = 0},
  swarm = {id = "swarm", attach_on_target = 3, attatch_mode = 0, remove_time = 1.4},
  welcome = {id = "welcome", attach_on_target = 1, remove_time = 1.2},
  stones = {id = "stones", attach_on_target = 3, attatch_mode = 0, remove_time = 1.6},
  landing = {id = "landing", attach_on_target = 1, remove_time = 2.4},
  fx_nm_shengji = {id = "fx_nm_shengji", attach_on_target = 1, attatch_mode = 3, stick_bone = "Base_Root", remove_time = 1.6},
  -- Somebody appears on the road.
  fx_nm_chuxianjuese1 = {id = "fx_nm_chuxianjuese1", attach_on_target = 1, attatch_mode = 3, stick_bone = "Base_Root",
    remove_time = 1.2},
  ["Player/fx_nm_chuxianjuese1"] = {id = "Player/fx_nm_chuxianjuese1", attach_on_target = 1, remove_time = 1.2},
  -- From a fighter to its new target.
  fx_nm_red_line_lod = {id = "fx_nm_red_line_lod", attach_on_target = 2, attatch_mode = 3, stick_bone = "Bind_Hit", remove_time = 1},

  -- On the formation board: from each to whom they attack.
  fx_bz_blue_line_lod = {id = "fx_bz_blue_line_lod", attach_on_target = 2, remove_time = 2.5},
  fx_bz_red_line_lod = {id = "fx_bz_red_line_lod", attach_on_target = 2, remove_time = 2.5},

  -- Buffs: until they end.
  shield = {id = "shield", attach_on_target = 1, attatch_mode = 3, stick_bone = "Base_Root"},
  bond = {id = "bond", attach_on_target = 1, attatch_mode = 3, stick_bone = "Base_Root"},
  bleeding = {id = "bleeding", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Hit"},
  steam = {id = "steam", attach_on_target = 1, attatch_mode = 3, stick_bone = "Base_Root"},
  burning = {id = "burning", attach_on_target = 1, attatch_mode = 1, stick_bone = "Base_Root"},
  dizzy = {id = "dizzy", attach_on_target = 1, attatch_mode = 1, stick_bone = "Bind_Head_Up"},
  mossy = {id = "mossy", attach_on_target = 1, attatch_mode = 3, stick_bone = "Base_Root"},
  toll = {id = "toll", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Head_Up"},
  frost = {id = "frost", attach_on_target = 1, attatch_mode = 3, stick_bone = "Base_Root"},
  bubble = {id = "bubble", attach_on_target = 1, attatch_mode = 1, stick_bone = "Base_Root"},
  stung = {id = "stung", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Hit"},
  roof = {id = "roof", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Head_Up"},
  asleep = {id = "asleep", attach_on_target = 1, attatch_mode = 3, stick_bone = "Bind_Head_Up"},
  goslings = {id = "goslings", attach_on_target = 1, attatch_mode = 3, stick_bone = "Base_Root"},
  wool = {id = "wool", attach_on_target = 1, attatch_mode = 3, stick_bone = "Base_Root", remove_time = 1},
}

-- Marks on maps to explore: they stay until somebody ends them.
for _, id in ipairs {
  "fx_gezi_001_lod", "fx_gezi_002_lod", "fx_gezi_003_lod", "fx_gezi_004_lod", "fx_gezi_005_lod", "fx_gezi_target_lod",
  "fx_gezi_ripple_lod",
} do
  table.insert(ConfEffect.keys, id)
  ConfEffect[id] = {id = id, attach_on_target = 1, attatch_mode = 4, remove_time = 0}
end
