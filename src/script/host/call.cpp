/*
 * Walks a dotted path on the Lua stack, starting from the globals table and dropping each table
 * once the next value has been read from it; HasFunction restores the stack with a StackGuard.
 */
#include "script/host/call.h"

#include "script/host/lua_instance.h"

namespace script {

int PushPath(lua_State* lua, std::string_view path) {
  NeedRoom(lua, 4);
  lua_rawgeti(lua, LUA_REGISTRYINDEX, LUA_RIDX_GLOBALS);
  for (bool method = false;;) {
    const std::size_t end = path.find_first_of(".:");
    ReadField(lua, -1, std::string(path.substr(0, end)).c_str());
    if (end == path.npos) {
      if (method) {
        lua_insert(lua, -2);  // the function, then the table that it was found in
      } else {
        lua_remove(lua, -2);
      }
      return method;
    }
    lua_remove(lua, -2);
    method = path[end] == ':';
    path.remove_prefix(end + 1);
  }
}

LuaState* RunningState() {
  return LuaInstance::HasInstance() ? LuaInstance::Instance().Get() : nullptr;
}

bool HasFunction(std::string_view path) {
  LuaState* state = RunningState();
  if (!state) return false;
  StackGuard guard(*state);
  // Without a colon PushPath returns 0 and the function is at -1; with one it returns 1 and the
  // table lies above it, so -2.
  return state->IsFunction(-1 - PushPath(state->L(), path));
}

}  // namespace script
