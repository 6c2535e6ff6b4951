#pragma once

#include <functional>

#include "common/log/mono_singleton.h"

namespace Game::Common {

/// Where code that is no component runs its routines.
class GameCoroutine : public MonoSingleton<GameCoroutine> {
 public:
  /// Runs the action `count` frames from now; inside the call for 0 or less.
  static engine::RoutineHandle WaitNextFrame(std::function<void()> triggerCallBack, int count);
  /// Cancels the action; no effect once it has run.
  static void CancelCoroutine(engine::RoutineHandle handle);
};

}  // namespace Game::Common
