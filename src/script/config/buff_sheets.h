#pragma once

#include "script/config/sheet_row.h"

/// Buffs and halos.
namespace Game::Config {

/// An attribute and its value.
class ConfAttr : public LuaRow {
 public:
  Column<int, "att"> att{this};  // the attribute's id
  Column<float, "num"> num{this};
};

/// What a buff does.
class ConfBuff : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<int, "effect_type"> effect_type{this};  // EBuffType: 1 positive, 2 negative, 3 the scene's
  Column<int, "rank"> rank{this};                // buffs of one rank stack by their rules
  Column<int, "level"> level{this};              // within the rank
  // EBuffAddEffectType: 0 none, 1 add rank, 2 add time, 3 the higher level replaces, 4 replace
  Column<int, "rule"> rule{this};
  Column<float, "keep_time"> keep_time{this};      // seconds; 0 or less: until it is removed
  Column<float, "single_time"> single_time{this};  // seconds between triggers; 0 or less: it triggers once
  Column<int, "isfirst"> isfirst{this};            // above 0: a buff with a single_time also triggers when it starts
  Column<float, "react_pro"> react_pro{this};      // chance that a trigger takes effect, 0 to 1
  // an EBuffEffect that the carrier gets; 119 and 126 also scale, see iscontrol_num
  Column<int, "iscontrol"> iscontrol{this};
  Column<int, "isabnorma"> isabnorma{this};        // another EBuffEffect
  Column<std::vector<int>, "ban"> ban{this};       // further ones
  Column<int, "damage_type"> damage_type{this};    // ESkillDamageType
  Column<float, "damage_act1"> damage_act1{this};  // damage rate
  Column<float, "damage_act2"> damage_act2{this};  // holy damage rate
  Column<int, "damage_att"> damage_att{this};      // id of an attribute that adds damage, ...
  Column<float, "damage_act3"> damage_act3{this};  // ... at this rate
  Column<float, "radiu"> radiu{this};              // of the damage
  Column<int, "target"> target{this};              // kind of target
  Column<int, "number"> number{this};              // most targets
  // EBuffEndType: 0 time out, 1 shield used up, 2 death of carrier or target, 3 shield or death
  Column<int, "end_type"> end_type{this};
  Column<int, "islink"> islink{this};  // EBuffLinkType: 0 none, 1 carriers share damage, 2 they share healing
  Column<float, "param"> param{this};  // percentage that a link shares
  Column<std::vector<int>, "performid"> performid{this};             // ids of ConfBuffPerform
  Column<int, "direction"> direction{this};                          // of a link: 0 one way, 1 both ways
  Column<std::vector<int>, "send"> send{this};                       // ids of buffs that this one adds
  Column<std::string, "lasting_animation"> lasting_animation{this};  // played in the carrier's last-cast state
  Column<std::string, "audio"> audio{this};                          // sound when the buff is added
  Column<int, "icon_sort"> icon_sort{this};
  Column<std::vector<Row<ConfAttr>>, "attlist"> attlist{this};          // attributes that each trigger changes
  Column<std::vector<Row<ConfAttr>>, "borrow_list"> borrow_list{this};  // attributes that each trigger borrows
  Column<bool, "effect_repeat"> effect_repeat{this};                    // effects play again when the buff is refreshed
  // factor on the carrier's size (iscontrol 119) or on an effect's (126)
  Column<float, "iscontrol_num"> iscontrol_num{this};
  Column<std::string, "iscontrol_param"> iscontrol_param{this};  // name of that effect
  Column<int, "hide_hp"> hide_hp{this};                          // 1: the carrier's head-up bar is hidden
  Column<int, "audio_type"> audio_type{this};                    // 1: the sound ends with the buff
};

class ConfBuffNode : public PBIEntitySheet {
 public:
  Column<std::string, "node"> node{this};  // name of a child in the model
};

class ConfBuffMaterialNode : public PBIEntitySheet {
 public:
  Column<std::string, "replace_material"> replace_material{this};  // name of the node whose material changes
  Column<std::string, "material_path"> material_path{this};        // asset path of the new one
};

class ConfBuffStateAniNode : public PBIEntitySheet {
 public:
  Column<int, "replace_state_id"> replace_state_id{this};  // a CharacterState::ID
  Column<std::string, "replace_animation"> replace_animation{this};
};

/// How a buff is shown.
class ConfBuffPerform : public PBIEntitySheet {
 public:
  Column<std::string, "dec"> dec{this};
  Column<std::string, "icon"> icon{this};                              // in the row of buffs; may be empty
  Column<std::vector<std::string>, "effect"> effect{this};             // ids of ConfEffect, shown on the carrier
  Column<std::string, "bigicon"> bigicon{this};                        // over the carrier's head
  Column<int, "show_bigicon"> show_bigicon{this};                      // 1: bigicon is shown, 2: buff_word is
  Column<std::string, "buff_word"> buff_word{this};                    // floats up
  Column<std::string, "color_gradation_up"> color_gradation_up{this};  // of buff_word, as are the next two
  Column<std::string, "color_gradation_down"> color_gradation_down{this};
  Column<std::string, "color_shadow"> color_shadow{this};
  Column<int, "show_cooldown"> show_cooldown{this};  // above 0: the icon shows the time left
  Column<int, "dynamic_time"> dynamic_time{this};    // above 0: the effects have segments and are told the time left
  Column<std::vector<Row<ConfBuffNode>>, "node_close_list"> node_close_list{this};      // hidden while the buff lasts
  Column<std::vector<Row<ConfBuffNode>>, "node_open_list"> node_open_list{this};        // shown while the buff lasts
  Column<std::vector<Row<ConfBuffMaterialNode>>, "material_list"> material_list{this};  // replaced while the buff lasts
  // replaced while the buff lasts
  Column<std::vector<Row<ConfBuffStateAniNode>>, "replace_animation_list"> replace_animation_list{this};
  Column<int, "ui_effect_type"> ui_effect_type{this};  // ui_effect is on 1 the hit-point bar, 2 the rage bar
  Column<std::string, "ui_effect"> ui_effect{this};
  Column<int, "ui_effect_tier"> ui_effect_tier{this};
};

/// So many heroes of a race.
class ConfHaloItem : public LuaRow {
 public:
  Column<int, "race_id"> race_id{this};
  Column<int, "num"> num{this};
};

/// An attribute and how it is scaled.
class ConfHaloAttr : public LuaRow {
 public:
  Column<int, "attr_id"> attr_id{this};
  Column<int, "value"> value{this};
};

/// What a formation gains by its heroes' races.
class ConfHalo : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<std::string, "icon"> icon{this};
  Column<std::string, "desc"> desc{this};
  Column<std::vector<int>, "buff_id"> buff_id{this};  // granted when all of race_list is met
  Column<std::vector<Row<ConfHaloItem>>, "race_list"> race_list{this};
  Column<std::vector<Row<ConfHaloAttr>>, "attr_list"> attr_list{this};
};

}  // namespace Game::Config
