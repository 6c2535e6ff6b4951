#include "script/host/binding.h"

#include <algorithm>
#include <stdexcept>

namespace script {
namespace {

// Keys in the metatable of a class's handles; see Parts.
constexpr char kTable = 0, kMembers = 0, kStatics = 0, kOwn = 0;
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

/// Whether there is more than functions in the table.
bool HoldsMembers(lua_State* lua, int table) {
  for (lua_pushnil(lua); lua_next(lua, table); lua_pop(lua, 1)) {
    if (!lua_isuserdata(lua, -1)) continue;
    lua_pop(lua, 2);
    return true;
  }
  return false;
}

/// The parts of a described class, on the stack from `at` on.
struct Parts {
  int at;
  int table() const { return at; }            // the class itself, as scripts see it
  int members() const { return at + 1; }      // of its handles
  int statics() const { return at + 2; }      // members of the class
  int own() const { return at + 3; }          // the names that are not inherited
  int metatable() const { return at + 4; }    // of its handles
  int statictable() const { return at + 5; }  // the metatable of the class's table
};
constexpr int kParts = 6;

/// Pushes them for a class that has been described; false, and nothing pushed, for others.
bool PushParts(lua_State* lua, const HostType& type) {
  if (lua_rawgetp(lua, LUA_REGISTRYINDEX, &type) != LUA_TTABLE) return lua_pop(lua, 1), false;
  const int metatable = lua_gettop(lua);
  for (const char* part : {&kTable, &kMembers, &kStatics, &kOwn}) lua_rawgetp(lua, metatable, part);
  lua_rotate(lua, metatable, -1);
  lua_getmetatable(lua, metatable);
  return true;
}

/// Copies what a base has and the class does not have itself: `names` has the keys, `from` the values.
void InheritEntries(lua_State* lua, int names, int from, int to, int own) {
  for (lua_pushnil(lua); lua_next(lua, names); lua_pop(lua, 1)) {
    lua_pushvalue(lua, -2);
    const bool isOwn = lua_rawget(lua, own) != LUA_TNIL;
    lua_pop(lua, 1);
    if (isOwn || (from != names && !lua_isfunction(lua, -1))) continue;
    lua_pushvalue(lua, -2);
    lua_pushvalue(lua, -1);
    lua_rawget(lua, from);
    lua_rawset(lua, to);
  }
}

/// A field, or what operations read and set.
struct Member {
  const FieldAccess* access;
  void* (*object)(lua_State* lua);  // finds the object that the field lies in; null for a static one
  std::intptr_t place;              // of the field in the object, or in memory

  lua_CFunction get, set;
  bool ofClass;

