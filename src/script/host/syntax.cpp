/*
 * Compiles the text in a throwaway interpreter without running it; "t" refuses bytecode, "@" marks
 * the name as a file's.
 */
#include "script/host/syntax.h"

#include <lua.hpp>
#include <memory>

std::string script::SyntaxError(const std::string& name, std::string_view text) {
  const std::unique_ptr<lua_State, decltype(&lua_close)> lua(luaL_newstate(), lua_close);
  if (luaL_loadbufferx(lua.get(), text.data(), text.size(), ("@" + name).c_str(), "t") == LUA_OK) return {};
  return lua_tostring(lua.get(), -1);
}
