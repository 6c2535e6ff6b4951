/*
 * Runs the joined steps from first to last, telling notices after each from a list emptied
 * beforehand, so handlers may add more.
 */
#include "engine/animation/systems.h"

namespace engine {

void Systems::Run(Place first, Place last) {
  for (int place = first; place <= last; ++place) {
    if (steps_[place]) steps_[place]();
    if (notices_.empty()) continue;
    for (const Delegate<>& notice : std::exchange(notices_, {})) {
      Guard("telling what has moved", [&] { notice(); });
    }
  }
}

}  // namespace engine
