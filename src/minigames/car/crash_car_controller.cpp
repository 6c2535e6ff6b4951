/*
 * Runs a round of the car game. SetMode comes first, since SpawnCar picks the idle sound by it and
 * SetCamera passes it on; SpawnCar then clones a car with its input off, and SetInputEnabled lets
 * it be driven. BasicInput reads the button flags kept here and sets isStarted in return. Fixed
 * steps watch for a loss, and isLose then stays set until Clear or the next SpawnCar.
 */
#include "minigames/car/crash_car_controller.h"

#include "engine/clock.h"
#include "engine/graphics/camera.h"
#include "engine/physics/vehicle.h"
#include "engine/scene/scene.h"
#include "minigames/car/basic_input.h"
#include "minigames/car/vehicle_camera.h"
#include "render/sound/sound_manager.h"

namespace Game::Logic::CrashCar {

using Common::Sound::SoundManager;

void CrashCarController::SetMode(int newMode) {
  mode = newMode;
  if (carMode) carMode->SetActive(mode == Motor || mode == Car);
}

void CrashCarController::SpawnCar(int index, Vector3 position, Vector3 angles) {
  const auto place = static_cast<std::size_t>(index);
  // An unknown index or an empty slot changes nothing. A car from before is not destroyed below,
  // so Clear belongs before a second spawn.
  if (index < 0 || place >= carPerfab.size() || !carPerfab[place]) return;
  curCar_ = &engine::Scene::Clone(*carPerfab[place], levelRoot.get());
  curCar_->transform().localPosition = position;
  curCar_->transform().SetLocalEulerAngles(angles);
  curCar_->SetActive(true);
  vehicle_ = curCar_->Get<engine::Vehicle>();
  const std::string& idle = mode == Car ? carIdleSoundName : motorIdleSoundName;
  if (!idle.empty()) SoundManager::GetInstance().PlaySound(idle);
  isLose = false;
  SetInputEnabled(false);
}

void CrashCarController::SetCamera(Vector3 position, Vector3 angles) {
  // The camera needs a car to follow, so this does nothing before SpawnCar.
  if (!curCar_ || !carCamera) return;
  carCamera->transform().localPosition = position;
  carCamera->transform().SetLocalEulerAngles(angles);
  auto* const follower = carCamera->object().Get<VehicleCamera>();
  if (!follower) return;
  follower->target = &curCar_->transform();
  follower->mode = mode;
  // Comes last, so that it can work with the new target and mode.
  follower->Initialize();
}

void CrashCarController::SetInputEnabled(bool enabled) {
  auto* const input = curCar_ ? curCar_->Get<BasicInput>() : nullptr;
  if (input) input->isEnabled = enabled;
}

/// Compares as scripts count, who have no short numbers: 0.1f is a little more than 0.1.
void CrashCarController::Press(bool& button, double value) {
  if (curCar_) button = value > 0.1;
}
void CrashCarController::SetLeft(float value) {
  // Left arrives as a negative value: -0.5 becomes 0.5 and counts as held, while 0.5 releases the
  // button.
  Press(isLeftPress, -double{value});
}
void CrashCarController::SetRight(float value) {
  Press(isRightPress, value);
}
void CrashCarController::SetAccele(float value) {
  Press(isAcclePress, value);
}
void CrashCarController::SetBrake(float value) {
  Press(isBrakePress, value);
}

float CrashCarController::GetSpeed() const {
  return vehicle_ ? vehicle_->velMag() : 0;
}

void CrashCarController::OnFixedUpdate() {
  if (!curCar_ || !vehicle_) return;
  // Adds up the time while a condition holds and drops it to zero once it breaks; true only when
  // the sum has passed the limit.
  const auto lasts = [](float& seconds, bool goesOn, float most) {
    seconds = goesOn ? seconds + engine::Clock::kFixedStep : 0;
    return seconds > most;
  };
  const bool isLow = curCar_->transform().localPosition.y < loseValue;
  const bool hasFallen = mode == Motor && lasts(lying_, vehicle_->fallen(), delayTimeByFall);
  // Waiting before the first throttle does not count. The threshold is compared with sqrVelMag,
  // not with the velMag that GetSpeed returns. The result is stored first, so the timer runs on
  // even when another reason already holds.
  const bool stands = lasts(standing_, isStarted && vehicle_->sqrVelMag() < speedThreshold, loseTime);
  if (isLow || hasFallen || stands) isLose = true;
}

void CrashCarController::StopSound() {
  auto* const sounds = SoundManager::Find();
  // Both sounds are stopped, because mode may have changed since the car was spawned.
  for (const std::string& idle : {carIdleSoundName, motorIdleSoundName}) {
    if (sounds && !idle.empty()) sounds->StopSound(idle);
  }
}

void CrashCarController::Clear() {
  StopSound();
  lying_ = standing_ = 0;
  isStarted = isLose = isLeftPress = isRightPress = isAcclePress = isBrakePress = false;
  // Has to come while curCar_ is still set, since the input is found through it.
  SetInputEnabled(false);
  if (curCar_) curCar_->Destroy();
  curCar_ = nullptr;
  vehicle_ = nullptr;
}
void CrashCarController::OnDestroy() {
  StopSound();  // nobody else would
}

}  // namespace Game::Logic::CrashCar
