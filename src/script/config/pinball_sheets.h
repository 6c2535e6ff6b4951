#pragma once

#include "script/config/sheet_row.h"

/// The pinball table.
namespace Game::Config {

/// A kind of bullet. It starts with friction c, then b applies, then a.
class ConfPinballTableBullet : public PBIEntitySheet {
 public:
  Column<int, "ID"> ID{this};
  Column<int, "atk"> atk{this};
  Column<float, "velocity_min"> velocity_min{this};
  Column<float, "velocity_max"> velocity_max{this};
  Column<int, "first_phase"> first_phase{this};    // start of friction a, in hundredths
  Column<int, "second_phase"> second_phase{this};  // start of friction b, in hundredths
  Column<float, "speed_friction_a"> speed_friction_a{this};
  Column<float, "speed_friction_b"> speed_friction_b{this};
  Column<float, "speed_friction_c"> speed_friction_c{this};
};

/// Something on the table that bullets hit.
class ConfPinballTableObject : public PBIEntitySheet {
 public:
  Column<int, "ID"> ID{this};
  Column<std::string, "info"> info{this};
  Column<int, "hp"> hp{this};
  Column<int, "bar_add_random"> bar_add_random{this};
  Column<int, "bar_add_forest"> bar_add_forest{this};
  Column<int, "bar_add_undead"> bar_add_undead{this};
  Column<int, "bar_add_legion"> bar_add_legion{this};
  Column<int, "bar_add_all"> bar_add_all{this};
  // percentage of its speed that a bullet loses by destroying it, ...
  Column<int, "speed_lose_destroy"> speed_lose_destroy{this};
  Column<int, "speed_lose_bullett1"> speed_lose_bullett1{this};  // ... or by hitting it, for each kind of bullet
  Column<int, "speed_lose_bullett2"> speed_lose_bullett2{this};
  Column<int, "speed_lose_bullett3"> speed_lose_bullett3{this};
  Column<int, "speed_lose_bullett4"> speed_lose_bullett4{this};
};

}  // namespace Game::Config
