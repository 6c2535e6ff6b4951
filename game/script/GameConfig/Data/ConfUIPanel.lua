ConfUIPanel = {
  keys = {"login_panel", "menu_panel", "greeting_panel", "hero_panel", "settings_panel", "result_panel", "message_panel", "main_mask",
    "tip_panel", "tip_download_panel", "heroes_panel", "formation_panel", "tip_prompt_panel", "loading_panel",
    "loading_animation_panel", "battle_panel", "click_ui_effect_panel", "time_countdown_panel", "offline_panel", "skipsite_panel",
    "head_name_panel", "phb_hpbar_panel", "hero_bubble_Panel", "boss_head_panel", "cinema_panel",
    "fair_panel", "fair_result_panel", "pinball_panel", "one_line_panel", "pachinko_panel", "rope_panel",
    "flight_panel", "crowd_panel", "fruit_panel", "survival_panel", "repair_panel", "bridge_panel", "car_panel", "chat_panel", "chat_faces_panel", "chat_hero_panel"},

  login_panel = {id = "login_panel", groupid = 1, cannotcanceldownload = 1},
  menu_panel = {id = "menu_panel", groupid = 4, stack = 1, cannotcanceldownload = 1},
  hero_panel = {id = "hero_panel", groupid = 2, stack = 1, mask_type = 1, autoremove = true, deletetime = 30},
  heroes_panel = {id = "heroes_panel", groupid = 2, stack = 1, mask_type = 1, autoremove = true, deletetime = 30},
  formation_panel = {id = "formation_panel", groupid = 2, stack = 1, mask_type = 1, autoremove = true, deletetime = 30},
  greeting_panel = {id = "greeting_panel", groupid = 2, stack = 1, mask_type = 1, autoremove = true, deletetime = 30},
  settings_panel = {id = "settings_panel", groupid = 2, stack = 1, mask_type = 1, autoremove = true, deletetime = 30},
  result_panel = {id = "result_panel", groupid = 5, stack = 1, autoremove = true, deletetime = 30},
  battle_panel = {id = "battle_panel", groupid = 5, stack = 1, autoremove = true, deletetime = 30},
  phb_hpbar_panel = {id = "phb_hpbar_panel", groupid = 1, paneldepth = 10},
  head_name_panel = {id = "head_name_panel", groupid = 1, paneldepth = 20},
  hero_bubble_Panel = {id = "hero_bubble_Panel", groupid = 1, paneldepth = 15},
  time_countdown_panel = {id = "time_countdown_panel", groupid = 1, paneldepth = 30},
  skipsite_panel = {id = "skipsite_panel", groupid = 3, paneldepth = 920},
  offline_panel = {id = "offline_panel", groupid = 3, paneldepth = 930},
  click_ui_effect_panel = {id = "click_ui_effect_panel", groupid = 3, paneldepth = 990},
  boss_head_panel = {id = "boss_head_panel", groupid = 1, paneldepth = 25, autoremove = true, deletetime = 30},
  cinema_panel = {id = "cinema_panel", groupid = 3, paneldepth = 900, autoremove = true, deletetime = 30},
  message_panel = {id = "message_panel", groupid = 3},
  main_mask = {id = "main_mask", groupid = 1},
  tip_download_panel = {id = "tip_download_panel", groupid = 3, paneldepth = 940, autoremove = true, deletetime = 30},
  tip_panel = {id = "tip_panel", groupid = 3, paneldepth = 950},
  tip_prompt_panel = {id = "tip_prompt_panel", groupid = 3, paneldepth = 960},
  loading_panel = {id = "loading_panel", groupid = 3, paneldepth = 970},
  loading_animation_panel = {id = "loading_animation_panel", groupid = 3, paneldepth = 980},
  chat_panel = {id = "chat_panel", groupid = 2, stack = 1, mask_type = 1, autoremove = true, deletetime = 30},
  chat_faces_panel = {id = "chat_faces_panel", groupid = 3, paneldepth = 905, autoremove = true, deletetime = 30},
  chat_hero_panel = {id = "chat_hero_panel", groupid = 3, paneldepth = 910, autoremove = true, deletetime = 30},
  fair_panel = {id = "fair_panel", groupid = 4, stack = 1, autoremove = true, deletetime = 30},
  fair_result_panel = {id = "fair_result_panel", groupid = 2, autoremove = true, deletetime = 30},
  pinball_panel = {id = "pinball_panel", groupid = 4, stack = 1, autoremove = true, deletetime = 30},
  pachinko_panel = {id = "pachinko_panel", groupid = 4, stack = 1, autoremove = true, deletetime = 30},
  rope_panel = {id = "rope_panel", groupid = 4, stack = 1, autoremove = true, deletetime = 30},
  flight_panel = {id = "flight_panel", groupid = 4, stack = 1, autoremove = true, deletetime = 30},
  crowd_panel = {id = "crowd_panel", groupid = 4, stack = 1, autoremove = true, deletetime = 30},
  fruit_panel = {id = "fruit_panel", groupid = 4, stack = 1, autoremove = true, deletetime = 30},
  survival_panel = {id = "survival_panel", groupid = 4, stack = 1, autoremove = true, deletetime = 30},
  repair_panel = {id = "repair_panel", groupid = 4, stack = 1, autoremove = true, deletetime = 30},
  bridge_panel = {id = "bridge_panel", groupid = 4, stack = 1, autoremove = true, deletetime = 30},
  car_panel = {id = "car_panel", groupid = 4, stack = 1, autoremove = true, deletetime = 30},
  one_line_panel = {id = "one_line_panel", groupid = 4, stack = 1, autoremove = true, deletetime = 30},
}

-- The client closes these where a larger game would have them open.
for _, id in ipairs {"tip_suspendbattle_panel", "main_challenge_panel", "data_count_panel", "battle_hpshow_panel",
    "assist_tip_panel", "prompt_assist_panel", "commonboss_inbattle_hp_panel"} do
  table.insert(ConfUIPanel.keys, id)
  ConfUIPanel[id] = {id = id, groupid = 1}
end

-- Maps to explore, and the war of the guilds.
for id, group in pairs {
  explore_panel = 2, journey_panel = 4, journey_place_panel = 2, journey_shop_panel = 2, journey_wish_panel = 2,
  collecting_panel = 4, guild_war_panel = 4,
} do
  table.insert(ConfUIPanel.keys, id)
  ConfUIPanel[id] = {id = id, groupid = group, stack = 1, autoremove = true, deletetime = 30}
end
ConfUIPanel.explore_panel.mask_type = 1

-- Those that have a stage of their own behind them.
for _, id in ipairs {"hero_show_panel", "hero_summon_panel", "hero_summon_race_panel", "hero_formation_panel", "peak_arena_panel",
    "anniversary_main_panel", "world_map_panel", "treasure_bay_panel", "guild_raid_panel", "guild_hall_panel",
    "cellar_panel", "endless_raid_panel"} do
  table.insert(ConfUIPanel.keys, id)
  ConfUIPanel[id] = {id = id, groupid = 6, stack = 1, autoremove = true, deletetime = 30}
end
for _, id in ipairs {"guild_raid_rank_panel", "tip_raid_battle_normal", "tip_raid_difficulty_choose"} do  -- and what lies over these
  table.insert(ConfUIPanel.keys, id)
  ConfUIPanel[id] = {id = id, groupid = 2, stack = 1, mask_type = 1, autoremove = true, deletetime = 30}
end
