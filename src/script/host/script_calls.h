#pragma once

#include <functional>
#include <vector>

struct lua_State;

namespace script {

/// Knows whether scripts are running, and holds back what must not happen meanwhile, such as closing their interpreter.
class ScriptCalls {
 public:
  /// At once when no script is running; otherwise in this frame's LuaInstance::Update, or the next one that no script
  /// is part of. In the order of asking.
  static void WhenIdle(std::function<void()> action);
  static void RunWaiting();
  static bool running() { return depth_ > 0; }

  /// lua_pcall; every way into scripts leads through here.
  static int Call(lua_State* lua, int arguments, int results, int handler);

 private:
  static inline int depth_ = 0;
  static inline std::vector<std::function<void()>> waiting_;
};

}  // namespace script
