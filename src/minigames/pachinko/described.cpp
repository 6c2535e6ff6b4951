/*
 * Registers the components of the board and its tube with the asset classes and checks the level
 * row type for scripts. FakePachinkoBall is not listed; CreateFakeBall adds it to clones.
 */
#include "assets/class.h"
#include "engine/animation/animation.h"
#include "minigames/pachinko/fake_pachinko_manager.h"
#include "minigames/pachinko/pachinko_avatar.h"
#include "minigames/pachinko/pachinko_ball.h"
#include "minigames/pachinko/pachinko_level.h"
#include "minigames/pachinko/pachinko_manager.h"

namespace assets {

void DescribePachinko() {
  using namespace Game::Logic::Pachinko;
  Classes::Add<PachinkoManager, FakePachinkoManager, PachinkoBall, PachinkoAvatar>();
  script::CheckRows<Game::Config::ConfPachinkoLevel>();
}

}  // namespace assets
