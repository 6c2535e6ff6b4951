/*
 * Binds the car game's controller, level settings and crash sound to Lua, each as a class based on
 * Component. The static instance pointers are bound as well, so scripts can reach the present
 * controller and level through the class.
 */
#include "engine/graphics/camera.h"
#include "minigames/car/crash_car_controller.h"
#include "minigames/car/crash_car_level_control.h"
#include "render/effects/effect_controller.h"
#include "script/host/binding.h"
#include "world/navigation/contact_relays.h"

namespace script {

void ExposeCarGame(lua_State* lua) {
  using namespace Game::Logic::CrashCar;
  using engine::Component;
  using C = CrashCarController;
  // The current vehicle is private in the controller and bound through its getter alone, so
  // scripts can read it but not assign it.
  Class<C, Component>(lua, "Game.Logic.CrashCar.CrashCarController")
      .Fields<&C::instance, &C::carMode, &C::motorMode, &C::carCamera, &C::motorCamera, &C::carPerfab, &C::levelRoot,
              &C::effectRoot, &C::mode, &C::parameter, &C::isLeftPress, &C::isRightPress, &C::isAcclePress,
              &C::isBrakePress, &C::loseValue, &C::delayTimeByFall, &C::carIdleSoundName, &C::motorIdleSoundName,
              &C::loseTime, &C::speedThreshold, &C::isLose, &C::isStarted>()
      .Methods<&C::SetMode, &C::SpawnCar, &C::SetCamera, &C::SetInputEnabled, &C::SetLeft, &C::SetRight, &C::SetAccele,
               &C::SetBrake, &C::GetSpeed, &C::SetLoseValue, &C::StopSound, &C::Clear>()
      .Properties<&C::curCar>();
  using L = CrashCarLevelControl;
  // The win effect goes through a getter and a setter because scripts handle a plain
  // EffectController, while the level holds it in an engine::Ptr.
  Class<L, Component>(lua, "Game.Logic.CrashCar.CrashCarLevelControl")
      .Fields<&L::instance, &L::winTrigger, &L::loseY, &L::carIndex, &L::type, &L::initPos, &L::initAngel,
              &L::cameraInitPos, &L::cameraInitAngle, &L::winRoot, &L::endCamera>()
      .Property<[](const L& level) { return level.winControl.get(); },
                [](L& level, EffectController* effect) { level.winControl = engine::Ptr(effect); }>("winControl")
      .Methods<&L::PlayEffectController, &L::PlayWinEffect>();
  using S = CarCrashSound;
  // Both methods are static and take the sound's name, so they do not use the component's own
  // soundName.
  Class<S, Component>(lua, "Game.Logic.CrashCar.CarCrashSound")
      .Fields<&S::soundName>()
      .Methods<&S::PlaySound, &S::StopSound>();
}

}  // namespace script
