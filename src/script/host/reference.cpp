/*
 * Holds values in the interpreter's registry under an id, and each copy gets an id of its own.
 */
#include "script/host/reference.h"

#include "script/host/stack.h"

namespace script {

Reference::Reference(lua_State* lua, int index) : state_(&LuaState::Of(lua)) {
  NeedRoom(lua, 2);
  lua_pushvalue(lua, index);
  // For nil, luaL_ref returns -1, so such a Reference counts as empty.
  id_ = luaL_ref(lua, LUA_REGISTRYINDEX);
}

Reference Reference::NewTable(LuaState& state) {
  state.CreateTable(0, 0);
  Reference table(state.L(), -1);
  state.Pop(1);
  return table;
}

Reference Reference::Copy() const {
  LuaState* open = state();
  if (!open) return {};
  open->PushReference(id_);
  Reference copy(open->L(), -1);
  open->Pop(1);
  return copy;
}

}  // namespace script
