#pragma once

#include "script/config/sheet_row.h"

/// Scenes and idle sites.
namespace Game::Config {

/// A place where the game is played. Positions are x, y, z; rotations are degrees about the vertical axis.
class ConfScene : public PBIEntitySheet {
 public:
  Column<std::string, "scene_name"> scene_name{this};
  Column<std::string, "resource_name"> resource_name{this};  // of the asset
  Column<int, "width"> width{this};
  Column<int, "height"> height{this};
  Column<std::string, "obs_file"> obs_file{this};
  Column<float, "quad_size"> quad_size{this};
  Column<int, "type"> type{this};
  Column<std::string, "camera_state"> camera_state{this};
  Column<std::string, "music"> music{this};    // a ConfSoundInfo id, or "id,id,..."
  Column<std::string, "music1"> music1{this};  // one that plays beside it
  Column<int, "scene_type"> scene_type{this};  // ESceneType
  Column<int, "is_random"> is_random{this};
  Column<int, "data_count"> data_count{this};  // above 0: fights are recorded
  Column<int, "camera_type"> camera_type{this};
  Column<int, "camera_extend_id"> camera_extend_id{this};
  Column<std::vector<float>, "hero_position"> hero_position{this};        // of the attackers
  Column<float, "hero_rotation"> hero_rotation{this};                     // of the attackers
  Column<std::vector<float>, "monster_position"> monster_position{this};  // of the defenders
  Column<float, "monster_rotation"> monster_rotation{this};               // of the defenders
  Column<std::string, "skybox_name"> skybox_name{this};
  Column<int, "ui_type"> ui_type{this};  // a ConfUIMap id
  Column<int, "auto_hangup_fight"> auto_hangup_fight{this};
  Column<int, "show_loading_panel"> show_loading_panel{this};  // 0: none
  Column<int, "is_fighting"> is_fighting{this};                // 1: a scene of fights
  Column<int, "loading_type"> loading_type{this};              // 1: is downloaded, with prepare_panel, before it opens
  Column<std::vector<std::string>, "prepare_panel"> prepare_panel{this};  // names of panels
  Column<int, "cannotcanceldownload"> cannotcanceldownload{this};  // not 0: the player cannot leave that download
  Column<std::vector<std::string>, "preload_assets"> preload_assets{this};  // asset paths
  // 1 plays the effect at an interval, 2 at random ones, others do not
  Column<int, "sceneeffect_type"> sceneeffect_type{this};
  Column<std::string, "sceneeffect_param"> sceneeffect_param{this};  // "seconds" for type 1, "least,most" for type 2
};

/// A site of the idle campaign.
class ConfSite : public PBIEntitySheet {
 public:
  Column<int, "site_order"> site_order{this};
  Column<std::vector<int>, "idle_monster_group"> idle_monster_group{this};  // ids of ConfMonsterGroup
  Column<int, "idle_monster_level"> idle_monster_level{this};               // level of all of them
  Column<int, "challenge_monster_group"> challenge_monster_group{this};
  Column<int, "challenge_sceneid"> challenge_sceneid{this};
  Column<int, "monster_kill_num"> monster_kill_num{this};
  Column<int, "next_id"> next_id{this};
};

/// The sites from id * 1000 on.
class ConfSiteMap : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<std::vector<int>, "site_start_id"> site_start_id{this};
  Column<int, "site_end_id"> site_end_id{this};
  Column<int, "scene"> scene{this};  // a ConfScene id
};

}  // namespace Game::Config
