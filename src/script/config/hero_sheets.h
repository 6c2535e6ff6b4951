#pragma once

#include "script/config/sheet_row.h"

/// Heroes and the animations of their states.
namespace Game::Config {

class ConfCostItem : public LuaRow {
 public:
  Column<int, "need_item"> need_item{this};
  Column<int, "need_num"> need_num{this};
};

class ConfCostHero : public LuaRow {
 public:
  Column<int, "hero_type"> hero_type{this};
  Column<int, "hero_star"> hero_star{this};
  Column<int, "hero_num"> hero_num{this};
};

/// A hero, or a monster built like one. Its hit points are hp_init + level * hp_add_lv, and so on.
class ConfHero : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<std::string, "short_name"> short_name{this};
  Column<int, "star"> star{this};          // a ConfStar id
  Column<int, "model_id"> model_id{this};  // a ConfModel id
  Column<std::string, "icon"> icon{this};
  Column<int, "camera_show"> camera_show{this};
  Column<int, "quality"> quality{this};
  Column<int, "job"> job{this};                        // EOccupationType
  Column<int, "race"> race{this};                      // ERaceType, 0 to 4
  Column<int, "character_type"> character_type{this};  // ECreatureType
  Column<int, "fsminfo_id"> fsminfo_id{this};          // a ConfFSMInfo id; below 1: none
  Column<int, "next_star"> next_star{this};
  Column<int, "need_level"> need_level{this};
  Column<int, "stage"> stage{this};
  Column<float, "delete_time"> delete_time{this};  // seconds that it stays when dead
  Column<float, "height"> height{this};            // of the model
  Column<float, "radius"> radius{this};            // of the body
  Column<float, "effect_scale"> effect_scale{this};
  Column<int, "attribute_up"> attribute_up{this};
  Column<int, "synthesise_type"> synthesise_type{this};
  Column<std::string, "desc"> desc{this};
  Column<int, "max_stage"> max_stage{this};
  Column<float, "hp_add_lv"> hp_add_lv{this};
  Column<float, "atk_add_lv"> atk_add_lv{this};
  Column<float, "def_add_lv"> def_add_lv{this};
  Column<int, "start_skill"> start_skill{this};  // a ConfSkill id, as are the next two; 0: none
  Column<int, "skill_normal"> skill_normal{this};
  Column<int, "skill_active"> skill_active{this};
  Column<int, "skill_passive1"> skill_passive1{this};  // a ConfPassive id, as are the next three
  Column<int, "skill_passive2"> skill_passive2{this};
  Column<int, "skill_passive3"> skill_passive3{this};
  Column<int, "skill_assist"> skill_assist{this};
  Column<std::vector<int>, "skill_other"> skill_other{this};
  Column<std::string, "stand"> stand{this};
  Column<float, "hp_init"> hp_init{this};
  Column<float, "atk_init"> atk_init{this};
  Column<float, "def_init"> def_init{this};
  Column<float, "battleresult_radius"> battleresult_radius{this};         // for the camera after a victory
  Column<std::string, "blink_anim"> blink_anim{this};                     // animation of the blink move
  Column<std::vector<float>, "blink_delay_time"> blink_delay_time{this};  // before it, after it
  Column<std::vector<std::string>, "blink_effect"> blink_effect{this};
  Column<int, "blink_type"> blink_type{this};  // 1: the model is hidden meanwhile
  Column<std::vector<Row<ConfCostItem>>, "item_list"> item_list{this};
  Column<std::vector<Row<ConfCostHero>>, "hero_list"> hero_list{this};
  Column<int, "root_id"> root_id{this};                          // shared by the heroes of one family
  Column<std::string, "death_effect"> death_effect{this};        // of its clones
  Column<std::string, "death_animation"> death_animation{this};  // of its clones
};

class ConfFSMStateInfo : public LuaRow {
 public:
  // a CharacterState::ID; entries with 0 or less, or without animation, do not count
  Column<int, "state_type"> state_type{this};
  Column<std::string, "animation"> animation{this};
  Column<int, "is_loop"> is_loop{this};
  Column<int, "time"> time{this};
  Column<int, "move_duration"> move_duration{this};
  Column<int, "move_ease_type"> move_ease_type{this};
};

/// Which animation a character plays in which state.
class ConfFSMInfo : public PBIEntitySheet {
 public:
  Column<std::vector<Row<ConfFSMStateInfo>>, "state_list"> state_list{this};
};

/// Held by no sheet.
class ConfHeroAttr : public LuaRow {
 public:
  Column<int, "att"> att{this};
  Column<float, "num"> num{this};
};

}  // namespace Game::Config
