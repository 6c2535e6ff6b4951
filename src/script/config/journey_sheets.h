#pragma once

#include "script/config/exploration_sheets.h"

/// The journey.
namespace Game::Config {

class ConfJourneyMap : public PBIEntitySheet {
 public:
  Column<int, "sce"> sce{this};
  Column<int, "player_model"> player_model{this};  // a ConfModel id
  Column<float, "model_scale"> model_scale{this};  // of the player's figure
  Column<std::string, "stand_animation"> stand_animation{this};
  Column<std::string, "run_animation"> run_animation{this};
  Column<float, "run_speed"> run_speed{this};  // 0 or less: 2
};

/// A monster on a node of the map. The id is the node's object id.
class ConfJourneyMonster : public PBIEntitySheet {
 public:
  Column<int, "monster_group_id"> monster_group_id{this};  // a ConfMonsterGroup id
  Column<float, "model_scale"> model_scale{this};
  Column<int, "model"> model{this};  // a ConfModel id
};

/// A figure on a node of the map. The id is the node's object id.
class ConfJourneyNPC : public ExplorationObject {
 public:
  Column<int, "type"> type{this};  // 0 is treated apart from all others
};

/// What a node of the map looks like.
class ConfJourneyPhysicalState : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<std::string, "text"> text{this};
  Column<int, "model_id"> model_id{this};          // a ConfModel id
  Column<float, "model_scale"> model_scale{this};  // on the map
  Column<float, "ui_model_scale"> ui_model_scale{this};
  Column<std::string, "effect_id"> effect_id{this};  // a ConfEffect id; may be empty
  Column<int, "angle"> angle{this};                  // degrees about the vertical axis
  Column<float, "displacement"> displacement{this};
  Column<std::string, "effect_offset_map"> effect_offset_map{this};  // "x,y,z"
  Column<std::string, "effect_offset_ui"> effect_offset_ui{this};
};

}  // namespace Game::Config
