#pragma once

#include "script/config/buff_sheets.h"
#include "script/config/sheet_row.h"

/// How heroes grow.
namespace Game::Config {

/// One hero stage.
class ConfStage : public PBIEntitySheet {
 public:
  Column<int, "lv_cap"> lv_cap{this};  // highest hero level at this stage
  Column<int, "next_lv_cap"> next_lv_cap{this};
  Column<int, "need_money_1"> need_money_1{this};
  Column<int, "need_num_1"> need_num_1{this};
  Column<int, "need_money_2"> need_money_2{this};
  Column<int, "need_num_2"> need_num_2{this};
  Column<float, "hp_add"> hp_add{this};    // factor on the hero's base health
  Column<float, "atk_add"> atk_add{this};  // factor on the hero's base attack
  Column<float, "def_add"> def_add{this};  // factor on the hero's base defence
};

/// One star grade.
class ConfStar : public PBIEntitySheet {
 public:
  Column<int, "star"> star{this};
  Column<int, "stage"> stage{this};  // the ConfStage row that belongs to this star
  Column<int, "lv"> lv{this};
  Column<std::string, "star_icon"> star_icon{this};
  Column<int, "star_num"> star_num{this};
};

/// The skill set of a hero family at one stage.
class ConfHeroStageSkill : public PBIEntitySheet {
 public:
  Column<int, "root_id"> root_id{this};
  Column<int, "stage"> stage{this};
  Column<int, "start_skill"> start_skill{this};        // skill cast at the start of a fight
  Column<int, "skill_normal"> skill_normal{this};      // normal-attack skill id
  Column<int, "skill_active"> skill_active{this};      // active skill id
  Column<int, "skill_passive1"> skill_passive1{this};  // first passive skill id
  Column<int, "skill_passive2"> skill_passive2{this};  // second passive skill id
  Column<int, "skill_passive3"> skill_passive3{this};  // third passive skill id
  Column<int, "skill_assist"> skill_assist{this};      // assist skill id
};

/// One item cost of a blessing level.
class ConfCostAttr : public LuaRow {
 public:
  Column<int, "itemid"> itemid{this};
  Column<int, "item_num"> item_num{this};
};

/// One attribute entry of a blessing level.
class ConfAttrs : public LuaRow {
 public:
  Column<int, "attid"> attid{this};
  Column<int, "attnum"> attnum{this};
};

/// One level of the blessing altar.
class ConfBlessingLevelUp : public PBIEntitySheet {
 public:
  Column<int, "ID"> ID{this};
  Column<int, "level_cap"> level_cap{this};
  Column<int, "progress"> progress{this};
  Column<int, "hp_add"> hp_add{this};
  Column<int, "atk_add"> atk_add{this};  // attack bonus in thousandths, applied the same way
  Column<int, "def_add"> def_add{this};  // defence bonus in thousandths, applied the same way
  Column<std::vector<Row<ConfCostAttr>>, "item_cost_list"> item_cost_list{this};
  Column<std::vector<Row<ConfAttrs>>, "attlist"> attlist{this};
};

/// Race coefficients.
class ConfRace : public PBIEntitySheet {
 public:
  Column<float, "race_0"> race_0{this};
  Column<float, "race_1"> race_1{this};
  Column<float, "race_2"> race_2{this};
  Column<float, "race_3"> race_3{this};
  Column<float, "race_4"> race_4{this};
};

/// The attribute-formula record.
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
