/*
 * Makes the car game's components known to the asset side and adds the level's win effect as an
 * operation. The car module passes this function on as its describe hook.
 */
#include "assets/class.h"
#include "engine/graphics/camera.h"
#include "engine/scene/operations.h"
#include "minigames/car/basic_input.h"
#include "minigames/car/crash_car_controller.h"
#include "minigames/car/crash_car_level_control.h"
#include "minigames/car/vehicle_camera.h"
#include "render/effects/effect_controller.h"
#include "world/navigation/contact_relays.h"

namespace assets {

void DescribeCarGame() {
  using namespace Game::Logic::CrashCar;
  Classes::Add<VehicleCamera, BasicInput, CrashCarController, CrashCarLevelControl, CarCrashSound>();
  engine::Operations::Add<&CrashCarLevelControl::PlayWinEffect>();
}

}  // namespace assets
