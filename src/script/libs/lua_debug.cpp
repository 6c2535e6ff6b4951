/*
 * Gives scripts the LuaDebug functions, which log their last argument together with the calling
 * line. Each is an instance of Log for one log function, and builds the text only while logging is
 * enabled.
 */
#include "common/log/game_debug_log.h"
#include "script/libs/libraries.h"

namespace script {
namespace {

using Game::Common::GameDebugLog;

/// The value on top as a text, with where the script stands that logs it.
std::string GetLogInfo(lua_State* lua) {
  LuaState& state = LuaState::Of(lua);
  // Tables, functions, full userdata and threads come after strings in Lua's type numbers; their
  // text is pushed on top of them.
  if (state.Type(-1) > LUA_TSTRING) luaL_tolstring(lua, -1, nullptr);  // as `print` shows it
  const core::Value message = state.GetObject(-1);
  if (message.isNil()) {
    GameDebugLog::LogError("call LuaDebugError: " + std::string(LuaState::TypeName(state.Type(-1))) + " stack:\n" +
                           state.ConstructString());
    return "";
  }
  std::string where;
  lua_Debug at;
  // Level 0 is the log function itself, level 1 the script function that called it.
  if (lua_getstack(lua, 1, &at) && lua_getinfo(lua, "Sl", &at)) where = at.source + std::to_string(at.currentline);
  return message.ToString() + "\n" + where + "\nStackInfo:\n";
}

template <void (*log)(std::string_view)>
int Log(lua_State* lua) {
  if (GameDebugLog::enableLog && lua_gettop(lua) > 0) log(GetLogInfo(lua));
  return 0;
}

}  // namespace

void AddLuaDebug(lua_State* lua) {
  Library(lua, "LuaDebug")
      .Plain<Log<GameDebugLog::Log>>("Log")
      .Plain<Log<GameDebugLog::LogWarning>>("LogWarning")
      .Plain<Log<GameDebugLog::LogError>>("LogError");
}

}  // namespace script
