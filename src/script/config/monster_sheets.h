#pragma once

#include "script/config/sheet_row.h"

/// Groups of monsters and how they are strengthened.
namespace Game::Config {

class MonsterInfo : public LuaRow {
 public:
  Column<int, "hero_id"> hero_id{this};  // a ConfHero id
  // a ConfHangupMonsterPosition id in idle battles, else the formation's slot
  Column<int, "formation_id"> formation_id{this};
  Column<int, "stage"> stage{this};
  Column<int, "level"> level{this};  // not used: monsters get their site's level or the cap of their star's stage
  Column<int, "enhance_id"> enhance_id{this};  // a ConfMonsterEnhance id; 0: none
};

/// The monsters of one encounter.
class ConfMonsterGroup : public PBIEntitySheet {
 public:
  Column<std::vector<Row<MonsterInfo>>, "monster_list"> monster_list{this};
};

class EnhanceAttrInfo : public LuaRow {
 public:
  Column<int, "att"> att{this};  // the attribute's id
  Column<int, "scale_type"> scale_type{this};
  Column<float, "scale_num"> scale_num{this};  // how much it changes
};

/// What makes a monster stronger than its hero.
class ConfMonsterEnhance : public PBIEntitySheet {
 public:
  Column<float, "model_scale"> model_scale{this};
  Column<int, "monster_type"> monster_type{this};  // ECreatureType
  Column<std::vector<Row<EnhanceAttrInfo>>, "att_list"> att_list{this};
};

}  // namespace Game::Config
