#pragma once

#include "script/config/sheet_row.h"

/// Groups of monsters and how they are strengthened.
namespace Game::Config {

/// One member of a group.
class MonsterInfo : public LuaRow {
 public:
  Column<int, "hero_id"> hero_id{this};            // confHero template id of the monster
  Column<int, "formation_id"> formation_id{this};  // position slot of the monster
  Column<int, "stage"> stage{this};                // hero stage of the monster
  Column<int, "level"> level{this};
  Column<int, "enhance_id"> enhance_id{this};  // confMonsterEnhance id
};

/// One monster group.
class ConfMonsterGroup : public PBIEntitySheet {
 public:
  Column<std::vector<Row<MonsterInfo>>, "monster_list"> monster_list{this};  // the monsters of the group, in order
};

/// One attribute change.
class EnhanceAttrInfo : public LuaRow {
 public:
  Column<int, "att"> att{this};  // attribute type to change
  Column<int, "scale_type"> scale_type{this};
  Column<float, "scale_num"> scale_num{this};  // amount of the change
};

/// One enhancement.
class ConfMonsterEnhance : public PBIEntitySheet {
 public:
  Column<float, "model_scale"> model_scale{this};                        // scale of the monster's model
  Column<int, "monster_type"> monster_type{this};                        // entity type given to the monster
  Column<std::vector<Row<EnhanceAttrInfo>>, "att_list"> att_list{this};  // attribute changes applied to the monster
};

}  // namespace Game::Config
