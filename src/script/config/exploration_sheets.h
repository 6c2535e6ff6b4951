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

class ConfJourneyGoldenBox : public ExplorationObject {};
class ConfJourneyObstacle : public ExplorationObject {};
class ConfJourneyObstacleController : public ExplorationObject {};
class ConfJourneyBuffstatue : public ExplorationObject {};
class ConfJourneyCamp : public ExplorationObject {};
class ConfJourneySpring : public ExplorationObject {};

class ConfCollectingGameGoldenBox : public ExplorationObject {};
class ConfCollectingGameObstacle : public ExplorationObject {};
class ConfCollectingGameController : public ExplorationObject {};
class ConfCollectingGameTechBuild : public ExplorationObject {};
class ConfCollectingGameResBuild : public ExplorationObject {};

}  // namespace Game::Config
