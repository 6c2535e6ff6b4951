#pragma once

#include "script/config/sheet_row.h"

/// The journey and the pinball table.
namespace Game::Config {

/// One journey map.
class ConfJourneyMap : public PBIEntitySheet {
 public:
  Column<int, "sce"> sce{this};
  Column<int, "player_model"> player_model{this};                // confModel id of the player figure
  Column<float, "model_scale"> model_scale{this};                // scale of the player figure
  Column<std::string, "stand_animation"> stand_animation{this};  // stand animation of the player figure
  Column<std::string, "run_animation"> run_animation{this};      // run animation of the player figure
  Column<float, "run_speed"> run_speed{this};                    // move speed of the player figure
};

/// One monster standing on a node.
class ConfJourneyMonster : public PBIEntitySheet {
 public:
  Column<int, "monster_group_id"> monster_group_id{this};  // confMonsterGroup id of the monster's group
  Column<float, "model_scale"> model_scale{this};          // scale of the monster's model
  Column<int, "model"> model{this};                        // confModel id shown for the monster
};

/// One non-player figure standing on a node.
class ConfJourneyNPC : public PBIEntitySheet {
 public:
  Column<int, "type"> type{this};  // figure kind
};

/// One physical state of a node.
class ConfJourneyPhysicalState : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<std::string, "text"> text{this};
  Column<int, "model_id"> model_id{this};          // confModel id shown in this state
  Column<float, "model_scale"> model_scale{this};  // scale of that model
  Column<float, "ui_model_scale"> ui_model_scale{this};
  Column<std::string, "effect_id"> effect_id{this};  // effect played in this state
  Column<int, "angle"> angle{this};                  // yaw in degrees given to the shown model
  Column<float, "displacement"> displacement{this};
  Column<std::string, "effect_offset_map"> effect_offset_map{this};
  Column<std::string, "effect_offset_ui"> effect_offset_ui{this};
};

/// One bullet kind.
class ConfPinballTableBullet : public PBIEntitySheet {
 public:
  Column<int, "ID"> ID{this};
  Column<int, "atk"> atk{this};                      // attack of the bullet
  Column<float, "velocity_min"> velocity_min{this};  // lowest speed of the bullet
  Column<float, "velocity_max"> velocity_max{this};  // highest speed of the bullet
  Column<int, "first_phase"> first_phase{this};      // start of the phase that uses speed_friction_a, in hundredths
  Column<int, "second_phase"> second_phase{this};    // start of the phase that uses speed_friction_b, in hundredths
  Column<float, "speed_friction_a"> speed_friction_a{this};  // friction of the first phase
  Column<float, "speed_friction_b"> speed_friction_b{this};  // friction of the second phase
  Column<float, "speed_friction_c"> speed_friction_c{this};  // friction of the phase that starts at 0
};

}  // namespace Game::Config
