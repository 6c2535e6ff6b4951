#pragma once

#include "engine/clock.h"

namespace Game::LocalService {

/// Fights go on for days: a moment is a double, in seconds of the game's clock.
inline double Now() {
  return engine::Clock::preciseTime();
}

}  // namespace Game::LocalService
