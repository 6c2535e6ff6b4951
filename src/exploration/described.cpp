#include "assets/class.h"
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
}

}  // namespace assets
