/*
 * Registers the fair's 2D collider handler as an asset class and four methods of TwoLooks as
 * operations, then checks the rows of ConfFairGame.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "minigames/collider_handler_2d.h"
#include "minigames/fair_sheets.h"
#include "minigames/two_looks.h"

namespace assets {

void DescribeFair() {
  Classes::Add<Game::Logic::ColliderHandler::ColliderHandler2D>();
  using Game::Logic::TwoLooks;
  engine::Operations::Add<&TwoLooks::Show, &TwoLooks::ShowB, &TwoLooks::Destroy, &TwoLooks::Hide>();
  script::CheckRows<Game::Config::ConfFairGame>();
}

}  // namespace assets
