#pragma once

#include <unistd.h>

#include <csignal>

#include "script/host/lua_state.h"

namespace script {

/// Makes a script fail that takes too long while this lives: the texts of the game may loop, and the build must end and
/// name them. For programs that run no other scripts meanwhile.
class TimeLimit {
 public:
  static inline unsigned seconds = 10;

  TimeLimit() {
    std::signal(SIGALRM, [](int) { LuaState::Interrupt(); });
    alarm(seconds);
  }
  TimeLimit(const TimeLimit&) = delete;
  ~TimeLimit() {
    alarm(0);
    LuaState::Resume();
  }
};

}  // namespace script
