#pragma once

#include "script/config/buff_sheets.h"
#include "script/config/sheet_row.h"

/// Attributes of heroes and how they grow.
namespace Game::Config {

/// What an attribute starts with.
class ConfProperty : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<int, "valueid"> valueid{this};  // the attribute's id
  Column<float, "valueinit"> valueinit{this};
  Column<int, "percentid"> percentid{this};  // id of its percentage
  Column<float, "percentinit"> percentinit{this};
  Column<float, "is_showinpanel"> is_showinpanel{this};
};

/// A stage of heroes.
class ConfStage : public PBIEntitySheet {
 public:
  Column<int, "lv_cap"> lv_cap{this};  // highest level
  Column<int, "next_lv_cap"> next_lv_cap{this};
  Column<int, "need_money_1"> need_money_1{this};
  Column<int, "need_num_1"> need_num_1{this};
  Column<int, "need_money_2"> need_money_2{this};
  Column<int, "need_num_2"> need_num_2{this};
  Column<float, "hp_add"> hp_add{this};    // factor on the hero's hit points, ...
  Column<float, "atk_add"> atk_add{this};  // ... attack ...
  Column<float, "def_add"> def_add{this};  // ... and defence
};

/// A star grade.
class ConfStar : public PBIEntitySheet {
 public:
  Column<int, "star"> star{this};
  Column<int, "stage"> stage{this};  // a ConfStage id
  Column<int, "lv"> lv{this};
  Column<std::string, "star_icon"> star_icon{this};
  Column<int, "star_num"> star_num{this};
};

/// Skills that replace those of ConfHero at a stage. The id is root_id * 100 + stage. Used while ConfCommonParam 100270
/// is 1.
class ConfHeroStageSkill : public PBIEntitySheet {
 public:
  Column<int, "root_id"> root_id{this};
  Column<int, "stage"> stage{this};
  Column<int, "start_skill"> start_skill{this};  // a ConfSkill id, as are the next two; 0: none
  Column<int, "skill_normal"> skill_normal{this};
  Column<int, "skill_active"> skill_active{this};
  Column<int, "skill_passive1"> skill_passive1{this};  // a ConfPassive id, as are the next three
  Column<int, "skill_passive2"> skill_passive2{this};
  Column<int, "skill_passive3"> skill_passive3{this};
  Column<int, "skill_assist"> skill_assist{this};
};

class ConfCostAttr : public LuaRow {
 public:
  Column<int, "itemid"> itemid{this};
  Column<int, "item_num"> item_num{this};
};

class ConfAttrs : public LuaRow {
 public:
  Column<int, "attid"> attid{this};
  Column<int, "attnum"> attnum{this};
};

/// A level of the blessing altar.
class ConfBlessingLevelUp : public PBIEntitySheet {
 public:
  Column<int, "ID"> ID{this};
  Column<int, "level_cap"> level_cap{this};
  Column<int, "progress"> progress{this};
  Column<int, "hp_add"> hp_add{this};    // thousandths added to hit points, ...
  Column<int, "atk_add"> atk_add{this};  // ... attack ...
  Column<int, "def_add"> def_add{this};  // ... and defence
  Column<std::vector<Row<ConfCostAttr>>, "item_cost_list"> item_cost_list{this};
  Column<std::vector<Row<ConfAttrs>>, "attlist"> attlist{this};
};

/// How well a race fights others. The ids are those of ERaceType, 0 to 4.
class ConfRace : public PBIEntitySheet {
 public:
  Column<float, "race_0"> race_0{this};
  Column<float, "race_1"> race_1{this};
  Column<float, "race_2"> race_2{this};
  Column<float, "race_3"> race_3{this};
  Column<float, "race_4"> race_4{this};
};

/// Held by no sheet.
class ConfHeroCalclAttr : public LuaRow {
 public:
  Column<float, "damage_limit1"> damage_limit1{this};
  Column<float, "damage_limit2"> damage_limit2{this};
  Column<float, "x1"> x1{this};
  Column<float, "x2"> x2{this};
  Column<float, "x3"> x3{this};
  Column<float, "x4"> x4{this};
  Column<float, "x5"> x5{this};
  Column<float, "va"> va{this};
  Column<float, "exva"> exva{this};
  Column<float, "mova"> mova{this};
  Column<float, "khp"> khp{this};
  Column<float, "katt"> katt{this};
  Column<float, "kdef"> kdef{this};
  Column<std::vector<Row<ConfAttr>>, "att_list"> att_list{this};
};

}  // namespace Game::Config
