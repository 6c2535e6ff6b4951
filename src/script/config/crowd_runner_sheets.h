#pragma once

#include "script/config/sheet_row.h"

/// The crowd runner.
namespace Game::Config {

class ConfHeroAttributeModelList : public LuaRow {
 public:
  Column<int, "transform"> transform{this};  // the count from which on the model is used; the last entry reached counts
  Column<int, "model_id"> model_id{this};    // a ConfModel id
};

class ConfHeroAttributeSkilllList : public LuaRow {
 public:
  Column<int, "skill_id"> skill_id{this};
  Column<int, "priority"> priority{this};  // skills are sorted by it
  Column<int, "cd"> cd{this};
};

class ConfHeroAttributeAttList : public LuaRow {
 public:
  Column<int, "att_id"> att_id{this};  // the attribute's id less 1
  Column<int, "value"> value{this};
};

/// A hero of the run.
class ConfHeroAttribute : public PBIEntitySheet {
 public:
  Column<int, "hero_id"> hero_id{this};  // a ConfHero id
  Column<int, "stage"> stage{this};
  Column<int, "level"> level{this};
  Column<int, "enhance_id"> enhance_id{this};
  Column<int, "station_id"> station_id{this};  // a ConfFormationPosition id
  Column<std::vector<Row<ConfHeroAttributeModelList>>, "model_list"> model_list{this};
  Column<std::vector<Row<ConfHeroAttributeSkilllList>>, "skill_list"> skill_list{this};
  Column<std::vector<Row<ConfHeroAttributeAttList>>, "att_list"> att_list{this};
};

class CountMonster_list : public LuaRow {
 public:
  Column<int, "hero_id"> hero_id{this};            // a ConfHeroAttribute id
  Column<int, "formation_id"> formation_id{this};  // a ConfMonsterPosition id
};

/// The monsters of a checkpoint.
class ConfMonsterFormation : public PBIEntitySheet {
 public:
  Column<std::vector<Row<CountMonster_list>>, "monster_list"> monster_list{this};
};

class ConfMonsterPosition : public PBIEntitySheet {
 public:
  Column<std::vector<float>, "position"> position{this};  // x, z; from the point where monsters appear
  Column<int, "rotation"> rotation{this};                 // degrees
};

/// A door or a trap.
class ConfOrgan : public PBIEntitySheet {
 public:
  Column<int, "monster_type"> monster_type{this};  // kind of door or trap
  Column<int, "model_id"> model_id{this};          // a ConfModel id
  Column<int, "trap_hurt"> trap_hurt{this};        // damage of a trap
  // what a door does to hit points: 1 adds, 2 subtracts, 3 multiplies, 4 divides ...
  Column<int, "count1"> count1{this};
  Column<int, "num1"> num1{this};              // ... by this
  Column<int, "addhero_id"> addhero_id{this};  // a ConfHeroAttribute id; 0: none
  Column<int, "distancex"> distancex{this};    // hundredths, as are the next two
  Column<int, "distancey"> distancey{this};
  Column<int, "distancez"> distancez{this};
  Column<std::string, "playAnimation"> playAnimation{this};
  Column<std::string, "hitEff"> hitEff{this};  // effect of a hit
  Column<int, "show"> show{this};              // 1: one door is shown when both doors of a checkpoint are this one
};

/// A checkpoint.
class ConfMonsterDoor : public LuaRow {
 public:
  Column<int, "door"> door{this};
  Column<int, "organ_id1"> organ_id1{this};                      // a ConfOrgan id; 0: none
  Column<int, "organ_id2"> organ_id2{this};                      // a second one
  Column<int, "monsterformation_id"> monsterformation_id{this};  // a ConfMonsterFormation id; 0: no monsters
};

/// A run through checkpoints.
class ConfRoom : public PBIEntitySheet {
 public:
  Column<int, "hero_id"> hero_id{this};
  Column<int, "scene_id"> scene_id{this};  // a ConfScene id
  Column<int, "boss_id"> boss_id{this};
  Column<int, "is_ad"> is_ad{this};
  Column<std::vector<Row<ConfMonsterDoor>>, "checkpoint_list"> checkpoint_list{this};
};

/// A runner's place. Places count from 1.
class ConfPlayerPosition : public PBIEntitySheet {
 public:
  Column<std::vector<float>, "position"> position{this};  // x, z; turned with the scene's hero_rotation
};

}  // namespace Game::Config
