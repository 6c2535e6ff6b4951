/*
 * In each fixed step, turns held keys and the controller's button flags into throttle, brake and
 * steering for the vehicle on the same object. This needs isEnabled, which starts off and is
 * switched by the controller. Without a controller the keys still work.
 */
#include "minigames/car/basic_input.h"

#include "engine/device/input.h"
#include "engine/physics/vehicle.h"
#include "minigames/car/crash_car_controller.h"

namespace Game::Logic::CrashCar {

using engine::Input;

void BasicInput::OnStart() {
  vehicle_ = object().Get<engine::Vehicle>();
}

void BasicInput::OnFixedUpdate() {
  if (!isEnabled || !vehicle_) return;
  CrashCarController* const game = CrashCarController::instance.get();
  const auto isHeld = [game](int key, int arrow, bool CrashCarController::*button) {
    return Input::Held(key) || Input::Held(arrow) || (game && game->*button);
  };
  const bool accelerates = isHeld('w', Input::kUpArrow, &CrashCarController::isAcclePress);
  vehicle_->SetAccel(accelerates ? accel : 0);
  // The controller counts standing still as a loss only from here on.
  if (accelerates && game) game->isStarted = true;

  const bool brakes = isHeld('s', Input::kDownArrow, &CrashCarController::isBrakePress);
  // Where the throttle axis also brakes, the brake key is not used: an accelInput of -0.4 gives a
  // brake of 0.4.
  vehicle_->brakeInput = vehicle_->accelAxisIsBrake ? engine::Within(-vehicle_->accelInput, 0, 1)
                         : brakes                   ? engine::Within(brake, -1, 1)
                                                    : 0;

  const bool left = isHeld('a', Input::kLeftArrow, &CrashCarController::isLeftPress);
  const bool right = isHeld('d', Input::kRightArrow, &CrashCarController::isRightPress);
  // Left wins when both sides are held.
  vehicle_->steerInput = left ? engine::Within(-steer, -1, 1) : right ? engine::Within(steer, -1, 1) : 0;
}

}  // namespace Game::Logic::CrashCar