  bool canBeSet() const { return access ? access->set != nullptr : set != nullptr; }
  void* Field(lua_State* lua) const {
    return reinterpret_cast<void*>(place + (object ? reinterpret_cast<std::intptr_t>(object(lua)) : 0));
  }
  int Get(lua_State* lua) const { return access ? access->get(lua, Field(lua)) : get(lua); }
  int Set(lua_State* lua) const {
    if (access) return access->set(lua, Field(lua));
    lua_remove(lua, 2);
    if (ofClass) lua_remove(lua, 1);
    return set(lua);
  }
};

/// The member of that name in the table that the function carries; null when there is none, with what there is instead
/// on top of the stack.
const Member* Find(lua_State* lua) {
  lua_pushvalue(lua, 2);
  if (lua_rawget(lua, lua_upvalueindex(1)) != LUA_TUSERDATA) return nullptr;
  const auto* member = static_cast<const Member*>(lua_touserdata(lua, -1));
  lua_pop(lua, 1);
  return member;
}

/// The key that a script asked for, which names a member. The text stays as long as the class.
const char* NameAt(lua_State* lua, int index) {
  return lua_type(lua, index) == LUA_TSTRING ? lua_tolstring(lua, index, nullptr) : "a field";
}

int Get(lua_State* lua) {
  const Member* member = Find(lua);
  if (!member) return 1;
  const int results = Guarded(
      lua, [&] { return member->Get(lua); }, NameAt(lua, 2));
  if (lua_type(lua, -1) == LUA_TUSERDATA) {
    Handle* const copy = HandleAt(lua, -1);
    if (copy && copy->exact && copy->type && !copy->type->cast) copy->origin = NameAt(lua, 2);
  }
  return results;
}

int Set(lua_State* lua) {
  const Member* member = Find(lua);
  if (member && member->canBeSet()) {
    Handle* const handle = HandleAt(lua, 1);  // setting may move what is on the stack
    Guarded(
        lua, [&] { return member->Set(lua); }, NameAt(lua, 2));
    if (handle) handle->changed = handle->origin != nullptr;
    return 0;
  }
  // Scripts may add operations to a class's table; a number there is a misspelt member.
  if (!member && lua_istable(lua, 1) && (lua_isfunction(lua, 3) || lua_istable(lua, 3) || lua_isnil(lua, 3))) {
    lua_settop(lua, 3);
    lua_rawset(lua, 1);
    return 0;
  }
  return luaL_error(lua, "the field '%s' cannot be set", luaL_tolstring(lua, 2, nullptr));
}

}  // namespace

void WarnOfLostChange(const Handle& handle) {
  engine::Log::Warning(std::string("a script changed a copy of ") + handle.origin +
                       " and dropped it: the changed value must be assigned");
}

const HostType* Convert<const HostType*>::Read(lua_State* lua, int index) {
  const int top = lua_gettop(lua);
  const bool named = lua_type(lua, index) == LUA_TSTRING;
  if (named) {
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
  if (type && type->cast && LuaState::Of(lua).hostClasses.Knows(type)) return type;
  if (named) throw BadArgument(index, "there is no class '" + TextAt(lua, index) + "'");
  Refuse(lua, index, "a class of objects");
}

ClassDescription::ClassDescription(lua_State* lua, const char* name, const HostType& type,
                                   std::initializer_list<const HostType*> bases, lua_CFunction destroy)
    : lua_(lua), name_(name), type_(type), table_(lua_gettop(lua) + 1) {
  NeedRoom(lua, 30);
  if (PushParts(lua, type)) {
    PushTable(lua, name);
    const bool same = lua_rawequal(lua, -1, table_);
    lua_pop(lua, 1);
    if (same) return;
    lua_settop(lua, table_ - 1);
    throw std::logic_error(engine::Demangled(*type.id) + " has been described under another name than " + name);
  }
  for (const HostType* base : bases) {
    if (LuaState::Of(lua).hostClasses.Knows(base)) continue;
    throw std::logic_error("the base " + engine::Demangled(*base->id) + " of " + name + " must be described before");
  }
  LuaState::Of(lua).hostClasses.Add(type, bases);
  const Parts parts{table_};
  PushTable(lua, name);
  for (int i = 0; i < 3; ++i) lua_newtable(lua);
  if (type.cast) {
    PushObjectMetatable(lua, name);
  } else {
    PushMetatable(lua, name, destroy);
  }
  lua_newtable(lua);
  lua_pushlightuserdata(lua, const_cast<HostType*>(&type));
  lua_rawsetp(lua, parts.statictable(), &kType);
  lua_pushstring(lua, name);  // scripts do not get at the table itself
  lua_setfield(lua, parts.statictable(), "__metatable");

  const std::pair<const char*, int> kept[] = {
      {&kTable, parts.table()}, {&kMembers, parts.members()}, {&kStatics, parts.statics()}, {&kOwn, parts.own()}};
  for (const auto& [key, part] : kept) {
    lua_pushvalue(lua, part);
    lua_rawsetp(lua, parts.metatable(), key);
  }
  lua_pushvalue(lua, parts.metatable());
  lua_rawsetp(lua, LUA_REGISTRYINDEX, &type);
  lua_pushvalue(lua, parts.statictable());
  lua_setmetatable(lua, parts.table());
}

/// Brings a class in line with its bases and with what has been added to it.
static void Update(lua_State* lua, const HostClasses::Class& known) {
  const Parts parts{lua_gettop(lua) + 1};
  PushParts(lua, *known.type);
  for (const HostType* base : known.bases) {
    const Parts from{lua_gettop(lua) + 1};
    PushParts(lua, *base);
    InheritEntries(lua, from.members(), from.members(), parts.members(), parts.own());
    InheritEntries(lua, from.members(), from.table(), parts.table(), parts.own());  // its operations
    InheritEntries(lua, from.statics(), from.statics(), parts.statics(), parts.own());
    lua_settop(lua, from.at - 1);
  }
  const auto setClosure = [lua](int table, const char* name, lua_CFunction function, int memberTable) {
    lua_pushvalue(lua, memberTable);
    lua_pushcclosure(lua, function, 1);
    lua_setfield(lua, table, name);
  };
  if (HoldsMembers(lua, parts.members())) {
    setClosure(parts.metatable(), "__index", Get, parts.members());
    setClosure(parts.metatable(), "__newindex", Set, parts.members());
  } else {
    lua_pushvalue(lua, parts.members());  // quicker
    lua_setfield(lua, parts.metatable(), "__index");
  }
  setClosure(parts.statictable(), "__index", Get, parts.statics());
  setClosure(parts.statictable(), "__newindex", Set, parts.statics());
  lua_settop(lua, parts.at - 1);
}

ClassDescription::~ClassDescription() {
  lua_settop(lua_, table_ - 1);
  std::vector<const HostType*> changed{&type_};
  for (const HostClasses::Class& known : LuaState::Of(lua_).hostClasses.all()) {
    const auto isChanged = [&](const HostType* type) { return std::count(changed.begin(), changed.end(), type) > 0; };
    const bool derives = std::any_of(known.bases.begin(), known.bases.end(), isChanged);
    if (derives) changed.push_back(known.type);
    if (derives || known.type == &type_) Update(lua_, known);
  }
}

/// `object:Operation(a)` is `Class.Operation(a)`. The function carries the class, and the operation.
static int CallOfClass(lua_State* lua) {
  const auto* const type = static_cast<const HostType*>(lua_touserdata(lua, lua_upvalueindex(1)));
  engine::Object* const object = ObjectAt(lua, 1);
  if (object && type->cast(object)) lua_remove(lua, 1);
  return lua_tocfunction(lua, lua_upvalueindex(2))(lua);
}

void ClassDescription::AddFunction(std::string_view name, lua_CFunction function, bool ofClass) {
  const Parts parts{table_};
  for (const int table : {parts.table(), parts.members(), parts.own()}) {
    lua_pushlstring(lua_, name.data(), name.size());
    const bool onObjects = ofClass && table == parts.members();
    if (onObjects) lua_pushlightuserdata(lua_, const_cast<HostType*>(&type_));
    lua_pushcfunction(lua_, function);
    if (onObjects) lua_pushcclosure(lua_, CallOfClass, 2);
    lua_rawset(lua_, table);
  }
}

/// Adds a member to one of the tables.
static void AddMember(lua_State* lua, std::string_view name, const Member& member, int members, int own) {
  lua_pushlstring(lua, name.data(), name.size());
  lua_pushvalue(lua, -1);
  new (lua_newuserdatauv(lua, sizeof member, 0)) Member(member);
  lua_rawset(lua, members);
  lua_pushboolean(lua, true);
  lua_rawset(lua, own);
}

void ClassDescription::AddField(std::string_view name, const FieldAccess& access, void* (*object)(lua_State* lua),
                                std::intptr_t place) {
  const Parts parts{table_};
  AddMember(lua_, name, {&access, object, place, nullptr, nullptr, !object}, object ? parts.members() : parts.statics(),
            parts.own());
  Use(access.needs, name);
}

void ClassDescription::AddProperty(std::string_view name, lua_CFunction get, lua_CFunction set, bool ofClass) {
  const Parts parts{table_};
  AddMember(lua_, name, {nullptr, nullptr, 0, get, set, ofClass}, ofClass ? parts.statics() : parts.members(),
            parts.own());
}

void ClassDescription::AddOperator(const char* name, lua_CFunction function) {
  lua_pushcfunction(lua_, function);
  lua_setfield(lua_, Parts{table_}.metatable(), name);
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
  lua_setfield(lua_, Parts{table_}.statictable(), "__call");
}

void ClassDescription::AddDefaultConstructor(lua_CFunction construct) {
  const int type = lua_getfield(lua_, Parts{table_}.statictable(), "__call");
  lua_pop(lua_, 1);
  if (type == LUA_TNIL) AddConstructor(construct);
}

void ClassDescription::Use(const HostType* type, std::string_view member) {
  if (type) LuaState::Of(lua_).hostClasses.Use(type, name_, member);
}

void AddFunction(lua_State* lua, const char* table, const char* name, lua_CFunction function) {
  NeedRoom(lua, 5);
  PushTable(lua, table);
  lua_pushstring(lua, name);
  lua_pushcfunction(lua, function);
  lua_rawset(lua, -3);
  lua_pop(lua, 1);
}

void AddConstant(lua_State* lua, const char* table, const char* name, std::int64_t value) {
  NeedRoom(lua, 5);
  PushTable(lua, table);
  lua_pushstring(lua, name);
  lua_pushinteger(lua, value);
  lua_rawset(lua, -3);
  if (lua_rawgeti(lua, -1, value) == LUA_TNIL) {  // the first of several names of one value
    lua_pushstring(lua, name);
    lua_rawseti(lua, -3, value);
  }
  lua_pop(lua, 2);
}

void AddEnumeration(lua_State* lua, const char* name, const HostType& type,
                    std::span<const std::pair<std::string_view, int>> values) {
  if (values.empty()) throw std::logic_error(std::string("the definition of ") + name + " must be included");
  LuaState::Of(lua).hostClasses.Name(type);
  for (const auto& [text, value] : values) AddConstant(lua, name, std::string(text).c_str(), value);
}

}  // namespace script
