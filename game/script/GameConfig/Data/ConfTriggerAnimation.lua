-- How the actions of skills (ConfAction) look and sound where they strike, by their ids: on the attacker (attack_...), on
-- whom they hit (hit_...), and what flies between them. floating lifts whoever is hit so high, in metres.
ConfTriggerAnimation = {
  keys = {1, 2, 8, 3, 4, 5, 6, 7, 9, 10, 11, 601, 602, 701, 702, 703, 801, 802, 901, 902, 1001, 1002, 1003, 1101, 1102, 1103,
    21, 22, 23, 24, 25, 26, 27, 28, 31, 32, 33, 34, 35, 36, 37, 38, 39, 40, 41, 42, 43, 44},

  [1] = {id = 1, hit_effect = {"hit"}, hit_sound = "bash"},
  [2] = {id = 2, hit_effect = {"heal"}, hit_sound = "plant_door"},
  [8] = {id = 8, hit_effect = {"glow"}},

  [3] = {id = 3, bullet_model = "arrow", hit_effect = {"hit"}},
  [4] = {id = 4, hit_effect = {"hit"}},

  [5] = {id = 5, hit_effect = {"hit"}},
  [6] = {id = 6, hit_effect = {"heal"}},

  [7] = {id = 7, hit_effect = {"bite"}, hit_sound = "bite"},
  [9] = {id = 9, hit_effect = {"bite", "hit"}, hit_sound = "bite"},

  [10] = {id = 10, bullet_model = "fire_ball", hit_effect = {"hit"}},
  [11] = {id = 11, hit_effect = {"hit"}, floating = 0.6, floating_uptime = 0.2, floating_downtime = 0.3},

  [601] = {id = 601, bullet_model = "parcel", hit_effect = {"hit"}, hit_sound = "sit"},
  [602] = {id = 602, hit_effect = {"letter"}},

  [701] = {id = 701, bullet_model = "bee", hit_effect = {"hit"}},
  [702] = {id = 702, hit_effect = {"hit"}},
  [703] = {id = 703, hit_effect = {"heal"}},

  [801] = {id = 801, hit_effect = {"hit"}, hit_sound = "bash"},
  [802] = {id = 802, hit_effect = {"heal"}},

  [901] = {id = 901, hit_effect = {"wing_dust"}},
  [902] = {id = 902, hit_effect = {"hit"}},
  [1001] = {id = 1001, hit_effect = {"hit"}, hit_sound = "sit"},
  [1002] = {id = 1002, hit_effect = {"hit"}, floating = 0.9, floating_uptime = 0.2, floating_downtime = 0.3},
  [1003] = {id = 1003},
  [1101] = {id = 1101, hit_effect = {"hit"}, hit_sound = "bash"},
  [1102] = {id = 1102, hit_effect = {"glow"}},
  [1103] = {id = 1103, hit_effect = {"heal"}},

  [21] = {id = 21, hit_effect = {"moss"}, hit_sound = "sit"},
  [22] = {id = 22, hit_effect = {"coins"}, hit_sound = "coins"},
  [23] = {id = 23, hit_effect = {"hit"}, floating = 0.5, floating_uptime = 0.15, floating_downtime = 0.25},
  [24] = {id = 24, bullet_model = "straw", hit_effect = {"hit"}},
  [25] = {id = 25, hit_effect = {"hit"}, hit_sound = "bash"},
  [26] = {id = 26, hit_effect = {"hit"}, floating = 0.8, floating_uptime = 0.2, floating_downtime = 0.3},
  [27] = {id = 27, hit_effect = {"hit"}, floating = 1.2, floating_uptime = 0.25, floating_downtime = 0.35},
  [28] = {id = 28},
  [31] = {id = 31, hit_effect = {"coins"}, hit_sound = "coins"},
  [32] = {id = 32, hit_effect = {"coins", "hit"}, hit_sound = "coins", floating = 0.8, floating_uptime = 0.2, floating_downtime = 0.3},
  [33] = {id = 33, bullet_model = "straw", hit_effect = {"hit"}},
  [34] = {id = 34, hit_effect = {"hit"}, floating = 0.5, floating_uptime = 0.15, floating_downtime = 0.25},
  [35] = {id = 35, hit_effect = {"hit"}, floating = 0.6, floating_uptime = 0.2, floating_downtime = 0.3},
  [36] = {id = 36, hit_effect = {"hit"}, floating = 1.2, floating_uptime = 0.25, floating_downtime = 0.35},
  [37] = {id = 37, hit_effect = {"hit"}, hit_sound = "bash"},
  [38] = {id = 38, hit_effect = {"glow"}},
  [39] = {id = 39, hit_effect = {"bite"}, hit_sound = "bite"},
  [40] = {id = 40, hit_effect = {"heal"}},
  [41] = {id = 41, hit_effect = {"hit"}, hit_sound = "bash"},
  [42] = {id = 42, hit_effect = {"glow"}},
  [43] = {id = 43, hit_effect = {"hit"}, floating = 0.8, floating_uptime = 0.2, floating_downtime = 0.3},
  [44] = {id = 44, hit_effect = {"hit"}, floating = 1.2, floating_uptime = 0.25, floating_downtime = 0.35},
}
