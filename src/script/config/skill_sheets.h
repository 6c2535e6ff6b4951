#pragma once

#include "script/config/buff_sheets.h"
#include "script/config/sheet_row.h"

/// Skills, their actions and passive skills.
namespace Game::Config {

class ConfSkillActionGroup : public LuaRow {
 public:
  Column<int, "contidion_type"> contidion_type{this};
  Column<int, "contidion_param"> contidion_param{this};
  Column<std::vector<float>, "single_time"> single_time{this};    // delay of each single_action, in seconds
  Column<std::vector<int>, "single_action"> single_action{this};  // ids of ConfAction
  Column<int, "animation_id"> animation_id{this};                 // a ConfSkillAnimation id
  Column<int, "sec_animation_id"> sec_animation_id{this};         // another that plays with it; 0 or less: none
};

/// An active skill. Times are in seconds.
class ConfSkill : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<std::string, "icon"> icon{this};
  Column<int, "isnormal"> isnormal{this};  // 2: costs rage
  Column<int, "level"> level{this};
  Column<std::string, "des"> des{this};
  Column<int, "is_by_speed"> is_by_speed{this};
  Column<float, "cd"> cd{this};
  Column<float, "common_cd"> common_cd{this};  // of the cooldown that all its skills share
  Column<int, "target"> target{this};          // ESkillTargetType
  Column<float, "distance"> distance{this};    // times the caster's scale
  Column<int, "rules"> rules{this};            // ESkillRuleType
  Column<std::string, "action"> action{this};
  Column<float, "keep_time"> keep_time{this};    // duration of the cast
  Column<float, "move_pro"> move_pro{this};      // percentage of its speed that the caster keeps
  Column<int, "energy_cost"> energy_cost{this};  // rage; -1: all of it
  Column<float, "start_time"> start_time{this};  // wind-up
  Column<int, "order"> order{this};
  Column<int, "pro_cd"> pro_cd{this};  // ESkillCdType
  Column<int, "rules_first"> rules_first{this};
  Column<int, "need_stage"> need_stage{this};            // stage of the hero that unlocks it
  Column<int, "freez"> freez{this};                      // 1: the picture freezes ...
  Column<float, "frzeffect_time"> frzeffect_time{this};  // ... for so long
  Column<int, "end_type"> end_type{this};                // 1: the cast ends when its target dies
  // all are shown; the last one decides what happens
  Column<std::vector<Row<ConfSkillActionGroup>>, "action_groups"> action_groups{this};
  Column<int, "skill_enable_condition"> skill_enable_condition{this};  // 2: bound to a rage buff
  // "buff,rage": the rage buff's id and the most it holds
  Column<std::string, "skill_enable_condition_param"> skill_enable_condition_param{this};
  // "buff,rage": the same for the buff that limits rage
  Column<std::string, "skill_enable_condition_param2"> skill_enable_condition_param2{this};
};

/// Buffs that an action adds.
class ConfSkillBuffTrigger : public LuaRow {
 public:
  Column<int, "buff_target"> buff_target{this};  // who gets them
  Column<float, "buff_pro"> buff_pro{this};      // chance
  Column<int, "special"> special{this};
  Column<std::string, "buffid"> buffid{this};  // "id;id;..."
};

