#pragma once

#include "script/config/buff_sheets.h"
#include "script/config/sheet_row.h"

/// Skills, their actions and passive skills.
namespace Game::Config {

/// One action group of a skill.
class ConfSkillActionGroup : public LuaRow {
 public:
  Column<int, "contidion_type"> contidion_type{this};
  Column<int, "contidion_param"> contidion_param{this};
  Column<std::vector<float>, "single_time"> single_time{this};
  Column<std::vector<int>, "single_action"> single_action{this};  // ids of the group's actions, in order
  Column<int, "animation_id"> animation_id{this};                 // id of the group's skill animation
  Column<int, "sec_animation_id"> sec_animation_id{this};  // id of a second skill animation played by the same group
};

/// One active skill.
class ConfSkill : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<std::string, "icon"> icon{this};
  Column<int, "isnormal"> isnormal{this};  // skill kind
  Column<int, "level"> level{this};        // level of the skill
  Column<std::string, "des"> des{this};
  Column<int, "is_by_speed"> is_by_speed{this};
  Column<float, "cd"> cd{this};                // cooldown time of the skill
  Column<float, "common_cd"> common_cd{this};  // common cooldown time started by the skill
  Column<int, "target"> target{this};          // target type of the skill
  Column<float, "distance"> distance{this};    // cast distance
  Column<int, "rules"> rules{this};            // attack rule type of the skill
  Column<std::string, "action"> action{this};
  Column<float, "keep_time"> keep_time{this};    // duration of the cast
  Column<float, "move_pro"> move_pro{this};      // movement percentage during the cast
  Column<int, "energy_cost"> energy_cost{this};  // rage cost, used when isnormal is 2
  Column<float, "start_time"> start_time{this};  // attack-roll duration of the cast
  Column<int, "order"> order{this};              // order value of the skill
  Column<int, "pro_cd"> pro_cd{this};            // cooldown type
  Column<int, "rules_first"> rules_first{this};
  Column<int, "need_stage"> need_stage{this};  // stage the character must have reached for the skill to be unlocked
  Column<int, "freez"> freez{this};            // 1 turns on the freeze frame of the cast
  Column<float, "frzeffect_time"> frzeffect_time{this};  // length of the freeze frame when freez is 1
  Column<int, "end_type"> end_type{this};                // 1: the cast ends as soon as its current target is dead
  Column<std::vector<Row<ConfSkillActionGroup>>, "action_groups"> action_groups{this};
  Column<int, "skill_enable_condition"> skill_enable_condition{this};  // 2 marks a skill bound to a rage buff
  Column<std::string, "skill_enable_condition_param"> skill_enable_condition_param{this};
  Column<std::string, "skill_enable_condition_param2"> skill_enable_condition_param2{this};
};

/// One buff trigger of an action.
class ConfSkillBuffTrigger : public LuaRow {
 public:
  Column<int, "buff_target"> buff_target{this};  // who receives the buffs
  Column<float, "buff_pro"> buff_pro{this};      // chance that the buffs are applied
  Column<int, "special"> special{this};
  Column<std::string, "buffid"> buffid{this};  // buff ids separated by semicolons
};

