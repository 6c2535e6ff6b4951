#pragma once

#include "script/config/sheet_row.h"

/// The crowd runner.
namespace Game::Config {

/// One model step.
class ConfHeroAttributeModelList : public LuaRow {
 public:
  Column<int, "transform"> transform{this};
  Column<int, "model_id"> model_id{this};  // confModel id used from that count on
};

/// One skill.
class ConfHeroAttributeSkilllList : public LuaRow {
 public:
  Column<int, "skill_id"> skill_id{this};
  Column<int, "priority"> priority{this};  // choice order of the skill among the hero's skills
  Column<int, "cd"> cd{this};              // cool-down of the skill
};

/// One base attribute.
class ConfHeroAttributeAttList : public LuaRow {
 public:
  Column<int, "att_id"> att_id{this};  // attribute number
  Column<int, "value"> value{this};    // attribute value
};

/// One runner hero configuration.
class ConfHeroAttribute : public PBIEntitySheet {
 public:
  Column<int, "hero_id"> hero_id{this};  // the ConfHero template id the entity is built from
  Column<int, "stage"> stage{this};      // hero stage of the entity
  Column<int, "level"> level{this};      // hero level of the entity
  Column<int, "enhance_id"> enhance_id{this};
  Column<int, "station_id"> station_id{this};  // formation slot the added hero takes
  Column<std::vector<Row<ConfHeroAttributeModelList>>, "model_list"> model_list{this};
  Column<std::vector<Row<ConfHeroAttributeSkilllList>>, "skill_list"> skill_list{this};
  Column<std::vector<Row<ConfHeroAttributeAttList>>, "att_list"> att_list{this};  // base attributes of the hero
};

/// One monster.
class CountMonster_list : public LuaRow {
 public:
  Column<int, "hero_id"> hero_id{this};
  Column<int, "formation_id"> formation_id{this};  // confMonsterPosition id of the monster's place
};

/// The monsters of one checkpoint.
class ConfMonsterFormation : public PBIEntitySheet {
 public:
  Column<std::vector<Row<CountMonster_list>>, "monster_list"> monster_list{this};
};

/// One monster place.
class ConfMonsterPosition : public PBIEntitySheet {
 public:
  Column<std::vector<float>, "position"> position{this};
  Column<int, "rotation"> rotation{this};  // facing angle in degrees, relative to the creation point
};

/// One door or trap.
class ConfOrgan : public PBIEntitySheet {
 public:
  Column<int, "monster_type"> monster_type{this};            // kind of the door or trap
  Column<int, "model_id"> model_id{this};                    // confModel id of the door or trap
  Column<int, "trap_hurt"> trap_hurt{this};                  // damage a trap deals
  Column<int, "count1"> count1{this};                        // first parameter of a door's effect
  Column<int, "num1"> num1{this};                            // second parameter of a door's effect
  Column<int, "addhero_id"> addhero_id{this};                // confHeroAttribute id of a hero the door adds
  Column<int, "distancex"> distancex{this};                  // x distance in hundredths of a unit
  Column<int, "distancey"> distancey{this};                  // y distance in hundredths of a unit
  Column<int, "distancez"> distancez{this};                  // z distance in hundredths of a unit
  Column<std::string, "playAnimation"> playAnimation{this};  // animation played by the door or trap
  Column<std::string, "hitEff"> hitEff{this};                // effect played on hit
  Column<int, "show"> show{this};  // 1 = shown as a single door when both doors of a checkpoint are this row
};

}  // namespace Game::Config
