/*
 * Lists the row types of both families of exploration maps, Journey and CollectingGame, as one
 * span.
 */
#include "script/config/exploration_sheets.h"

#include "script/config/types_of.h"

namespace Game::Config {

std::span<const script::RowType* const> ExplorationSheets() {
  // Shared bases such as ExplorationObject are left out, since only the derived classes name
  // sheets. ExplorationState is listed itself because state_list holds it directly.
  return TypesOf<ConfJourneyNodeMap, ConfCollectingGameNodeMap, ExplorationState, ConfJourneyMap, ConfJourneyMonster,
                 ConfJourneyNPC, ConfJourneyPhysicalState, ConfCollectingGameMap, ConfCollectingGameMonster,
                 ConfCollectingGameNPC, ConfCollectingGamePhysicalState, ConfJourneyGoldenBox, ConfJourneyObstacle,
                 ConfJourneyObstacleController, ConfJourneyBuffstatue, ConfJourneyCamp, ConfJourneySpring,
                 ConfCollectingGameGoldenBox, ConfCollectingGameObstacle, ConfCollectingGameController,
                 ConfCollectingGameTechBuild, ConfCollectingGameResBuild>();
}

}  // namespace Game::Config
