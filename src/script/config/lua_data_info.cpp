/*
 * Wraps a script table taken from the stack and lists the keys that its field "keys" names. Both
 * listings share one traversal and differ in the value type they accept.
 */
#include "script/config/lua_data_info.h"

#include "common/log/game_debug_log.h"
#include "script/host/stack.h"

namespace script {
namespace {

/// Visits the entries of the field "keys".
template <class Visit>
void EachKey(const Reference& table, Visit visit) {
  LuaState* state = table.state();
  if (!state) return;
  StackGuard guard(*state);
  lua_State* lua = state->L();
  NeedRoom(lua, 5);
  lua_rawgeti(lua, LUA_REGISTRYINDEX, table.id());
  ReadField(lua, -1, "keys");
  if (!lua_istable(lua, -1)) return;
  // The pop removes the value and leaves the key, from which lua_next continues.
  for (lua_pushnil(lua); lua_next(lua, -2); lua_pop(lua, 1)) visit(lua);
}

}  // namespace

LuaDataInfo::LuaDataInfo(LuaState& state) {
  if (state.IsTable(-1)) {
    table_ = Reference(state.L(), -1);
  } else {
    Game::Common::GameDebugLog::LogError("LuaDataInfo->The class can only used for Table!");
  }
}

std::vector<int> LuaDataInfo::GetIntKeys() const {
  std::vector<int> keys;
  EachKey(table_, [&](lua_State* lua) {
    // The exact type is tested, so from {1001, "12"} this takes 1001, while the text "12" goes to
    // GetStringKeys.
    if (lua_type(lua, -1) == LUA_TNUMBER) keys.push_back(static_cast<int>(WholeAt(lua, -1)));
  });
  return keys;
}
std::vector<std::string> LuaDataInfo::GetStringKeys() const {
  std::vector<std::string> keys;
  EachKey(table_, [&](lua_State* lua) {
    if (lua_type(lua, -1) == LUA_TSTRING) keys.push_back(TextAt(lua, -1));
  });
  return keys;
}

void LuaDataInfo::Dispose() {
  // Callers may still hold nested handles, so these are disposed of too, not just forgotten.
  for (auto& [key, child] : childInfoIntDic_) child->Dispose();
  for (auto& [key, child] : childInfoStrDic_) child->Dispose();
  childInfoIntDic_.clear();
  childInfoStrDic_.clear();
  table_ = Reference();
}

}  // namespace script
