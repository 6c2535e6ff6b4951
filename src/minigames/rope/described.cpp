/*
 * Registers the three components of the rope game with Classes, and two of their methods, Reset
 * and TriggerEffect, with Operations.
 */
#include "assets/class.h"
#include "engine/graphics/camera.h"
#include "engine/scene/operations.h"
#include "minigames/rope/draw_rope_control.h"
#include "minigames/rope/draw_rope_level_control.h"
#include "minigames/rope/draw_rope_trap_object.h"
#include "render/effects/effect_controller.h"
#include "world/navigation/contact_relays.h"

namespace assets {

void DescribeRopeGame() {
  using namespace Game::Logic::DrawRope;
  Classes::Add<DrawRopeControl, DrawRopeLevelControl, DrawRopeTrapObject>();
  engine::Operations::Add<&DrawRopeControl::Reset, &DrawRopeTrapObject::TriggerEffect>();
}

}  // namespace assets
