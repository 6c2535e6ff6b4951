#pragma once

#include <optional>
#include <string_view>
#include <type_traits>

#include "engine/log.h"
#include "script/host/convert.h"
#include "script/host/lua_state.h"

namespace script {

/// Whether the call went well, or what it returned; nothing when it failed.
template <class R>
struct ResultOf {
  using Type = std::optional<R>;
};
template <>
struct ResultOf<void> {
  using Type = bool;
};
template <class R>
using Result = typename ResultOf<R>::Type;

/// The one result of a finished call. Nil is R's default; nothing, and a line in the log, for a value that is no R.
template <class R>
std::optional<R> TakeResult(lua_State* lua) try {
  return lua_isnil(lua, -1) ? R() : Convert<R>::Read(lua, -1);
} catch (const std::exception& failure) {
  engine::Log::Error(std::string("the result of a script function: ") + failure.what());
  return std::nullopt;
}

/// Calls the function on top of the stack, which has `selves` arguments above it already. Failures are logged. The
/// caller restores the stack.
template <class R, class... Args>
Result<R> CallTop(LuaState& state, int selves, Args&&... args) {
  constexpr int kArguments = sizeof...(args);
  lua_State* lua = state.L();
  NeedRoom(lua, kArguments + 4);
  lua_pushcfunction(lua, ErrorHandler);
  lua_insert(lua, -2 - selves);
  const int handler = lua_absindex(lua, -2 - selves);
  (Push(lua, std::forward<Args>(args)), ...);
  const bool done = state.PCall(selves + kArguments, std::is_void_v<R> ? 0 : 1, handler) == 0;
  if constexpr (std::is_void_v<R>) {
    return done;
  } else {
    return done ? TakeResult<R>(lua) : std::nullopt;
  }
}

/// Pushes what a path such as "GameDataMgr.GuaJiMgr.m_siteId" leads to, nil when it leads nowhere. With a colon before
/// the last name the table it was found in follows, as the function's first argument; returns how many such there are.
int PushPath(lua_State* lua, std::string_view path);

/// The interpreter that runs now; null when there is none.
LuaState* RunningState();

/// Calls a script function by its path: Call<bool>("GameDataMgr.GuaJiMgr:IsInGuajiBattle"). A missing function counts
/// as a failure, which is logged; without an interpreter nothing happens.
template <class R = void, class... Args>
Result<R> Call(std::string_view path, Args&&... args) {
  LuaState* state = RunningState();
  if (!state) return Result<R>();
  StackGuard guard(*state);
  const int selves = PushPath(state->L(), path);
  return CallTop<R>(*state, selves, std::forward<Args>(args)...);
}

/// Whether a path leads to a function.
bool HasFunction(std::string_view path);

}  // namespace script
