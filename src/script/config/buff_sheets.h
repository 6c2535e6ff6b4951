#pragma once

#include "script/config/sheet_row.h"

/// Buffs and halos.
namespace Game::Config {

/// One attribute entry.
class ConfAttr : public LuaRow {
 public:
  Column<int, "att"> att{this};    // attribute id
  Column<float, "num"> num{this};  // attribute value
};

/// One buff.
class ConfBuff : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<int, "effect_type"> effect_type{this};
  Column<int, "rank"> rank{this};    // stacking group of the buff
  Column<int, "level"> level{this};  // level of the buff within its stacking group
  Column<int, "rule"> rule{this};
  Column<float, "keep_time"> keep_time{this};      // duration in seconds
  Column<float, "single_time"> single_time{this};  // interval in seconds between triggers
  Column<int, "isfirst"> isfirst{this};          // greater than 0: a periodic buff also triggers at once when it starts
  Column<float, "react_pro"> react_pro{this};    // chance, as a fraction of 1, that a trigger takes effect
  Column<int, "iscontrol"> iscontrol{this};      // control state put on the carrier
  Column<int, "isabnorma"> isabnorma{this};      // abnormal state put on the carrier
  Column<std::vector<int>, "ban"> ban{this};     // further EBuffEffect states the buff puts on its carrier
  Column<int, "damage_type"> damage_type{this};  // damage type of the buff damage
  Column<float, "damage_act1"> damage_act1{this};  // damage rate
  Column<float, "damage_act2"> damage_act2{this};  // holy-damage rate
  Column<int, "damage_att"> damage_att{this};      // attribute id the attribute-based damage reads
  Column<float, "damage_act3"> damage_act3{this};  // attribute-based damage rate
  Column<float, "radiu"> radiu{this};              // damage radius
  Column<int, "target"> target{this};              // target type
  Column<int, "number"> number{this};              // maximum number of targets
  Column<int, "end_type"> end_type{this};
  Column<int, "islink"> islink{this};                     // link kind: 0 NONE, 1 SHARE_HURT, 2 SHARE_CURE
  Column<float, "param"> param{this};                     // share percentage of a linked buff
  Column<std::vector<int>, "performid"> performid{this};  // ids of the ConfBuffPerform rows that present the buff
  Column<int, "direction"> direction{this};               // link direction: 0 SINGLE, 1 BOTH
  Column<std::vector<int>, "send"> send{this};            // ids of further buffs this buff adds
  Column<std::string, "lasting_animation"> lasting_animation{this};
  Column<std::string, "audio"> audio{this};  // sound played when the buff is inserted
  Column<int, "icon_sort"> icon_sort{this};  // sort order of the buff, kept on its run-time record
  Column<std::vector<Row<ConfAttr>>, "attlist"> attlist{this};
  Column<std::vector<Row<ConfAttr>>, "borrow_list"> borrow_list{this};
  Column<bool, "effect_repeat"> effect_repeat{this};   // replay the presentation effects when the buff is refreshed
  Column<float, "iscontrol_num"> iscontrol_num{this};  // scale factor used by the rescaling effects 119 and 126
  Column<std::string, "iscontrol_param"> iscontrol_param{this};  // parameter of the effect rescaling
  Column<int, "hide_hp"> hide_hp{this};        // 1 hides the carrier's head-up bar while the buff lasts
  Column<int, "audio_type"> audio_type{this};  // 1 stops audio when the buff is removed
};

/// Base PBIEntitySheet.
class ConfBuffNode : public PBIEntitySheet {
 public:
  Column<std::string, "node"> node{this};  // name of a child node of the model
};

/// Base PBIEntitySheet.
class ConfBuffMaterialNode : public PBIEntitySheet {
 public:
  Column<std::string, "replace_material"> replace_material{this};  // name of the material to replace
  Column<std::string, "material_path"> material_path{this};        // asset path of the replacing material
};

/// Base PBIEntitySheet.
class ConfBuffStateAniNode : public PBIEntitySheet {
 public:
  Column<int, "replace_state_id"> replace_state_id{this};            // a character state id
  Column<std::string, "replace_animation"> replace_animation{this};  // animation played in that state
};

/// One presentation of a buff.
class ConfBuffPerform : public PBIEntitySheet {
 public:
  Column<std::string, "dec"> dec{this};
  Column<std::string, "icon"> icon{this};                   // small icon in the buff bar
  Column<std::vector<std::string>, "effect"> effect{this};  // names of ConfEffect rows shown on the carrier
  Column<std::string, "bigicon"> bigicon{this};             // big icon shown over the head when show_bigicon is 1
  Column<int, "show_bigicon"> show_bigicon{this};           // 1 shows bigicon, 2 shows the floating word buff_word
  Column<std::string, "buff_word"> buff_word{this};         // floating word
  Column<std::string, "color_gradation_up"> color_gradation_up{this};      // colour text of the word's gradient top
  Column<std::string, "color_gradation_down"> color_gradation_down{this};  // colour text of the word's gradient bottom
  Column<std::string, "color_shadow"> color_shadow{this};                  // colour text of the word's shadow
  Column<int, "show_cooldown"> show_cooldown{this};  // greater than 0 shows the cooldown slider on the icon
  Column<int, "dynamic_time"> dynamic_time{this};
  Column<std::vector<Row<ConfBuffNode>>, "node_close_list"> node_close_list{this};
  Column<std::vector<Row<ConfBuffNode>>, "node_open_list"> node_open_list{this};
  Column<std::vector<Row<ConfBuffMaterialNode>>, "material_list"> material_list{this};
  Column<std::vector<Row<ConfBuffStateAniNode>>, "replace_animation_list"> replace_animation_list{this};
  Column<int, "ui_effect_type"> ui_effect_type{this};  // where ui_effect shows: 1 on the HP bar, 2 on the rage bar
  Column<std::string, "ui_effect"> ui_effect{this};    // name of a UI effect
  Column<int, "ui_effect_tier"> ui_effect_tier{this};  // tier passed with the UI effect
};

/// One race condition.
class ConfHaloItem : public LuaRow {
 public:
  Column<int, "race_id"> race_id{this};  // race
  Column<int, "num"> num{this};          // required number of heroes of that race
};

/// One attribute scaling.
class ConfHaloAttr : public LuaRow {
 public:
  Column<int, "attr_id"> attr_id{this};  // attribute id
  Column<int, "value"> value{this};      // scaling value
};

/// One formation halo.
class ConfHalo : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<std::string, "icon"> icon{this};
  Column<std::string, "desc"> desc{this};
  Column<std::vector<int>, "buff_id"> buff_id{this};  // buffs granted when every race_list condition holds
  Column<std::vector<Row<ConfHaloItem>>, "race_list"> race_list{this};
  Column<std::vector<Row<ConfHaloAttr>>, "attr_list"> attr_list{this};  // attribute scalings of the halo
};

}  // namespace Game::Config
