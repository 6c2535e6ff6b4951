/*
 * Writes an animation request as one line of name and value pairs; onEnd appears only as whether a
 * callback is set, and isPet is left out.
 */
#include "entity/animation_parameter.h"

#include "core/value.h"

namespace Game::Logic::Entity {

std::string AnimationParameter::ToString() const {
  const auto write = [](const core::Value& value) { return value.ToString(); };
  return "name " + name + " transitionSeconds " + write(transitionSeconds) + " speed " + write(speed) + " restart " +
         write(restart) + " clearQueue " + write(clearQueue) + " playSeconds " + write(playSeconds) + " startTime " +
         write(startTime) + " onEnd " + write(static_cast<bool>(onEnd));
}

}  // namespace Game::Logic::Entity
