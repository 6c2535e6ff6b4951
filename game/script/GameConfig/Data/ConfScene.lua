-- Scene types: 0 login, 1 battle tests, 2 idle battles, 3 fights, 5 the fight for a mile, 7 journeys, 12 guild wars,
-- 18 the collecting game. Rotations are degrees from +x towards +z.
ConfScene = {
  keys = {1, 2, 3, 4, 5, 11, 12, 13, 30, 31, 9999},

  [1] = {id = 1, scene_name = "Old Road", resource_name = "old_road", scene_type = 2, camera_state = "Idle",
    music = "road_by_day", ui_type = 1, hero_position = {-4, 0, 0}, monster_position = {4, 0, 0},
    monster_rotation = 180},
  [2] = {id = 2, scene_name = "Arena", resource_name = "arena", scene_type = 3, camera_state = "Fight",
    music = "arena", ui_type = 2, show_loading_panel = 1, is_fighting = 1, hero_position = {-5, 0, 0},
    monster_position = {5, 0, 0}, monster_rotation = 180,
    preload_assets = {"Effect/dust_lod1", "Effect/hit_lod1"}},
  [3] = {id = 3, scene_name = "Practice Yard", resource_name = "arena", scene_type = 1, camera_state = "Fight",
    music = "arena", ui_type = 2, is_fighting = 1, data_count = 1, hero_position = {-4, 0, 0},
    monster_position = {4, 0, 0}, monster_rotation = 180},
  [4] = {id = 4, scene_name = "Long Road", resource_name = "long_road", scene_type = 2, camera_state = "Idle",
    loading_type = 1, cannotcanceldownload = 1,
    music = "road_by_day", ui_type = 1, hero_position = {4, 0, 0}, monster_position = {14, 0, 0},
    monster_rotation = 180},
  [5] = {id = 5, scene_name = "Arena", resource_name = "arena", scene_type = 5, camera_state = "Fight",
    music = "arena", ui_type = 2, show_loading_panel = 1, is_fighting = 1, hero_position = {-3.5, 0, 0},
    monster_position = {3, 0, 0}, monster_rotation = 180,
    preload_assets = {"Effect/dust_lod1", "Effect/hit_lod1"}},

  -- Maps to explore, and the war of the guilds.
  [11] = {id = 11, scene_name = "Hills behind the inn", resource_name = "journey_1", scene_type = 7,
    camera_state = "Journey", music = "road_by_day", ui_type = 3},
  [12] = {id = 12, scene_name = "Low tide", resource_name = "collecting_1", scene_type = 18, camera_state = "Journey",
    music = "road_by_day", ui_type = 4},
  [13] = {id = 13, scene_name = "The quilt", resource_name = "guild_war", scene_type = 12, music = "arena",
    ui_type = 5},

  -- The fair, and its games. Each has an eye of its own.
  [30] = {id = 30, scene_name = "The fair", resource_name = "fair", scene_type = 23, music = "fair", ui_type = 30,
    show_loading_panel = 1},
  [31] = {id = 31, scene_name = "Toll pinball", resource_name = "pinball", scene_type = 23, music = "fair", ui_type = 31,
    show_loading_panel = 1},
  [9999] = {id = 9999, scene_name = "Login", resource_name = "login", scene_type = 0, music = "login"},
}
