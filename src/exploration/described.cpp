/*
 * Registers the exploration components with the class registry, and the board's drawing methods as
 * operations.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "exploration/board/lk_hex_grid_drawer.h"
#include "exploration/collecting/collecting_game.h"
#include "exploration/journey/journey.h"

namespace assets {

void DescribeExploration() {
  using namespace Game::Logic;
  using namespace Game::Logic::Exploration;
  Classes::Add<Journey::JourneyEventHandle, CollectingGame::CollectingGameEventHandle, JourneyMapConfig,
               CollectingGame::CollectingGameMapConfig, HexGridDrawer, LkHexGridDrawer, HexCell, HexMesh,
               HexOutlineMesh, LkHexOutlineMesh>();
  using Board = LkHexGridDrawer;
  // All four take no arguments and return nothing. The two that repaint have something to paint
  // only after Refresh has made the labels.
  engine::Operations::Add<&Board::Refresh, &Board::Clear, &Board::RefreshFog, &Board::RefreshInteraction>();
}

}  // namespace assets