/// One action of a skill.
class ConfAction : public PBIEntitySheet {
 public:
  Column<int, "range"> range{this};                      // shape type of the action's area
  Column<float, "range_element1"> range_element1{this};  // first area parameter, multiplied by the caster's range scale
  Column<float, "range_element2"> range_element2{
      this};                                           // second area parameter, multiplied by the caster's range scale
  Column<int, "number"> number{this};                  // most targets the action hits
  Column<int, "target"> target{this};                  // target type of the action
  Column<int, "rules"> rules{this};                    // attack rule type of the action
  Column<float, "bullet_speed"> bullet_speed{this};    // speed of the action's bullet
  Column<int, "dispel_self"> dispel_self{this};        // kind of buff removed from the caster
  Column<int, "dispel_num1"> dispel_num1{this};        // number of such buffs removed from the caster
  Column<int, "dispel_target2"> dispel_target2{this};  // kind of buff removed from the target
  Column<int, "dispel_num2"> dispel_num2{this};        // number of such buffs removed from the target
  Column<float, "less_active1"> less_active1{this};    // change of the caster's active-skill cooldown
  Column<float, "less_auxiliary1"> less_auxiliary1{this};  // change of the caster's assist-skill cooldown
  Column<float, "less_active2"> less_active2{this};        // change of the target's active-skill cooldown
  Column<float, "less_auxiliary2"> less_auxiliary2{this};  // change of the target's assist-skill cooldown
  Column<int, "damage_type"> damage_type{this};            // damage type of the action
  Column<float, "damage_act1"> damage_act1{this};          // damage rate
  Column<float, "damage_act2"> damage_act2{this};          // holy damage rate
  Column<int, "damage_att"> damage_att{this};              // property whose value adds damage
  Column<float, "damage_act3"> damage_act3{this};          // rate applied to that property
  Column<int, "health"> health{this};  // condition on the target's remaining hit points compared with health_num
  Column<float, "health_num"> health_num{this};  // threshold of that condition
  Column<float, "add_damage"> add_damage{this};  // damage correction applied when the condition holds
  Column<float, "move_pro"> move_pro{this};
  Column<int, "istan"> istan{this};              // above 0: the bullet bounces
  Column<float, "tan_radius"> tan_radius{this};  // bounce radius
  Column<int, "tan_max"> tan_max{this};          // most bounces
  Column<int, "isreact"> isreact{this};          // above 0: the bouncing bullet keeps no list of the targets it hit
  Column<float, "tan_add"> tan_add{this};        // damage added per bounce
  Column<float, "max_distance"> max_distance{this};
  Column<float, "energy_get"> energy_get{this};            // rage the attacker gains
  Column<float, "energy_get_pre"> energy_get_pre{this};    // rage the attacker gains, as a percentage
  Column<float, "energy_send"> energy_send{this};          // rage the damaged target gains
  Column<float, "energy_send_pre"> energy_send_pre{this};  // rage the damaged target gains, as a percentage
  Column<int, "start_point"> start_point{this};            // where the action's area is placed
  Column<int, "move_type"> move_type{this};                // movement kind of the caster during the action
  Column<float, "move_distance"> move_distance{this};      // distance of that movement
  Column<float, "move_time"> move_time{this};              // duration of that movement
  Column<int, "is_cut"> is_cut{this};            // above 0: the movement stops when the caster reaches its target
  Column<int, "bullet_type"> bullet_type{this};  // attack type of the action
  Column<int, "isface_to_target"> isface_to_target{this};
  Column<std::vector<Row<ConfAttr>>, "attlist"> attlist{this};  // properties the action adds for its own hits
  Column<std::vector<Row<ConfSkillBuffTrigger>>, "bufflist"> bufflist{this};
  Column<int, "is_stop_tick_show"> is_stop_tick_show{this};
  Column<float, "stop_tick_show_time"> stop_tick_show_time{this};  // length of that freeze frame
  Column<int, "stop_tick_show_animationid"> stop_tick_show_animationid{this};
  Column<int, "end_point"> end_point{this};
};

/// One action of a passive skill.
class ConfPassiveSkillAction : public LuaRow {
 public:
  Column<float, "action"> action{this};                      // id of the action, stored as a number with a fraction
  Column<float, "sel_target_layer"> sel_target_layer{this};  // target type of the action, stored the same way
  Column<float, "frist_target_type"> frist_target_type{this};
};

/// One passive skill.
class ConfPassive : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<std::string, "icon"> icon{this};
  Column<int, "level"> level{this};  // level of the passive skill
  Column<int, "need_stage"> need_stage{this};
  Column<std::string, "dec"> dec{this};
  Column<std::string, "dec_para"> dec_para{this};
  Column<int, "passiveskill_type"> passiveskill_type{this};
  Column<float, "cd"> cd{this};  // cooldown time of the passive skill
  Column<int, "sel_target_layer"> sel_target_layer{this};
  Column<int, "sel_target_type"> sel_target_type{this};  // target type the skill reacts to
  Column<int, "max_num"> max_num{this};
  Column<int, "listen_target"> listen_target{this};
  Column<int, "listen_type"> listen_type{this};  // kind of event the skill listens for
  Column<float, "listen_param"> listen_param{this};
  Column<float, "effectiveness"> effectiveness{this};
  Column<std::string, "effect"> effect{this};
  Column<std::string, "sound"> sound{this};
  Column<int, "isfield"> isfield{this};
  Column<int, "field_skill"> field_skill{this};
  Column<int, "field_get"> field_get{this};
  Column<std::string, "skill_prompt"> skill_prompt{this};                // text shown when the skill acts
  Column<std::string, "halo_effect_perform"> halo_effect_perform{this};  // name of the halo effect shown for the skill
  Column<std::vector<Row<ConfAttr>>, "attlist"> attlist{this};           // property scalings of the skill
  Column<std::vector<Row<ConfPassiveSkillAction>>, "action_list"> action_list{this};
};

class ConfSkillMove : public LuaRow {
 public:
  Column<int, "move_type"> move_type{this};
  Column<float, "move_distance"> move_distance{this};
  Column<float, "move_time"> move_time{this};
  Column<int, "is_cut"> is_cut{this};
};

}  // namespace Game::Config
