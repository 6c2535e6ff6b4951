#pragma once

#include "script/config/sheet_row.h"

/// What maps to explore are made of. Each map has a sheet of its own, such as ConfJourneyNodeMap1.
namespace Game::Config {

/// A cell.
class ExplorationNode : public PBIEntitySheet {
 public:
  Column<int, "horizontal_ordinate"> horizontal_ordinate{this};
  Column<int, "vertical_ordinate"> vertical_ordinate{this};
  Column<int, "object_type"> object_type{this};  // MapNodeEnum or LkMapNodeEnum
  Column<int, "object_id"> object_id{this};      // in the sheet of that kind
  Column<int, "cell_hide"> cell_hide{this};      // 1: a drawn board leaves out its edges
};
class ConfJourneyNodeMap : public ExplorationNode {};
class ConfCollectingGameNodeMap : public ExplorationNode {};

/// How something looks once that is so.
class ExplorationState : public LuaRow {
 public:
  Column<int, "condition"> condition{this};
  Column<int, "physicalstate"> physicalstate{this};
};
/// Something that stands on a cell. Looks are rows of ConfJourneyPhysicalState or ConfCollectingGamePhysicalState.
class ExplorationObject : public PBIEntitySheet {
 public:
  Column<int, "originalphysicalstate"> originalphysicalstate{this};
  Column<std::vector<Row<ExplorationState>>, "state_list"> state_list{this};  // the first counts once it is finished
};

/// Somebody who stands on a cell.
class ExplorationPerson : public ExplorationObject {
 public:
  Column<int, "type"> type{this};  // 0 is treated apart from all others
};
/// A monster on a cell.
class ExplorationMonster : public ExplorationObject {
 public:
  Column<int, "monster_group_id"> monster_group_id{this};  // a ConfMonsterGroup id
  Column<float, "model_scale"> model_scale{this};
  Column<int, "model"> model{this};  // a ConfModel id
};

/// What something on a cell looks like.
class ExplorationLook : public PBIEntitySheet {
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

/// A map, and how the player looks there.
class ExplorationMap : public PBIEntitySheet {
 public:
  Column<int, "sce"> sce{this};
  Column<int, "player_model"> player_model{this};  // a ConfModel id
  Column<float, "model_scale"> model_scale{this};  // of the player's figure
  Column<std::string, "stand_animation"> stand_animation{this};
  Column<std::string, "run_animation"> run_animation{this};
  Column<float, "run_speed"> run_speed{this};  // 0 or less: 2
};

class ConfJourneyMap : public ExplorationMap {};
class ConfJourneyMonster : public ExplorationMonster {};
class ConfJourneyNPC : public ExplorationPerson {};
class ConfJourneyPhysicalState : public ExplorationLook {};
class ConfJourneyGoldenBox : public ExplorationObject {};
class ConfJourneyObstacle : public ExplorationObject {};
class ConfJourneyObstacleController : public ExplorationObject {};
class ConfJourneyBuffstatue : public ExplorationObject {};
class ConfJourneyCamp : public ExplorationObject {};
class ConfJourneySpring : public ExplorationObject {};

class ConfCollectingGameMap : public ExplorationMap {};
class ConfCollectingGameMonster : public ExplorationMonster {};
class ConfCollectingGameNPC : public ExplorationPerson {};
class ConfCollectingGamePhysicalState : public ExplorationLook {};
class ConfCollectingGameGoldenBox : public ExplorationObject {};
class ConfCollectingGameObstacle : public ExplorationObject {};
class ConfCollectingGameController : public ExplorationObject {};
class ConfCollectingGameTechBuild : public ExplorationObject {};
class ConfCollectingGameResBuild : public ExplorationObject {};

}  // namespace Game::Config
