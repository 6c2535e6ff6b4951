#include "script/host/call.h"

#include "script/host/lua_instance.h"

namespace script {

int PushPath(lua_State* lua, const char* path) {
  NeedRoom(lua, 4);
  lua_rawgeti(lua, LUA_REGISTRYINDEX, LUA_RIDX_GLOBALS);
  for (const char* at = path;;) {
    const std::size_t length = std::strcspn(at, ".:");
    const std::string name(at, length);
    ReadField(lua, -1, name.c_str());
    if (at[length] == '\0') {
      const bool method = at != path && at[-1] == ':';
      if (!method) {
        lua_remove(lua, -2);
        return 0;
      }
      lua_insert(lua, -2);  // function, then the table that it was found in
      return 1;
    }
    lua_remove(lua, -2);
    at += length + 1;
  }
}

LuaState* RunningState() {
  return LuaInstance::HasInstance() ? LuaInstance::Instance().Get() : nullptr;
}

bool HasFunction(const char* path) {
  LuaState* state = RunningState();
  if (!state) return false;
  StackGuard guard(*state);
  return state->IsFunction(-1 - PushPath(state->L(), path));
}

}  // namespace script
