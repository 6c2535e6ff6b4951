/*
 * Reads and loads script values for the host. Tables without a metatable are read directly; any
 * other value goes through a protected call, because its metamethods may fail. Load tries the
 * short way for plain tables before it compiles.
 */
#include "script/host/stack.h"

#include "script/host/plain_table.h"

namespace script {

std::string TextAt(lua_State* lua, int index) {
  switch (lua_type(lua, index)) {
    case LUA_TSTRING: {
      std::size_t size = 0;
      const char* text = lua_tolstring(lua, index, &size);
      return {text, size};
    }
    case LUA_TNUMBER: {
      int isWhole = 0;
      const lua_Integer whole = lua_tointegerx(lua, index, &isWhole);
      if (isWhole) return std::to_string(whole);  // also that of 6 / 2, which the interpreter writes as "3.0"
      // Converted in place, a key would end a traversal.
      NeedRoom(lua, 1);
      lua_pushvalue(lua, index);
      std::size_t size = 0;
      const char* text = lua_tolstring(lua, -1, &size);
      std::string copy(text, size);
      lua_pop(lua, 1);
      return copy;
    }
    default:
      return {};
  }
}

void ReadField(lua_State* lua, int index, const char* name) {
  if (IsPlainTable(lua, index)) {
    lua_getfield(lua, index, name);
    return;
  }
  // The key pushed next would shift a relative index: a value at -1 is at -2 afterwards.
  index = lua_absindex(lua, index);
  lua_pushstring(lua, name);
  if (ReadKey(lua, index)) return;
  // The error lies where the value should be, and nil takes its place.
  lua_pop(lua, 1);
  lua_pushnil(lua);
}

bool ReadKey(lua_State* lua, int index) {
  if (IsPlainTable(lua, index)) {
    lua_rawget(lua, index);
    return true;
  }
  index = lua_absindex(lua, index);
  // lua_gettable may raise an error here, so it runs inside a function that lua_pcall can call.
  lua_pushcfunction(lua, [](lua_State* l) {
    lua_gettable(l, 1);
    return 1;
  });
  lua_pushvalue(lua, index);
  lua_rotate(lua, -3, 2);  // function, table, key
  return lua_pcall(lua, 2, 1, 0) == LUA_OK;
}

bool Load(lua_State* lua, std::string_view text, const char* name) {
  // PushPlainTable pushes nothing when it fails, so the compiler finds the stack unchanged; "t"
  // refuses binary code.
  return PushPlainTable(lua, text) || luaL_loadbufferx(lua, text.data(), text.size(), name, "t") == LUA_OK;
}

void PushWeakTable(lua_State* lua, const char* what, int fields) {
  lua_createtable(lua, 0, fields);
  lua_createtable(lua, 0, 1);
  lua_pushstring(lua, what);
  lua_setfield(lua, -2, "__mode");
  lua_setmetatable(lua, -2);
}

int ErrorHandler(lua_State* lua) {
  const char* message = luaL_tolstring(lua, 1, nullptr);
  // Level 1 leaves this handler out of the traceback.
  luaL_traceback(lua, lua, message, 1);
  return 1;
}

}  // namespace script
