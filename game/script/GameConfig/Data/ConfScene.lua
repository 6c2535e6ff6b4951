-- Scene types: 0 login, 1 battle tests, 2 idle battles, 3 fights, 5 the fight for a mile, 7 journeys, 12 guild wars,
-- 17 "Follow me!", 18 the collecting game, 23 the fair and its other games. Rotations are degrees from +x towards +z.
ConfScene = {
  keys = {1, 2, 3, 4, 5, 11, 12, 13, 30, 31, 32, 33, 34, 35, 36, 37, 38, 39, 40, 41, 9999},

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
    camera_state = "Journey", music = "road_by_day", ui_type = 3, show_loading_panel = 1},
  [12] = {id = 12, scene_name = "Low tide", resource_name = "collecting_1", scene_type = 18, camera_state = "Journey",
    music = "road_by_day", ui_type = 4, show_loading_panel = 1},
  [13] = {id = 13, scene_name = "The quilt", resource_name = "guild_war", scene_type = 12, music = "arena",
    ui_type = 5, show_loading_panel = 1},

  -- The fair, and its games. Each has an eye of its own.
  [30] = {id = 30, scene_name = "The fair", resource_name = "fair", scene_type = 23, music = "fair", ui_type = 30,
    show_loading_panel = 1},
  [31] = {id = 31, scene_name = "Toll pinball", resource_name = "pinball", scene_type = 23, music = "fair", ui_type = 31,
    show_loading_panel = 1},
  [32] = {id = 32, scene_name = "One long wick", resource_name = "one_line", scene_type = 23, music = "fair", ui_type = 32,
    show_loading_panel = 1},
  [33] = {id = 33, scene_name = "Chestnut drop", resource_name = "pachinko", scene_type = 23, music = "fair", ui_type = 33,
    show_loading_panel = 1},
  [34] = {id = 34, scene_name = "Pie thieves", resource_name = "rope", scene_type = 23, music = "fair", ui_type = 34,
    show_loading_panel = 1},
  [35] = {id = 35, scene_name = "Kite weather", resource_name = "flight", scene_type = 23, music = "fair", ui_type = 35,
    show_loading_panel = 1},
  [36] = {id = 36, scene_name = "Follow me!", resource_name = "crowd_run", scene_type = 17, camera_state = "CrowdRun",
    music = "fair", ui_type = 36, show_loading_panel = 1, hero_position = {2, 0, 25.46},
    preload_assets = {"organ/door_more", "organ/door_times", "organ/door_less", "organ/door_hero", "organ/trap_bales",
      "organ/trap_thistles"}},
  [37] = {id = 37, scene_name = "Two make one", resource_name = "fruit", scene_type = 23, music = "fair", ui_type = 37,
    show_loading_panel = 1},
  [38] = {id = 38, scene_name = "Out after dark", resource_name = "survival", scene_type = 23, music = "fair", ui_type = 38,
    show_loading_panel = 1},
  [39] = {id = 39, scene_name = "Loose screws", resource_name = "repair", scene_type = 23, music = "fair", ui_type = 39,
    show_loading_panel = 1},
  [40] = {id = 40, scene_name = "Pie express", resource_name = "bridge", scene_type = 23, music = "fair", ui_type = 40,
    show_loading_panel = 1},
  [41] = {id = 41, scene_name = "Downhill door", resource_name = "car", scene_type = 23, music = "fair", ui_type = 41,
    show_loading_panel = 1},
  [9999] = {id = 9999, scene_name = "Login", resource_name = "login", scene_type = 0, music = "login"},
}

-- The places of the road (GameLogic/Common/Bosses.lua). Their bosses are fought as in the arena, but one hears something else
-- beside the music, and the roads there are like the long one. All look different.
local function Add(id, like, name, resource, sound)
  local row = {}
  for column, value in pairs(ConfScene[like]) do row[column] = value end
  row.id, row.scene_name, row.resource_name, row.music1 = id, name, resource, sound
  ConfScene[id] = row
  table.insert(ConfScene.keys, id)
end
for i, place in ipairs {
  {"Toll bridge", "toll_bridge", "river_road", "river"}, {"The mill", "mill", "harvest_road", "sails"},
  {"Growling cave", "growling_cave", "autumn_road", "cave"}, {"Market town", "market_town", "town_road", "square"},
  {"Quiet stones", "quiet_stones", "stone_road", "dusk"}, {"Bay of crabs", "crab_bay", "shore_road", "waves"},
  {"The last lamp", "last_lamp", "star_road", "crickets"},
} do
  local name, field, road, sound = table.unpack(place)
  Add(50 + i, 5, name, field, sound)
  Add(60 + i, 4, name, road)
end
