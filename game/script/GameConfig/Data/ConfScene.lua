-- Scene types: 0 login, 2 idle battles, 3 fights.
ConfScene = {
  keys = {1, 2, 9999},

  [1] = {id = 1, scene_name = "Old Road", resource_name = "old_road", scene_type = 2, camera_state = "Idle",
    music = "road_by_day", ui_type = 1, hero_position = {-4, 0, 0}, hero_rotation = 90, monster_position = {4, 0, 0},
    monster_rotation = 270},
  [2] = {id = 2, scene_name = "Arena", resource_name = "arena", scene_type = 3, camera_state = "Fight",
    music = "arena", ui_type = 2, show_loading_panel = 1, is_fighting = 1, hero_position = {-5, 0, 0},
    hero_rotation = 90, monster_position = {5, 0, 0}, monster_rotation = 270,
    preload_assets = {"fx/arena_dust", "fx/arena_crowd"}},
  [9999] = {id = 9999, scene_name = "Login", resource_name = "login", scene_type = 0, music = "login"},
}
