#include "minigames/fair_sheets.h"

namespace assets {

void DescribeFair() {
  script::CheckRows<Game::Config::ConfFairGame>();
}

}  // namespace assets
