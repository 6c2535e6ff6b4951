/*
 * Adds the three controller components to the classes that assets know, in one call that the
 * module record passes on.
 */
#include "assets/class.h"
#include "entity/control/person_controller.h"
#include "entity/control/shake_motion_detector.h"
#include "entity/control/user_controller.h"

namespace assets {

void DescribeControllers() {
  using namespace Game::Logic::Entity;
  Classes::Add<UserController, PersonController, ShakeMotionDetector>();
}

}  // namespace assets
