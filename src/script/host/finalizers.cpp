#include "script/host/lua_state.h"
#include "script/host/stack.h"

/// The interpreter lets nothing interrupt a finalizer. So an object of a script has none of its own but a companion,
/// which is there as long as the object is, and then runs the script's finalizer as a coroutine.
namespace script {
namespace {

constexpr char kCompanions = 0;  // the address names the list in the registry

/// The companion's own finalizer.
int Finalize(lua_State* lua) {
  lua_settop(lua, 1);
  lua_getiuservalue(lua, 1, 1);
  lua_rawgetp(lua, LUA_REGISTRYINDEX, &kCompanions);
  lua_pushvalue(lua, 2);
  lua_pushnil(lua);
  lua_rawset(lua, 3);  // an object that finds a new place to live may get another one
  if (luaL_getmetafield(lua, 2, "__gc") == LUA_TNIL) return 0;
  lua_State* const inner = lua_newthread(lua);
  lua_pushvalue(lua, 4);
  lua_pushvalue(lua, 2);
  lua_xmove(lua, inner, 2);
  const LuaState::Running running(lua, inner);
  int results = 0;
  if (lua_resume(inner, lua, 1, &results) <= LUA_YIELD) return 0;
  lua_xmove(inner, lua, 1);
  return lua_error(lua);
}

/// Pushes a new companion for the object at index 1.
void PushCompanion(lua_State* lua) {
  lua_newuserdatauv(lua, 0, 1);
  lua_pushvalue(lua, 1);
  lua_setiuservalue(lua, -2, 1);
  if (luaL_newmetatable(lua, "companion")) {
    lua_pushcfunction(lua, Finalize);
    lua_setfield(lua, -2, "__gc");
  }
  lua_setmetatable(lua, -2);
}

/// As the library's own. Carries "__gc".
int SetMetatableOf(lua_State* lua) {
  luaL_checktype(lua, 1, LUA_TTABLE);
  luaL_argexpected(lua, lua_isnil(lua, 2) || lua_istable(lua, 2), 2, "nil or table");
  if (luaL_getmetafield(lua, 1, "__metatable") != LUA_TNIL)
    return luaL_error(lua, "cannot change a protected metatable");
  LuaState::Of(lua).reader->ForgetAll();
  lua_settop(lua, 2);
  lua_pushvalue(lua, lua_upvalueindex(1));
  if (lua_isnil(lua, 2) || lua_rawget(lua, 2) == LUA_TNIL) {
    lua_settop(lua, 2);
    lua_setmetatable(lua, 1);
    return 1;
  }
  const auto setFinalizer = [lua](int value) {  // so that the interpreter does not see it
    lua_pushvalue(lua, lua_upvalueindex(1));
    lua_pushvalue(lua, value);
    lua_rawset(lua, 2);
  };
  lua_pushnil(lua);
  setFinalizer(4);
  lua_pushvalue(lua, 2);
  lua_setmetatable(lua, 1);
  setFinalizer(3);
  lua_rawgetp(lua, LUA_REGISTRYINDEX, &kCompanions);
  lua_pushvalue(lua, 1);
  if (lua_rawget(lua, 5) == LUA_TNIL) {
    lua_pushvalue(lua, 1);
    PushCompanion(lua);
    lua_rawset(lua, 5);
  }
  lua_settop(lua, 1);
  return 1;
}

}  // namespace

void InstallFinalizers(lua_State* lua) {
  PushWeakTable(lua, "k");
  lua_rawsetp(lua, LUA_REGISTRYINDEX, &kCompanions);
  lua_pushliteral(lua, "__gc");
  lua_pushcclosure(lua, SetMetatableOf, 1);
  lua_setglobal(lua, "setmetatable");
}

}  // namespace script
