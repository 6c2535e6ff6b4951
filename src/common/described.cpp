/*
 * Registers three game classes with the asset class list in a single call.
 */
#include "assets/class.h"
#include "common/calculate_verts_and_tris.h"
#include "common/objects/target_became.h"
#include "common/time/frame_delay_action.h"

namespace assets {

void DescribeCommon() {
  Classes::Add<Game::Utility::CalculateVertsAndTris, Game::Common::FrameDelayAction, Game::Common::TargetBecame>();
}

}  // namespace assets
