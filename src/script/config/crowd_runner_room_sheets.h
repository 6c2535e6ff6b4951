#pragma once

#include "script/config/sheet_row.h"

/// Rooms of the crowd runner and objects of the pinball table.
namespace Game::Config {

/// One checkpoint of a room.
class ConfMonsterDoor : public LuaRow {
 public:
  Column<int, "door"> door{this};
  Column<int, "organ_id1"> organ_id1{this};  // id of the first door or trap at the checkpoint
  Column<int, "organ_id2"> organ_id2{this};  // id of the second door or trap at the checkpoint
  Column<int, "monsterformation_id"> monsterformation_id{this};
};

/// One crowd-runner room.
class ConfRoom : public PBIEntitySheet {
 public:
  Column<int, "hero_id"> hero_id{this};
  Column<int, "scene_id"> scene_id{this};  // id of the ConfScene row of the run
  Column<int, "boss_id"> boss_id{this};
  Column<int, "is_ad"> is_ad{this};
  Column<std::vector<Row<ConfMonsterDoor>>, "checkpoint_list"> checkpoint_list{this};
};

/// One runner place.
class ConfPlayerPosition : public PBIEntitySheet {
 public:
  Column<std::vector<float>, "position"> position{this};
};

/// One kind of pinball table object.
class ConfPinballTableObject : public PBIEntitySheet {
 public:
  Column<int, "ID"> ID{this};
  Column<std::string, "info"> info{this};
  Column<int, "hp"> hp{this};  // hit points of the table object
  Column<int, "bar_add_random"> bar_add_random{this};
  Column<int, "bar_add_forest"> bar_add_forest{this};
  Column<int, "bar_add_undead"> bar_add_undead{this};
  Column<int, "bar_add_legion"> bar_add_legion{this};
  Column<int, "bar_add_all"> bar_add_all{this};
  Column<int, "speed_lose_destroy"> speed_lose_destroy{this};
  Column<int, "speed_lose_bullett1"> speed_lose_bullett1{this};
  Column<int, "speed_lose_bullett2"> speed_lose_bullett2{this};  // the same for bullet kind 2
  Column<int, "speed_lose_bullett3"> speed_lose_bullett3{this};  // the same for bullet kind 3
  Column<int, "speed_lose_bullett4"> speed_lose_bullett4{this};  // the same for bullet kind 4
};

}  // namespace Game::Config
