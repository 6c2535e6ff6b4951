/*
 * Adds the survival game's controller, its base collider and the three kinds derived from it to
 * the asset classes.
 */
#include "assets/class.h"
#include "minigames/survival/survival_colliders.h"
#include "minigames/survival/survival_controller.h"

namespace assets {

void DescribeSurvivalGame() {
  using namespace Game::Logic::Survival;
  Classes::Add<SurvivalController, SurvivalBaseCollider, SurvivalPlayerCollider, SurvivalMonsterCollider,
               SurvivalSkillCollider>();
}

}  // namespace assets
