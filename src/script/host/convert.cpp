#include "script/host/convert.h"

#include "script/host/function.h"

namespace script {
namespace {

constexpr int kDeepest = 100;  // nested tables

/// The tables around the one that is being read.
struct Path {
  const void* table;
  const Path* outer;
  int depth;
};

core::Value ReadDeep(lua_State* lua, int index, const Path& path);

core::Map ReadMap(lua_State* lua, int index, const Path& path) {
  core::Map map;
  for (lua_pushnil(lua); lua_next(lua, index); lua_pop(lua, 1)) {
    map.Insert(ReadDeep(lua, -2, path), ReadDeep(lua, -1, path));
  }
  return map;
}

/// The number of its elements when the table has the keys 1 to n and no others, else nothing.
std::optional<std::size_t> ListLength(lua_State* lua, int index) {
  const std::size_t length = lua_rawlen(lua, index);
  std::size_t entries = 0;
  for (lua_pushnil(lua); lua_next(lua, index); lua_pop(lua, 1), ++entries) {
    if (lua_isinteger(lua, -2) && static_cast<std::size_t>(lua_tointeger(lua, -2)) - 1 < length) continue;
    lua_pop(lua, 2);
    return std::nullopt;
  }
  return entries == length ? std::optional(length) : std::nullopt;
}

core::Value ReadTable(lua_State* lua, int index, const Path* outer) {
  const Path path{lua_topointer(lua, index), outer, outer ? outer->depth + 1 : 1};
  if (path.depth > kDeepest) throw core::BadValue("a table is nested too deeply");
  for (const Path* at = outer; at; at = at->outer) {
    if (at->table == path.table) throw core::BadValue("a table is nested in itself");
  }
  NeedRoom(lua, 4);
  index = lua_absindex(lua, index);
  const std::optional<std::size_t> length = ListLength(lua, index);
  if (!length) return ReadMap(lua, index, path);
  core::List list;
  list.reserve(*length);
  for (std::size_t i = 1; i <= *length; ++i) {
    lua_rawgeti(lua, index, static_cast<lua_Integer>(i));
    list.push_back(ReadDeep(lua, -1, path));
    lua_pop(lua, 1);
  }
  return list;
}

core::Value ReadDeep(lua_State* lua, int index, const Path& path) {
  return lua_istable(lua, index) ? ReadTable(lua, index, &path) : Convert<core::Value>::Read(lua, index);
}

/// What a script hands over without a form of the host's own.
struct ScriptValue final : core::Foreign {
  struct Own : Kept {
    using Kept::Kept;
    core::Value Copy() const {
      LuaState* state = reference_.state();
      if (!state) return {};
      StackGuard guard(*state);
      state->PushReference(reference_.id());
      return state->IsTable(-1) ? ReadTable(state->L(), -1, nullptr) : core::Value();
    }
  };

  ScriptValue(lua_State* lua, int index) : own(Keep<Own>(lua, index)) {}

  core::Value Copy() const override { return own->Copy(); }
  bool Same(const Foreign& other) const override {
    const auto* value = dynamic_cast<const ScriptValue*>(&other);
    return value && *value->own == *own;
  }

  std::shared_ptr<const Own> own;
};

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
    case Kind::Foreign: {
      const auto* known = dynamic_cast<const ScriptValue*>(&value.foreign());
      if (!known || !known->own->Push(lua)) lua_pushnil(lua);
      return;
    }
    default:
      return lua_pushinteger(lua, value.To<std::int64_t>());
  }
}

core::Value Convert<core::Value>::Read(lua_State* lua, int index) {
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
    case LUA_TFUNCTION:
      return Convert<core::Function>::Read(lua, index);
    case LUA_TUSERDATA:
      if (engine::Object* object = ObjectAt(lua, index)) return engine::Ptr<engine::Object>(object);
      if (IsDestroyed(lua, index)) return {};
      break;
    default:
      break;
  }
  return core::Value(std::make_shared<ScriptValue>(lua, index));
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
  return ReadMap(lua, lua_absindex(lua, index), {lua_topointer(lua, index), nullptr, 1});
}

}  // namespace script
