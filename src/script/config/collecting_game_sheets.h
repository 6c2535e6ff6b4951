#pragma once

#include "script/config/sheet_row.h"

/// The collecting game.
namespace Game::Config {

/// One collecting-game map.
class ConfCollectingGameMap : public PBIEntitySheet {
 public:
  Column<int, "sce"> sce{this};
  Column<int, "player_model"> player_model{this};                // model id of the player avatar
  Column<float, "model_scale"> model_scale{this};                // scale of the player avatar
  Column<std::string, "stand_animation"> stand_animation{this};  // idle animation of the player avatar
  Column<std::string, "run_animation"> run_animation{this};      // run animation of the player avatar
  Column<float, "run_speed"> run_speed{this};
};

/// The monster that stands on a map node.
class ConfCollectingGameMonster : public PBIEntitySheet {
 public:
  Column<int, "monster_group_id"> monster_group_id{this};  // monster group
  Column<float, "model_scale"> model_scale{this};          // scale of the monster model
  Column<int, "model"> model{this};                        // model template of the monster
};

/// The NPC that stands on a map node.
class ConfCollectingGameNPC : public PBIEntitySheet {
 public:
  Column<int, "type"> type{this};  // NPC kind
};

/// One physical state of a node's object.
class ConfCollectingGamePhysicalState : public PBIEntitySheet {
 public:
  Column<std::string, "name"> name{this};
  Column<std::string, "text"> text{this};
  Column<int, "model_id"> model_id{this};          // model template shown in this state
  Column<float, "model_scale"> model_scale{this};  // scale of that model on the map
  Column<float, "ui_model_scale"> ui_model_scale{this};
  Column<std::string, "effect_id"> effect_id{this};  // name of the ConfEffect row shown in this state
  Column<int, "angle"> angle{this};                  // turn of the model about the vertical axis, in degrees
  Column<float, "displacement"> displacement{this};
  Column<std::string, "effect_offset_map"> effect_offset_map{this};
  Column<std::string, "effect_offset_ui"> effect_offset_ui{this};
};

}  // namespace Game::Config
