#pragma once

#include <lua.hpp>

#include <cmath>
#include <cstdint>

#include "core/value.h"

/// What the host needs of the interpreter's own interface, in a form that never raises a script error: one that
/// unwound host code could be swallowed on its way. For the script folder only.
namespace script {

/// Cut towards zero; 0 for what is not a number, the nearest end for what is too large.
inline std::int64_t Whole(double number) {
  constexpr double kEnd = 9223372036854775808.0;
  if (number >= kEnd) return INT64_MAX;
  return number > -kEnd ? static_cast<std::int64_t>(number) : std::isnan(number) ? 0 : INT64_MIN;
}
inline std::int64_t WholeAt(lua_State* lua, int index) {
  int exact = 0;
  const lua_Integer value = lua_tointegerx(lua, index, &exact);
  return exact ? value : Whole(lua_tonumber(lua, index));
}

inline void NeedRoom(lua_State* lua, int values) {
  if (!lua_checkstack(lua, values)) throw core::BadValue("the script stack is full");
}

/// Returns the text at `index`, a number's too; an empty one for everything else.
std::string TextAt(lua_State* lua, int index);

/// Whether fields of the value can be read and written without running anything.
inline bool IsPlainTable(lua_State* lua, int index) {
  if (lua_type(lua, index) != LUA_TTABLE) return false;
  if (!lua_getmetatable(lua, index)) return true;
  lua_pop(lua, 1);
  return false;
}

/// Pushes the field; nil when the value has no fields or its metamethod fails.
void ReadField(lua_State* lua, int index, const char* name);
/// Replaces the key on top; by the error when there is one.
bool ReadKey(lua_State* lua, int index);

/// Pushes a table that does not keep its keys ("k") or values ("v") alive, with room for so many fields.
void PushWeakTable(lua_State* lua, const char* what, int fields = 0);

/// Adds a traceback to the error.
int ErrorHandler(lua_State* lua);

/// Pushes the function of source text; for a faulty one returns false, with the interpreter's message in its place.
bool Load(lua_State* lua, std::string_view text, const char* name);

/// Makes modules come from `ModuleSource`, and source text the only form of code.
void InstallLoader(lua_State* lua);
/// Makes finalizers of scripts something that can be interrupted.
void InstallFinalizers(lua_State* lua);

}  // namespace script
