#pragma once

#include <lua.hpp>

#include <functional>
#include <vector>

#include "script/host/lua_state.h"

namespace script {

/// Knows whether a script is asking, finalizers included, and holds back what must not happen before it has returned,
/// such as closing its interpreter.
class ScriptCalls {
 public:
  /// Calls at once when no script is asking; otherwise in this frame's LuaInstance::Update, or the next one that no
  /// script is part of. In the order of asking.
  static void WhenIdle(std::function<void()> action);
  static void RunWaiting();

  /// Lives while host code runs for a script, or for one of its coroutines, whose stack is the interpreter's meanwhile.
  /// Every way from scripts to the host leads through one.
  class Asking {
   public:
    explicit Asking(lua_State* lua) : state_(**static_cast<LuaState**>(lua_getextraspace(lua))), outer_(state_.lua_) {
      if (outer_) state_.lua_ = lua;
      ++depth_;
    }
    Asking(const Asking&) = delete;
    Asking& operator=(const Asking&) = delete;
    ~Asking() {
      --depth_;
      state_.lua_ = outer_;
    }

   private:
    LuaState& state_;
    lua_State* outer_;  // null while the interpreter closes
  };

 private:
  static inline int depth_ = 0;
  static inline std::vector<std::function<void()>> waiting_;
};

}  // namespace script
