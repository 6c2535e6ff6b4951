#pragma once

#include "script/config/sheet_row.h"

/// Scenes and idle sites.
namespace Game::Config {

/// One scene.
class ConfScene : public PBIEntitySheet {
 public:
  Column<std::string, "scene_name"> scene_name{this};
  Column<std::string, "resource_name"> resource_name{this};  // name of the scene asset
  Column<int, "width"> width{this};
  Column<int, "height"> height{this};
  Column<std::string, "obs_file"> obs_file{this};
  Column<float, "quad_size"> quad_size{this};
  Column<int, "type"> type{this};
  Column<std::string, "camera_state"> camera_state{this};  // name of the camera state loaded for the scene
  Column<std::string, "music"> music{this};                // first music track of the scene
  Column<std::string, "music1"> music1{this};              // second music track of the scene
  Column<int, "scene_type"> scene_type{this};              // kind of scene
  Column<int, "is_random"> is_random{this};
  Column<int, "data_count"> data_count{this};  // above 0: the local battle records data for the scene
  Column<int, "camera_type"> camera_type{this};
  Column<int, "camera_extend_id"> camera_extend_id{this};
  Column<std::vector<float>, "hero_position"> hero_position{this};  // position of the attacking formation: x, y, z
  Column<float, "hero_rotation"> hero_rotation{this};
  Column<std::vector<float>, "monster_position"> monster_position{
      this};                                                 // position of the defending formation: x, y, z
  Column<float, "monster_rotation"> monster_rotation{this};  // facing of the defending formation, in degrees
  Column<std::string, "skybox_name"> skybox_name{this};
  Column<int, "ui_type"> ui_type{this};  // id of the ConfUIMap row of the scene
  Column<int, "auto_hangup_fight"> auto_hangup_fight{this};
  Column<int, "show_loading_panel"> show_loading_panel{this};  // 0: no loading panel is shown when the scene is entered
  Column<int, "is_fighting"> is_fighting{this};                // 1: the scene is a fight scene
  Column<int, "loading_type"> loading_type{this};
  Column<std::vector<std::string>, "prepare_panel"> prepare_panel{this};
  Column<int, "cannotcanceldownload"> cannotcanceldownload{this};
  Column<std::vector<std::string>, "preload_assets"> preload_assets{this};
  Column<int, "sceneeffect_type"> sceneeffect_type{this};
  Column<std::string, "sceneeffect_param"> sceneeffect_param{this};
};

/// One site of the idle campaign.
class ConfSite : public PBIEntitySheet {
 public:
  Column<int, "site_order"> site_order{this};
  Column<std::vector<int>, "idle_monster_group"> idle_monster_group{this};
  Column<int, "idle_monster_level"> idle_monster_level{this};  // level of the monsters of the site's idle fights
  Column<int, "challenge_monster_group"> challenge_monster_group{this};
  Column<int, "challenge_sceneid"> challenge_sceneid{this};
  Column<int, "monster_kill_num"> monster_kill_num{this};
  Column<int, "next_id"> next_id{this};
};

/// One map of sites.
class ConfSiteMap : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<std::vector<int>, "site_start_id"> site_start_id{this};
  Column<int, "site_end_id"> site_end_id{this};
  Column<int, "scene"> scene{this};  // id of the ConfScene row of the map
};

}  // namespace Game::Config
