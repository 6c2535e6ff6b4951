#pragma once

#include "script/config/lua_data_manager.h"
#include "script/host/convert.h"

namespace script {

/// Scripts have the rows of sheets as tables of their own: an operation that takes a row gets the host's one with the
/// same id. Null for nil, and for a table without an id.
template <std::derived_from<LuaRow> T>
struct Convert<Row<T>> {
  using Id = std::remove_cvref_t<decltype(std::declval<const T&>().id())>;

  static Row<T> Read(lua_State* lua, int index) {
    if (IsNil(lua, index)) return nullptr;
    if (!lua_istable(lua, index)) Refuse(lua, index, "a row of a sheet");
    lua_getfield(lua, index, "id");
    const auto id = Convert<std::optional<Id>>::Read(lua, -1);
    lua_pop(lua, 1);
    return id ? FindRow<T>(*id) : nullptr;
  }
  static bool Fits(lua_State* lua, int index) { return lua_istable(lua, index) || IsNil(lua, index); }
};

}  // namespace script