/// What happens in a skill: a hit, a bullet, a movement. The ConfTriggerAnimation of the same id shows it.
class ConfAction : public PBIEntitySheet {
 public:
  Column<int, "range"> range{this};                      // ESkillRangeType: 0 a fan, 1 a rectangle
  Column<float, "range_element1"> range_element1{this};  // radius or length of the range, or how far a bullet flies
  // degrees or width of the range, or the time between two hits of a colliding bullet
  Column<float, "range_element2"> range_element2{this};
  Column<int, "number"> number{this};  // most targets, or most hits of a colliding bullet
  Column<int, "target"> target{this};  // ESkillTargetType
  Column<int, "rules"> rules{this};    // ESkillRuleType
  Column<float, "bullet_speed"> bullet_speed{this};
  Column<int, "dispel_self"> dispel_self{this};            // kind of buffs that the caster loses, ...
  Column<int, "dispel_num1"> dispel_num1{this};            // ... and how many
  Column<int, "dispel_target2"> dispel_target2{this};      // kind of buffs that the target loses, ...
  Column<int, "dispel_num2"> dispel_num2{this};            // ... and how many
  Column<float, "less_active1"> less_active1{this};        // seconds off the cooldown of the caster's active skill
  Column<float, "less_auxiliary1"> less_auxiliary1{this};  // ... and assist skill
  Column<float, "less_active2"> less_active2{this};        // seconds off the cooldown of the target's active skill
  Column<float, "less_auxiliary2"> less_auxiliary2{this};  // ... and assist skill
  Column<int, "damage_type"> damage_type{this};            // ESkillDamageType
  Column<float, "damage_act1"> damage_act1{this};          // damage rate
  Column<float, "damage_act2"> damage_act2{this};          // holy damage rate
  Column<int, "damage_att"> damage_att{this};              // id of an attribute that adds damage, ...
  Column<float, "damage_act3"> damage_act3{this};          // ... at this rate
  // EHealthCompareType: how the target's share of hit points compares with health_num for add_damage
  Column<int, "health"> health{this};
  Column<float, "health_num"> health_num{this};
  Column<float, "add_damage"> add_damage{this};  // correction of the damage
  Column<float, "move_pro"> move_pro{this};
  Column<int, "istan"> istan{this};              // above 0: the bullet bounces
  Column<float, "tan_radius"> tan_radius{this};  // how far it bounces
  Column<int, "tan_max"> tan_max{this};          // most bounces, at least 1
  Column<int, "isreact"> isreact{this};          // above 0: it does not remember whom it hit
  Column<float, "tan_add"> tan_add{this};        // damage added by each bounce
  Column<float, "max_distance"> max_distance{this};
  Column<float, "energy_get"> energy_get{this};            // rage for the attacker
  Column<float, "energy_get_pre"> energy_get_pre{this};    // the same as a percentage
  Column<float, "energy_send"> energy_send{this};          // rage for the target
  Column<float, "energy_send_pre"> energy_send_pre{this};  // the same as a percentage
  Column<int, "start_point"> start_point{this};            // of the range: 0 at the target, 1 at the caster
  Column<int, "move_type"> move_type{this};                // how the caster moves; 0: not at all
  Column<float, "move_distance"> move_distance{this};
  Column<float, "move_time"> move_time{this};
  Column<int, "is_cut"> is_cut{this};                           // above 0: the caster stops at its target
  Column<int, "bullet_type"> bullet_type{this};                 // ESkillAttackType
  Column<int, "isface_to_target"> isface_to_target{this};       // above 0: the attacker turns to the target
  Column<std::vector<Row<ConfAttr>>, "attlist"> attlist{this};  // attributes that count for this action's hits only
  Column<std::vector<Row<ConfSkillBuffTrigger>>, "bufflist"> bufflist{this};
  Column<int, "is_stop_tick_show"> is_stop_tick_show{this};                    // not 0: the fight freezes ...
  Column<float, "stop_tick_show_time"> stop_tick_show_time{this};              // ... for so long
  Column<int, "stop_tick_show_animationid"> stop_tick_show_animationid{this};  // a ConfActionStopTickAnimation id
  Column<int, "end_point"> end_point{this};
};

/// The whole parts of the numbers count.
class ConfPassiveSkillAction : public LuaRow {
 public:
  Column<float, "action"> action{this};                      // a ConfAction id
  Column<float, "sel_target_layer"> sel_target_layer{this};  // ESkillTargetType
  Column<float, "frist_target_type"> frist_target_type{this};
};

/// A passive skill.
class ConfPassive : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<std::string, "icon"> icon{this};
  Column<int, "level"> level{this};
  Column<int, "need_stage"> need_stage{this};  // stage of the hero that unlocks it
  Column<std::string, "dec"> dec{this};
  Column<std::string, "dec_para"> dec_para{this};
  Column<int, "passiveskill_type"> passiveskill_type{this};  // 0: attlist scales the hero's attributes
  Column<float, "cd"> cd{this};
  Column<int, "sel_target_layer"> sel_target_layer{this};
  Column<int, "sel_target_type"> sel_target_type{this};  // EPassiveSkillListenTargetType
  Column<int, "max_num"> max_num{this};
  Column<int, "listen_target"> listen_target{this};
  Column<int, "listen_type"> listen_type{this};  // EPassiveSkillListenType
  Column<float, "listen_param"> listen_param{this};
  Column<float, "effectiveness"> effectiveness{this};
  Column<std::string, "effect"> effect{this};
  Column<std::string, "sound"> sound{this};
  Column<int, "isfield"> isfield{this};
  Column<int, "field_skill"> field_skill{this};
  Column<int, "field_get"> field_get{this};
  Column<std::string, "skill_prompt"> skill_prompt{this};                // text when it acts; may be empty
  Column<std::string, "halo_effect_perform"> halo_effect_perform{this};  // name of an effect
  Column<std::vector<Row<ConfAttr>>, "attlist"> attlist{this};
  Column<std::vector<Row<ConfPassiveSkillAction>>, "action_list"> action_list{this};
};

/// Held by no sheet.
class ConfSkillMove : public LuaRow {
 public:
  Column<int, "move_type"> move_type{this};
  Column<float, "move_distance"> move_distance{this};
  Column<float, "move_time"> move_time{this};
  Column<int, "is_cut"> is_cut{this};
};

}  // namespace Game::Config
