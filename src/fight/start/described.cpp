/*
 * Adds the normal, challenge and world boss openings to the described classes, in one call.
 */
#include "assets/class.h"
#include "engine/animation/animation.h"
#include "fight/start/challenge_fight_start_controller.h"
#include "fight/start/world_boss_fight_start_controller.h"

namespace assets {

void DescribeOpenings() {
  Classes::Add<NormalFightStartController, ChallengeFightStartController, WorldBossFightStartController>();
}

}  // namespace assets
