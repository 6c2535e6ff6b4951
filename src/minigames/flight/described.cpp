/*
 * Registers the flight game's components as asset classes and three of their methods as
 * operations. DrawFlyObstacle is absent because it is abstract: only the moving and the turning
 * obstacle can be created from it.
 */
#include "assets/class.h"
#include "engine/scene/operations.h"
#include "minigames/flight/draw_fly_controller.h"
#include "minigames/flight/draw_fly_gun_object.h"
#include "minigames/flight/draw_fly_move_object.h"
#include "render/effects/effect_controller.h"
#include "world/navigation/contact_relays.h"

namespace assets {

void DescribeFlightGame() {
  using namespace Game::Logic::DrawFly;
  Classes::Add<DrawFlyController, DrawFlyInitPos, DrawFlyTrapObject, DrawFlyFightObject>();
  Classes::Add<DrawFlyGunObject, DrawFlyBulletObject, DrawFlyMoveObject, DrawFlyRotateObject>();
  engine::Operations::Add<&DrawFlyController::SetTrigger, &DrawFlyTrapObject::SetTrigger, &DrawFlyGunObject::Fire>();
}

}  // namespace assets
