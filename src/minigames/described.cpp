#include "assets/class.h"
#include "minigames/collider_handler_2d.h"
#include "minigames/fair_sheets.h"

namespace assets {

void DescribeFair() {
  Classes::Add<Game::Logic::ColliderHandler::ColliderHandler2D>();
  script::CheckRows<Game::Config::ConfFairGame>();
}

}  // namespace assets
