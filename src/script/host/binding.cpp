#include "script/host/binding.h"

#include <stdexcept>

namespace script {
namespace {

// In the metatable of a class's handles, for the classes that derive from it.
constexpr char kMembers = 0, kClassMembers = 0;
constexpr char kType = 0;  // in the metatable of a class's own table

/// Pushes the table under a dotted name; makes what is missing on the way.
void PushTable(lua_State* lua, const char* path) {
  lua_rawgeti(lua, LUA_REGISTRYINDEX, LUA_RIDX_GLOBALS);
  for (const char* at = path; *at;) {
    const std::size_t length = std::strcspn(at, ".");
    lua_pushlstring(lua, at, length);
    lua_pushvalue(lua, -1);
    if (lua_rawget(lua, -3) != LUA_TTABLE) {
      lua_pop(lua, 1);
      lua_newtable(lua);
      lua_pushvalue(lua, -2);
      lua_pushvalue(lua, -2);
      lua_rawset(lua, -5);
    }
    lua_replace(lua, -3);
    lua_pop(lua, 1);
    at += length + (at[length] == '.');
  }
}

/// Copies the entries of the table on top, which it takes off.
void TakeEntries(lua_State* lua, int to, int functionsAlsoTo) {
  const int from = lua_gettop(lua);
  for (lua_pushnil(lua); lua_next(lua, from); lua_pop(lua, 1)) {
    for (const int table : {to, functionsAlsoTo}) {
      if (table != to && !lua_isfunction(lua, from + 2)) continue;
      lua_pushvalue(lua, from + 1);
      lua_pushvalue(lua, from + 2);
      lua_rawset(lua, table);
    }
  }
  lua_pop(lua, 1);
}

/// Whether there is more than functions in the table.
bool HoldsMembers(lua_State* lua, int table) {
  for (lua_pushnil(lua); lua_next(lua, table); lua_pop(lua, 1)) {
    if (!lua_isuserdata(lua, -1)) continue;
    lua_pop(lua, 2);
    return true;
  }
  return false;
}

/// The member of that name in the table that the function carries; null when there is none, with what there is instead
/// on top of the stack.
const Member* Find(lua_State* lua) {
  lua_pushvalue(lua, 2);
  if (lua_rawget(lua, lua_upvalueindex(1)) != LUA_TUSERDATA) return nullptr;
  const auto* member = static_cast<const Member*>(lua_touserdata(lua, -1));
  lua_pop(lua, 1);
  return member;
}

int Get(lua_State* lua) {
  const Member* member = Find(lua);
  return member ? Guarded(lua, [&] { return member->get(lua, member->offset); }) : 1;
}

int Set(lua_State* lua) {
  const Member* member = Find(lua);
  if (member && member->set) {
    Guarded(lua, [&] { return member->set(lua, member->offset); });
    return 0;
  }
  if (!member && lua_istable(lua, 1)) {  // scripts may add to a class's table
    lua_settop(lua, 3);
    lua_rawset(lua, 1);
    return 0;
  }
  return luaL_error(lua, "the field '%s' cannot be set", luaL_tolstring(lua, 2, nullptr));
}

}  // namespace

const HostType* Convert<const HostType*>::Read(lua_State* lua, int index) {
  const int top = lua_gettop(lua);
  if (lua_type(lua, index) == LUA_TSTRING) {
    PushPath(lua, Convert<std::string_view>::Read(lua, index));
  } else {
    lua_pushvalue(lua, index);
  }
  const HostType* type = nullptr;
  if (lua_istable(lua, -1) && lua_getmetatable(lua, -1)) {
    lua_rawgetp(lua, -1, &kType);
    type = static_cast<const HostType*>(lua_touserdata(lua, -1));
  }
  lua_settop(lua, top);
  if (!type || !type->cast) Refuse(lua, index, "a class of objects");
  return type;
}

// On the stack from table_ on: the class's table, the members of its handles, the members of the class itself, the
// metatable of its handles, and the metatable of the class's table.
ClassDescription::ClassDescription(lua_State* lua, const char* name, const HostType& type, const HostType* base,
                                   lua_CFunction destroy)
    : lua_(lua), table_(lua_gettop(lua) + 1) {
  NeedRoom(lua, 20);
  PushTable(lua, name);
  if (lua_rawgetp(lua, LUA_REGISTRYINDEX, &type) == LUA_TTABLE) {
    lua_rawgetp(lua, table_ + 1, &kMembers);
    lua_rawgetp(lua, table_ + 1, &kClassMembers);
    lua_rotate(lua, table_ + 1, -1);
    lua_getmetatable(lua, table_);
    return;
  }
  lua_pop(lua, 1);
  lua_newtable(lua);
  lua_newtable(lua);
  if (type.cast) {
    PushObjectMetatable(lua, name);
    LuaState::Of(lua).hostClasses.Add(type);
  } else {
    PushMetatable(lua, name, destroy);
  }
  lua_newtable(lua);
  lua_pushlightuserdata(lua, const_cast<HostType*>(&type));
  lua_rawsetp(lua, classMetatable(), &kType);
  if (base) Inherit(*base, name);

  lua_pushvalue(lua, members());
  lua_rawsetp(lua, metatable(), &kMembers);
  lua_pushvalue(lua, classMembers());
  lua_rawsetp(lua, metatable(), &kClassMembers);
  lua_pushvalue(lua, metatable());
  lua_rawsetp(lua, LUA_REGISTRYINDEX, &type);
  lua_pushvalue(lua, classMetatable());
  lua_setmetatable(lua, table_);
}

void ClassDescription::Inherit(const HostType& base, const char* name) {
  if (lua_rawgetp(lua_, LUA_REGISTRYINDEX, &base) != LUA_TTABLE) {
    lua_settop(lua_, table_ - 1);
    throw std::logic_error(std::string("the base of ") + name + " is not visible to scripts yet");
  }
  lua_rawgetp(lua_, -1, &kMembers);
  TakeEntries(lua_, members(), table_);
  lua_rawgetp(lua_, -1, &kClassMembers);
  TakeEntries(lua_, classMembers(), classMembers());
  lua_pop(lua_, 1);
}

ClassDescription::~ClassDescription() {
  const auto setClosure = [this](int table, const char* name, lua_CFunction function, int memberTable) {
    lua_pushvalue(lua_, memberTable);
    lua_pushcclosure(lua_, function, 1);
    lua_setfield(lua_, table, name);
  };
  if (HoldsMembers(lua_, members())) {
    setClosure(metatable(), "__index", Get, members());
    setClosure(metatable(), "__newindex", Set, members());
  } else {
    lua_pushvalue(lua_, members());  // quicker
    lua_setfield(lua_, metatable(), "__index");
  }
  setClosure(classMetatable(), "__index", Get, classMembers());
  setClosure(classMetatable(), "__newindex", Set, classMembers());
  lua_settop(lua_, table_ - 1);
}

void ClassDescription::AddFunction(const char* name, lua_CFunction function) {
  lua_pushcfunction(lua_, function);
  lua_pushstring(lua_, name);
  lua_pushvalue(lua_, -2);
  lua_rawset(lua_, table_);
  lua_setfield(lua_, members(), name);
}

void ClassDescription::AddMember(const char* name, Member member, bool ofClass) {
  *static_cast<Member*>(lua_newuserdatauv(lua_, sizeof member, 0)) = member;
  lua_setfield(lua_, ofClass ? classMembers() : members(), name);
}

void ClassDescription::AddOperator(const char* name, lua_CFunction function) {
  lua_pushcfunction(lua_, function);
  lua_setfield(lua_, metatable(), name);
}

void ClassDescription::AddConstructor(lua_CFunction construct) {
  lua_pushcfunction(lua_, construct);
  lua_pushcclosure(
      lua_,
      [](lua_State* lua) {
        lua_remove(lua, 1);  // the class
        return lua_tocfunction(lua, lua_upvalueindex(1))(lua);
      },
      1);
  lua_setfield(lua_, classMetatable(), "__call");
}

void AddConstant(lua_State* lua, const char* table, const char* name, std::int64_t value) {
  NeedRoom(lua, 5);
  PushTable(lua, table);
  lua_pushstring(lua, name);
  lua_pushinteger(lua, value);
  lua_rawset(lua, -3);
  lua_pop(lua, 1);
}

}  // namespace script
