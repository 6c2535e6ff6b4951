#include "script/host/convert.h"

#include "script/host/function.h"

namespace script {
namespace {

constexpr int kDeepest = 100;  // nested tables; one that holds itself would never end

core::Value ReadValue(lua_State* lua, int index, int depth);

core::Map ReadMap(lua_State* lua, int index, int depth) {
  core::Map map;
  for (lua_pushnil(lua); lua_next(lua, index); lua_pop(lua, 1)) {
    map.Insert(ReadValue(lua, -2, depth), ReadValue(lua, -1, depth));
  }
  return map;
}

/// The number of its elements when the table has the keys 1 to n and no others, else nothing.
std::optional<std::size_t> ListLength(lua_State* lua, int index) {
  const std::size_t length = lua_rawlen(lua, index);
  std::size_t entries = 0;
  for (lua_pushnil(lua); lua_next(lua, index); lua_pop(lua, 1)) {
    if (++entries <= length && lua_isinteger(lua, -2)) continue;
    lua_pop(lua, 2);
    return std::nullopt;
  }
  return entries == length ? std::optional(length) : std::nullopt;
}

core::Value ReadTable(lua_State* lua, int index, int depth) {
  if (depth == kDeepest) throw core::BadValue("a table is nested too deeply, or in itself");
  NeedRoom(lua, 4);
  index = lua_absindex(lua, index);
  const std::optional<std::size_t> length = ListLength(lua, index);
  if (!length) return ReadMap(lua, index, depth + 1);
  core::List list;
  list.reserve(*length);
  for (std::size_t i = 1; i <= *length; ++i) {
    lua_rawgeti(lua, index, static_cast<lua_Integer>(i));
    list.push_back(ReadValue(lua, -1, depth + 1));
    lua_pop(lua, 1);
  }
  return list;
}

core::Value ReadValue(lua_State* lua, int index, int depth) {
  switch (lua_type(lua, index)) {
    case LUA_TNONE:
    case LUA_TNIL:
      return {};
    case LUA_TBOOLEAN:
      return lua_toboolean(lua, index) != 0;
    case LUA_TNUMBER: {
      if (!lua_isinteger(lua, index)) return lua_tonumber(lua, index);
      const lua_Integer number = lua_tointeger(lua, index);
      if (std::in_range<std::int32_t>(number)) return static_cast<std::int32_t>(number);
      return std::int64_t{number};
    }
    case LUA_TSTRING:
      return Convert<std::string_view>::Read(lua, index);
    case LUA_TTABLE:
      return ReadTable(lua, index, depth);
    case LUA_TFUNCTION:
      return Convert<core::Function>::Read(lua, index);
    case LUA_TUSERDATA:
      if (engine::Object* object = ObjectAt(lua, index)) return engine::Ptr<engine::Object>(object);
      if (IsDestroyed(lua, index)) return {};
      [[fallthrough]];
    default:
      Refuse(lua, index, "a value that can be handed over");
  }
}

}  // namespace

void Refuse(lua_State* lua, int index, std::string_view expected) {
  std::string found = luaL_typename(lua, index);
  if (luaL_getmetafield(lua, index, "__name") != LUA_TNIL) {
    found = TextAt(lua, -1);
    lua_pop(lua, 1);
  }
  const std::string where = index > 0 ? "argument " + std::to_string(index) + ": " : "";
  throw core::BadValue(where + "expected " + std::string(expected) + ", found " + found);
}

void SetEntry(lua_State* lua, int index) {
  if (lua_isnil(lua, -2) || !lua_rawequal(lua, -2, -2)) throw core::BadValue("nil and NaN are no keys of a table");
  lua_rawset(lua, index);
}

void Convert<core::Value>::Push(lua_State* lua, const core::Value& value) {
  using Kind = core::Value::Kind;
  NeedRoom(lua, 4);
  switch (value.kind()) {
    case Kind::Nil:
      return lua_pushnil(lua);
    case Kind::Bool:
      return lua_pushboolean(lua, value.boolean());
    case Kind::Char:
      return lua_pushinteger(lua, *value.Exact<char16_t>());
    case Kind::UInt64:
      return lua_pushinteger(lua, static_cast<lua_Integer>(*value.Exact<std::uint64_t>()));
    case Kind::Float:
    case Kind::Double:
      return lua_pushnumber(lua, value.To<double>());
    case Kind::Time:
      return lua_pushinteger(lua, value.Exact<core::Time>()->time_since_epoch().count());
    case Kind::Text:
      return Convert<std::string>::Push(lua, value.text());
    case Kind::Bytes:
      return Convert<std::string>::Push(lua, value.bytes());
    case Kind::List:
      return Convert<core::List>::Push(lua, value.list());
    case Kind::Map:
      return Convert<core::Map>::Push(lua, value.map());
    case Kind::Object:
      return PushObject(lua, value.object());
    case Kind::Function:
      return Convert<core::Function>::Push(lua, value.function());
    default:
      return lua_pushinteger(lua, value.To<std::int64_t>());
  }
}

core::Value Convert<core::Value>::Read(lua_State* lua, int index) {
  return ReadValue(lua, index, 0);
}

void Convert<core::Map>::Push(lua_State* lua, const core::Map& map) {
  NeedRoom(lua, 4);
  lua_createtable(lua, 0, static_cast<int>(map.size()));
  for (const auto& [key, value] : map) {
    script::Push(lua, key);
    script::Push(lua, value);
    SetEntry(lua, -3);
  }
}

core::Map Convert<core::Map>::Read(lua_State* lua, int index) {
  if (IsNil(lua, index)) return {};
  if (!lua_istable(lua, index)) Refuse(lua, index, "a table");
  return ReadMap(lua, lua_absindex(lua, index), 1);
}

}  // namespace script
