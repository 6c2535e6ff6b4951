#include "assets/class.h"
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
}

}  // namespace assets
