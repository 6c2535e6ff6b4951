-- Models: the text game/assets/figure/NAME.lua gives model_path figure/NAME, and its outfits lie beside it.
ConfModel = {
  keys = {101, 102, 103, 104, 105, 109, 110, 106, 107, 108, 111, 112, 116, 117, 118, 113, 114, 115, 119, 120, 121, 122, 123, 124, 125, 126, 127,
    201, 202, 203, 204, 205, 206, 207, 208, 209, 210, 211, 212, 401, 402, 403, 404, 405, 406, 990003},

  [101] = {id = 101, model_path = "figure/brannor", model_name = "brannor", ui_scale = 1, stand = "stand", show = "cast", new_audio = 1},
  [102] = {id = 102, model_path = "figure/sirelle", model_name = "sirelle", ui_scale = 1.1, stand = "stand", show = "cast", new_audio = 2},
  [103] = {id = 103, model_path = "figure/ulm", model_name = "ulm", ui_scale = 1.1, stand = "stand", show = "cast", new_audio = 3},
  [104] = {id = 104, model_path = "figure/wolf", model_name = "wolf", ui_scale = 0.8, stand = "stand", show = "cast", new_audio = 4},
  [105] = {id = 105, model_path = "figure/tallow", model_name = "tallow", ui_scale = 1, stand = "stand", show = "cast", new_audio = 5},
  [106] = {id = 106, model_path = "figure/dally", model_name = "dally", ui_scale = 1, stand = "stand", show = "cast", new_audio = 6},
  [107] = {id = 107, model_path = "figure/linden", model_name = "linden", ui_scale = 1, stand = "stand", show = "cast", new_audio = 7},
  [108] = {id = 108, model_path = "figure/gable", model_name = "gable", ui_scale = 0.85, stand = "stand", show = "cast", new_audio = 8},
  [109] = {id = 109, model_path = "figure/velvet", model_name = "velvet", ui_scale = 1, stand = "stand", show = "cast", new_audio = 9},
  [110] = {id = 110, model_path = "figure/duchess", model_name = "duchess", ui_scale = 1, stand = "stand", show = "cast", new_audio = 10},

  [112] = {id = 112, model_path = "figure/sirelle", model_name = "sirelle_fern", ui_scale = 1.1, stand = "stand",
    show = "cast", new_audio = 2},
  [116] = {id = 116, model_path = "figure/dally", model_name = "dally_rain", ui_scale = 1, stand = "stand", show = "cast", new_audio = 6},
  [117] = {id = 117, model_path = "figure/linden", model_name = "linden_heather", ui_scale = 1, stand = "stand",
    show = "cast", new_audio = 7},
  [118] = {id = 118, model_path = "figure/gable", model_name = "gable_thatch", ui_scale = 0.85, stand = "stand",
    show = "cast", new_audio = 8},
  [111] = {id = 111, model_path = "figure/brannor", model_name = "brannor_plaid", ui_scale = 1, stand = "stand",
    show = "cast", new_audio = 1},
  [113] = {id = 113, model_path = "figure/ulm", model_name = "ulm_plum", ui_scale = 1.1, stand = "stand",
    show = "cast", new_audio = 3},
  [114] = {id = 114, model_path = "figure/wolf", model_name = "wolf_frost", ui_scale = 0.8, stand = "stand",
    show = "cast", new_audio = 4},
  [115] = {id = 115, model_path = "figure/tallow", model_name = "tallow_snow", ui_scale = 1, stand = "stand",
    show = "cast", new_audio = 5},
  [119] = {id = 119, model_path = "figure/velvet", model_name = "velvet_dusk", ui_scale = 1, stand = "stand",
    show = "cast", new_audio = 9},
  [120] = {id = 120, model_path = "figure/duchess", model_name = "duchess_swan", ui_scale = 1, stand = "stand",
    show = "cast", new_audio = 10},

  -- What bosses left.
  [121] = {id = 121, model_path = "figure/brannor", model_name = "brannor_toll", ui_scale = 1, stand = "stand",
    show = "cast", new_audio = 1},
  [122] = {id = 122, model_path = "figure/sirelle", model_name = "sirelle_harvest", ui_scale = 1.1, stand = "stand",
    show = "cast", new_audio = 2},
  [123] = {id = 123, model_path = "figure/wolf", model_name = "wolf_grandfather", ui_scale = 0.8, stand = "stand",
    show = "cast", new_audio = 4},
  [124] = {id = 124, model_path = "figure/tallow", model_name = "tallow_parade", ui_scale = 1, stand = "stand",
    show = "cast", new_audio = 5},
  [125] = {id = 125, model_path = "figure/ulm", model_name = "ulm_stone", ui_scale = 1.1, stand = "stand",
    show = "cast", new_audio = 3},
  [126] = {id = 126, model_path = "figure/dally", model_name = "dally_teapot", ui_scale = 1, stand = "stand",
    show = "cast", new_audio = 6},
  [127] = {id = 127, model_path = "figure/linden", model_name = "linden_night", ui_scale = 1, stand = "stand",
    show = "cast", new_audio = 7},

  [201] = {id = 201, model_path = "figure/mossling", model_name = "mossling", ui_scale = 1, stand = "stand"},
  [202] = {id = 202, model_path = "figure/toll_toad", model_name = "toll_toad", ui_scale = 1, stand = "stand"},
  [203] = {id = 203, model_path = "figure/thorn_boar", model_name = "thorn_boar", ui_scale = 1, stand = "stand"},
  [204] = {id = 204, model_path = "figure/strawjack", model_name = "strawjack", ui_scale = 1, stand = "stand"},
  [205] = {id = 205, model_path = "figure/rusty_squire", model_name = "rusty_squire", ui_scale = 1, stand = "stand"},
  [206] = {id = 206, model_path = "figure/old_milestone", model_name = "old_milestone", ui_scale = 0.7, stand = "stand"},
  [207] = {id = 207, model_path = "figure/toll_toad", model_name = "toll_master", ui_scale = 1, stand = "stand"},
  [208] = {id = 208, model_path = "figure/strawjack", model_name = "harvest_king", ui_scale = 1, stand = "stand"},
  [209] = {id = 209, model_path = "figure/thorn_boar", model_name = "grandfather_boar", ui_scale = 1, stand = "stand"},
  [210] = {id = 210, model_path = "figure/rusty_squire", model_name = "captain_rust", ui_scale = 1, stand = "stand"},
  [211] = {id = 211, model_path = "figure/old_pinch", model_name = "old_pinch", ui_scale = 0.8, stand = "stand"},
  [212] = {id = 212, model_path = "figure/snuffer", model_name = "snuffer", ui_scale = 0.7, stand = "stand"},

  -- Doors and traps of the parade road.
  [401] = {id = 401, model_path = "organ/door_more", model_name = "door_more"},
  [402] = {id = 402, model_path = "organ/door_times", model_name = "door_times"},
  [403] = {id = 403, model_path = "organ/door_less", model_name = "door_less"},
  [404] = {id = 404, model_path = "organ/door_hero", model_name = "door_hero"},
  [405] = {id = 405, model_path = "organ/trap_bales", model_name = "trap_bales"},
  [406] = {id = 406, model_path = "organ/trap_thistles", model_name = "trap_thistles"},
  [990003] = {id = 990003, model_path = "figure/sheep", model_name = "sheep", ui_scale = 1, stand = "stand"},
}

-- What stands on maps to explore. Some look different once the player has done with them.
for id, names in pairs {
  [301] = {"treasure"}, [302] = {"barrier"}, [303] = {"crank"}, [304] = {"crank", "crank_done"}, [305] = {"shrine"},
  [306] = {"shrine", "shrine_done"}, [307] = {"camp"}, [308] = {"camp", "camp_done"}, [309] = {"spring"},
  [310] = {"spring", "spring_done"}, [311] = {"gateway"}, [312] = {"pedlar"}, [313] = {"inspector"},
  [321] = {"lighthouse"}, [322] = {"lighthouse", "lighthouse_done"}, [323] = {"mill"}, [324] = {"saltworks"},
  -- Who marches in the war of the guilds.
  [331] = {"recruit"}, [332] = {"recruit", "recruit_2"}, [333] = {"recruit", "recruit_3"}, [334] = {"recruit", "recruit_4"},
} do
  table.insert(ConfModel.keys, id)
  ConfModel[id] = {
    id = id, model_path = "figure/" .. names[1], model_name = names[2] or names[1], ui_scale = 1, stand = "stand",
  }
end
