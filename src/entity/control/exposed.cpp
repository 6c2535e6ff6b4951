/*
 * Gives scripts the shake detector as a component, with its event, two fields and the methods to
 * pause, clear and trigger it.
 */
#include "entity/control/shake_motion_detector.h"
#include "script/host/binding.h"

namespace script {

void ExposeControllers(lua_State* lua) {
  using S = Game::Logic::Entity::ShakeMotionDetector;
  Class<S, engine::Component>(lua, "Game.Logic.Entity.ShakeMotionDetector")
      .Event<&S::NotifyShake>("NotifyShake")
      .Fields<&S::ShakeEventCD, &S::IsPaused>()
      .Methods<&S::Instance, &S::Pause, &S::Resume, &S::Clear, &S::TriggerShakeEvent, &S::ForceTriggerShakeEvent>();
}

}  // namespace script
