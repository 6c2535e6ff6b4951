#pragma once

#include "script/config/sheet_row.h"

/// Heroes and the animations of their states.
namespace Game::Config {

/// One entry of item_list.
class ConfCostItem : public LuaRow {
 public:
  Column<int, "need_item"> need_item{this};
  Column<int, "need_num"> need_num{this};
};

/// One entry of hero_list.
class ConfCostHero : public LuaRow {
 public:
  Column<int, "hero_type"> hero_type{this};
  Column<int, "hero_star"> hero_star{this};
  Column<int, "hero_num"> hero_num{this};
};

/// One hero template.
class ConfHero : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};              // name given to the character by the local battle service
  Column<std::string, "short_name"> short_name{this};  // short name given to the character entity
  Column<int, "star"> star{this};                      // star grade
  Column<int, "model_id"> model_id{this};              // default model
  Column<std::string, "icon"> icon{this};
  Column<int, "camera_show"> camera_show{this};
  Column<int, "quality"> quality{this};
  Column<int, "job"> job{this};  // occupation
  Column<int, "race"> race{this};
  Column<int, "character_type"> character_type{this};  // entity type given to the creature created from the row
  Column<int, "fsminfo_id"> fsminfo_id{this};          // state-animation table
  Column<int, "next_star"> next_star{this};
  Column<int, "need_level"> need_level{this};
  Column<int, "stage"> stage{this};
  Column<float, "delete_time"> delete_time{this};  // delay before a dead character is removed
  Column<float, "height"> height{this};            // model height
  Column<float, "radius"> radius{this};            // body radius
  Column<float, "effect_scale"> effect_scale{this};
  Column<int, "attribute_up"> attribute_up{this};
  Column<int, "synthesise_type"> synthesise_type{this};
  Column<std::string, "desc"> desc{this};
  Column<int, "max_stage"> max_stage{this};
  Column<float, "hp_add_lv"> hp_add_lv{this};          // HP added per level
  Column<float, "atk_add_lv"> atk_add_lv{this};        // attack added per level
  Column<float, "def_add_lv"> def_add_lv{this};        // defence added per level
  Column<int, "start_skill"> start_skill{this};        // opening skill id
  Column<int, "skill_normal"> skill_normal{this};      // normal skill id
  Column<int, "skill_active"> skill_active{this};      // active skill id
  Column<int, "skill_passive1"> skill_passive1{this};  // first passive skill id
  Column<int, "skill_passive2"> skill_passive2{this};  // second passive skill id
  Column<int, "skill_passive3"> skill_passive3{this};  // third passive skill id
  Column<int, "skill_assist"> skill_assist{this};      // assist skill id
  Column<std::vector<int>, "skill_other"> skill_other{this};
  Column<std::string, "stand"> stand{this};
  Column<float, "hp_init"> hp_init{this};                          // HP at level 0
  Column<float, "atk_init"> atk_init{this};                        // attack at level 0
  Column<float, "def_init"> def_init{this};                        // defence at level 0
  Column<float, "battleresult_radius"> battleresult_radius{this};  // radius handed to the victory camera for the hero
  Column<std::string, "blink_anim"> blink_anim{this};              // animation of the blink move
  Column<std::vector<float>, "blink_delay_time"> blink_delay_time{this};
  Column<std::vector<std::string>, "blink_effect"> blink_effect{this};  // effects played by the blink move
  Column<int, "blink_type"> blink_type{this};                           // blink kind: 0 NONE, 1 HIDE
  Column<std::vector<Row<ConfCostItem>>, "item_list"> item_list{this};
  Column<std::vector<Row<ConfCostHero>>, "hero_list"> hero_list{this};
  Column<int, "root_id"> root_id{this};                          // root id of the hero family
  Column<std::string, "death_effect"> death_effect{this};        // death effect of a clone of this hero
  Column<std::string, "death_animation"> death_animation{this};  // death animation of a clone of this hero
};

/// One state of the table.
class ConfFSMStateInfo : public LuaRow {
 public:
  Column<int, "state_type"> state_type{this};        // character state id
  Column<std::string, "animation"> animation{this};  // animation played in that state
  Column<int, "is_loop"> is_loop{this};
  Column<int, "time"> time{this};
  Column<int, "move_duration"> move_duration{this};
  Column<int, "move_ease_type"> move_ease_type{this};
};

/// One state-animation table.
class ConfFSMInfo : public PBIEntitySheet {
 public:
  Column<std::vector<Row<ConfFSMStateInfo>>, "state_list"> state_list{this};  // one entry per state animation
};

class ConfHeroAttr : public LuaRow {
 public:
  Column<int, "att"> att{this};
  Column<float, "num"> num{this};
};

}  // namespace Game::Config
