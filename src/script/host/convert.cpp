/*
 * Carries values between the host and Lua: core::Value and maps are converted by kind, while lists
 * and records of the host are reached in place through userdata. Such userdata holds a Place, a
 * function that finds the address anew at each access. The registry holds the list metatable and a
 * weak table that gives a record in a list one handle. A table read as core::Value stays a
 * reference until Copy is called; deep reads go through ReadTable, which bounds depth, cycles and,
 * through Copying, total size.
 */
#include "script/host/convert.h"

#include "script/host/function.h"
#include "script/host/guard.h"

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

// `index` must be absolute, since the key and value of lua_next shift relative ones. Number keys
// are read as numbers; turning one into a string in place would confuse lua_next.
core::Map ReadMap(lua_State* lua, int index, const Path& path) {
  const Copying copying;
  core::Map map;
  for (lua_pushnil(lua); lua_next(lua, index); lua_pop(lua, 1)) {
    copying.Add(lua, -2);
    copying.Add(lua, -1);
    map.Insert(ReadDeep(lua, -2, path), ReadDeep(lua, -1, path));
  }
  return map;
}

/// The number of its elements when the table has the keys 1 to n and no others, else nothing.
std::optional<std::size_t> CompleteLength(lua_State* lua, int index) {
  // With gaps this may be any border, so the entries are counted too: if it gives 4 for {1, 2,
  // nil, 4}, only 3 entries are found and the table becomes a map. An empty table gives 0 and 0,
  // so it is an empty list.
  const std::size_t length = lua_rawlen(lua, index);
  std::size_t entries = 0;
  for (lua_pushnil(lua); lua_next(lua, index); lua_pop(lua, 1), ++entries) {
    // The subtraction is unsigned: with length 3, key 3 gives 2 and passes, while key 0 wraps to
    // the largest size and fails.
    if (lua_isinteger(lua, -2) && static_cast<std::size_t>(lua_tointeger(lua, -2)) - 1 < length) continue;
    lua_pop(lua, 2);
    return std::nullopt;
  }
  return entries == length ? std::optional(length) : std::nullopt;
}

core::Value ReadTable(lua_State* lua, int index, const Path* outer) {
  const Path path{lua_topointer(lua, index), outer, outer ? outer->depth + 1 : 1};
  if (path.depth > kDeepest) throw core::BadValue("a table is nested too deeply");
  // Compares only with the tables around this one, so a table in two sibling places is copied
  // twice rather than refused.
  for (const Path* at = outer; at; at = at->outer) {
    if (at->table == path.table) throw core::BadValue("a table is nested in itself");
  }
  NeedRoom(lua, 4);
  index = lua_absindex(lua, index);
  const std::optional<std::size_t> length = CompleteLength(lua, index);
  if (!length) return ReadMap(lua, index, path);
  const Copying copying;
  core::List list;
  list.reserve(*length);
  for (std::size_t i = 1; i <= *length; ++i) {
    lua_rawgeti(lua, index, static_cast<lua_Integer>(i));
    copying.Add(lua, -1);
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
  // Keeps the script's value by reference; Copy starts a fresh path for a table and gives an empty
  // Value for anything else.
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
  throw BadArgument(index, "expected " + std::string(expected) + ", found " + found);
}

lua_Integer WholeArgument(lua_State* lua, int index) {
  int isNumber = 0;
  const lua_Number number = lua_tonumberx(lua, index, &isNumber);
  if (!isNumber) Refuse(lua, index, "a number");
  // This is 2^63, one more than the largest lua_Integer, which a double cannot hold exactly; hence
  // the strict upper bound. NaN fails the comparisons and is refused, too. The cast then cuts
  // toward zero: -2.9 gives -2.
  constexpr lua_Number kEnd = 9223372036854775808.0;
  if (!(number >= -kEnd && number < kEnd)) RefuseRange(lua, index, INT64_MIN, INT64_MAX);
  return static_cast<lua_Integer>(number);
}

void RefuseRange(lua_State* lua, int index, std::int64_t least, std::uint64_t most) {
  throw BadArgument(index, "expected a number from " + std::to_string(least) + " to " + std::to_string(most) +
                               ", found " + TextAt(lua, index));
}

void Copying::Add(lua_State* lua, int index) const {
  // Bytes; the last is all that scripts may use themselves.
  constexpr std::size_t kPlace = 12, kTable = 56, kMost = 256 << 20;
  const int type = lua_type(lua, index);
  // A text of 1000 bytes counts 1012 wherever it occurs, a nested table 68 and a number 12, so
  // about 265,000 places with that text reach the limit.
  bytes_ += kPlace + (type == LUA_TSTRING ? lua_rawlen(lua, index) : type == LUA_TTABLE ? kTable : 0);
  if (bytes_ > kMost) throw core::BadValue("a script hands over the same things too often");
}

std::size_t ListSize(lua_State* lua, int index) {
  constexpr std::size_t kHarmless = 1000;
  const std::size_t size = lua_rawlen(lua, index);
  if (size <= kHarmless) return size;
  std::size_t entries = 0;
  index = lua_absindex(lua, index);
  for (lua_pushnil(lua); lua_next(lua, index); lua_pop(lua, 1)) ++entries;
  // A size of 2000 needs at least 1000 entries, and keys outside the list count as well. Up to
  // 1000 places a table is taken however sparse it is.
  if (entries < size / 2) throw core::BadValue("the list has " + std::to_string(size) + " places, but most are empty");
  return size;
}

// --- Lists and records of the host ----------------------------------------------------------------------------

namespace {

constexpr char kListMetatable = 0;
constexpr char kElements = 0;  // its address names the weak table of the handles of records in lists

/// The element that the key at 2 names; nothing when it is no position of the list or the one after its end.
std::optional<std::size_t> PositionIn(lua_State* lua, std::size_t size) {
  const lua_Integer key = lua_isinteger(lua, 2) ? lua_tointeger(lua, 2) : 0;
  // For a list of 3, keys 1 to 4 give positions 0 to 3, where 3 is the place for a new element.
  // Keys that are no integers, even 2.0, have become 0 and are turned away here.
  if (key < 1 || static_cast<std::size_t>(key) > size + 1) return std::nullopt;
  return static_cast<std::size_t>(key) - 1;
}

ListHandle& ThisList(lua_State* lua) {
  if (ListHandle* list = ListAt(lua, 1)) return *list;
  Refuse(lua, 1, "a list");
}

/// Null when there is anything but a record that belongs to something else.
PlacedHandle* PlacedAt(lua_State* lua, int index) {
  Handle* const handle = HandleAt(lua, index);
  // PushPlaced leaves `exact` null, Convert<T>::Push sets it for a script's own value, and classes
  // of objects have a cast; the downcast below relies on these differences.
  const bool isPlaced = handle && handle->type && !handle->type->cast && !handle->exact;
  return isPlaced ? static_cast<PlacedHandle*>(handle) : nullptr;
}

bool LiesAt(const PlacedHandle& handle, const void* record) {
  try {
    return handle.place() == record;
  } catch (const engine::MissingReference&) {
    return false;
  }
}

/// Pushes an element of the list at 1. A record has one handle for as long as scripts hold it; returns that, or null
/// for any other element.
PlacedHandle* PushElement(lua_State* lua, const ListHandle& list, std::size_t position) {
  list.type->push(lua, list.place, position, 1);
  PlacedHandle* const made = PlacedAt(lua, -1);
  if (!made) return nullptr;
  const auto address = static_cast<std::uint64_t>(reinterpret_cast<std::uintptr_t>(list.place()));
  // Keys can coincide: position 65536 of a list has the key of position 0 in one lying a byte
  // further, and the top 16 bits of the address are lost. So a hit counts only once its type and
  // address have been compared.
  const auto key = static_cast<lua_Integer>((address << 16) + position);
  lua_rawgetp(lua, LUA_REGISTRYINDEX, &kElements);
  lua_rawgeti(lua, -1, key);
  PlacedHandle* const known = PlacedAt(lua, -1);
  if (known && known->type == made->type && LiesAt(*known, made->place())) {
    lua_replace(lua, -3);
    lua_pop(lua, 1);
    return known;
  }
  lua_pop(lua, 1);
  lua_pushvalue(lua, -2);
  lua_rawseti(lua, -2, key);
  lua_pop(lua, 1);
  return made;
}

int GetElement(lua_State* lua) {
  return Guarded(lua, [lua] {
    const ListHandle& list = ThisList(lua);
    const std::size_t size = list.type->size(list.place());
    const std::optional<std::size_t> position = PositionIn(lua, size);
    if (!position || *position == size) return lua_pushnil(lua), 1;
    PushElement(lua, list, *position);
    return 1;
  });
}

/// A script that holds the record that was there keeps it as it was, or exchanged and sorted elements would be lost.
int SetElement(lua_State* lua) {
  return Guarded(lua, [lua] {
    const ListHandle& list = ThisList(lua);
    const std::size_t size = list.type->size(list.place());
    const std::optional<std::size_t> position = PositionIn(lua, size);
    if (!position) throw core::BadValue("a list takes the positions 1 to " + std::to_string(size + 1));
    const bool isRemoved = lua_isnil(lua, 3);
    // In a list of 3, nil at 3 removes the element, nil at 4 changes nothing, and nil at 1 or 2 is
    // refused because it would leave a gap.
    if (isRemoved && *position + 1 < size) throw core::BadValue("only the last element of a list can be removed");
    PlacedHandle* const former = *position < size ? PushElement(lua, list, *position) : nullptr;
    // Assigning an element to its own position must stop here, or its handle would be cut off from
    // the list.
    if (former && lua_rawequal(lua, 3, -1)) return 0;
    // Boxed before the write replaces it. In list[1], list[2] = list[2], list[1] both handles are
    // fetched first; the first write turns the handle of the record it replaces to the box, and
    // the second write reads the old contents from there.
    const std::shared_ptr<core::Boxed> kept = former ? former->type->box(former->place()) : nullptr;
    if (!isRemoved) {
      list.type->set(lua, list.place(), *position, 3);
    } else if (*position < size) {
      list.type->removeLast(list.place());
    }
    // Comes last: when `set` throws for an unsuitable value, the handle must still lead into the
    // list. The captured pointer keeps the box alive as long as the handle needs it.
    if (kept) former->place = [kept] { return const_cast<void*>(kept->held); };
    return 0;
  });
}

int CountElements(lua_State* lua) {
  return Guarded(lua, [lua] {
    const ListHandle& list = ThisList(lua);
    lua_pushinteger(lua, static_cast<lua_Integer>(list.type->size(list.place())));
    return 1;
  });
}

int NextElement(lua_State* lua) {
  const lua_Integer key = lua_tointeger(lua, 2) + 1;
  // Builds the stack that GetElement expects from an __index call, the list at 1 and the key at 2.
  // When it gives nil, that single result ends the loop.
  lua_settop(lua, 1);
  lua_pushinteger(lua, key);
  const int results = GetElement(lua);
  if (lua_isnil(lua, -1)) return results;
  lua_insert(lua, -2);  // the element, then the key
  lua_insert(lua, -2);
  return 2;
}

int Pairs(lua_State* lua) {
  lua_settop(lua, 1);
  lua_pushcfunction(lua, NextElement);
  lua_insert(lua, 1);
  lua_pushinteger(lua, 0);
  return 3;
}

void PushListMetatable(lua_State* lua) {
  // The first list of an interpreter creates the metatable and, with it, the weak table that
  // PushElement looks in; later ones return here.
  if (lua_rawgetp(lua, LUA_REGISTRYINDEX, &kListMetatable) == LUA_TTABLE) return;
  lua_pop(lua, 1);
  PushWeakTable(lua, "v");
  lua_rawsetp(lua, LUA_REGISTRYINDEX, &kElements);
  lua_newtable(lua);
  const luaL_Reg functions[] = {{"__index", GetElement},
                                {"__newindex", SetElement},
                                {"__len", CountElements},
                                {"__pairs", Pairs},
                                {"__gc",
                                 [](lua_State* l) {
                                   // Lua frees the block without running destructors, so clearing
                                   // the Place releases what it captured, such as an engine::Ptr.
                                   static_cast<ListHandle*>(lua_touserdata(l, 1))->place = nullptr;
                                   return 0;
                                 }},
                                {nullptr, nullptr}};
  luaL_setfuncs(lua, functions, 0);
  for (const char* field : {"__name", "__metatable"}) {
    lua_pushliteral(lua, "list");
    lua_setfield(lua, -2, field);
  }
  lua_pushvalue(lua, -1);
  lua_rawsetp(lua, LUA_REGISTRYINDEX, &kListMetatable);
}

/// What lies at `owner` stays at least as long as the userdata on top of the stack.
void KeepOwner(lua_State* lua, int owner) {
  if (owner == 0) return;
  lua_pushvalue(lua, owner);
  // The user value makes the collector keep the owner. `owner` has to be absolute, as the new
  // userdata now lies on top.
  lua_setiuservalue(lua, -2, 1);
}

}  // namespace

ListHandle* ListAt(lua_State* lua, int index) {
  if (lua_type(lua, index) != LUA_TUSERDATA || !lua_getmetatable(lua, index)) return nullptr;
  lua_rawgetp(lua, LUA_REGISTRYINDEX, &kListMetatable);
  const bool isList = lua_rawequal(lua, -1, -2);
  lua_pop(lua, 2);
  // A relative index is right again only after the pop above. Before the first list is pushed the
  // registry gives nil, which equals no metatable.
  return isList ? static_cast<ListHandle*>(lua_touserdata(lua, index)) : nullptr;
}

void ReadElements(lua_State* lua, int index, void* list,
                  void (*read)(lua_State* lua, void* list, std::size_t position, std::size_t count)) {
  if (IsNil(lua, index)) return;
  NeedRoom(lua, 4);
  index = lua_absindex(lua, index);
  const ListHandle* const hosts = ListAt(lua, index);
  if (!hosts && !lua_istable(lua, index)) Refuse(lua, index, "a list");
  // Fixed before the loop and handed to each `read`, so that the receiver can size its list at
  // position 0. Gaps in a table arrive as nil.
  const std::size_t count = hosts ? hosts->type->size(hosts->place()) : ListSize(lua, index);
  const Copying copying;
  for (std::size_t i = 0; i < count; ++i) {
    if (hosts) {
      hosts->type->push(lua, hosts->place, i, index);
    } else {
      lua_rawgeti(lua, index, static_cast<lua_Integer>(i + 1));
    }
    copying.Add(lua, -1);
    read(lua, list, i, count);
    lua_pop(lua, 1);
  }
}

void* FindObject(lua_State* lua, int index, const HostType& wanted, std::string_view name, DerivedType& seen) {
  engine::Object* const found = ObjectAt(lua, index);
  if (void* const object = found ? wanted.cast(found) : nullptr) {
    // Only a class of its own tells that all its handles hold a T; a visible base may stand for others, too.
    const Handle& handle = *static_cast<const Handle*>(lua_touserdata(lua, index));
    if (handle.type && typeid(*found) == *handle.type->id) {
      // The distance holds for all handles of this class: with `exact` at 1000 and the wanted part
      // at 1016, 16 is kept, and Convert<T*>::Exact adds it next time without a cast.
      seen = {handle.type, static_cast<const char*>(object) - static_cast<const char*>(handle.exact)};
    }
    return object;
  }
  if (IsDestroyed(lua, index)) throw engine::MissingReference("the object has been destroyed");
  Refuse(lua, index, name);
}

void PushList(lua_State* lua, const ListType& type, Place place, int owner) {
  NeedRoom(lua, 5);
  // Must come before the userdata is pushed, or -1 would mean the new list itself.
  if (owner != 0) owner = lua_absindex(lua, owner);
  new (lua_newuserdatauv(lua, sizeof(ListHandle), 1)) ListHandle{&type, std::move(place)};
  KeepOwner(lua, owner);
  PushListMetatable(lua);
  SetMetatable(lua);
}

void PushPlaced(lua_State* lua, const HostType& type, Place place, int owner) {
  NeedRoom(lua, 5);
  if (owner != 0) owner = lua_absindex(lua, owner);
  new (lua_newuserdatauv(lua, sizeof(PlacedHandle), 1)) PlacedHandle{{&type, nullptr}, std::move(place)};
  KeepOwner(lua, owner);
  lua_rawgetp(lua, LUA_REGISTRYINDEX, &type);
  SetMetatable(lua);
}

Place PlaceOf(lua_State* lua, int owner, void* part) {
  if (engine::Object* object = ObjectAt(lua, owner)) {
    // The engine::Ptr is asked at every access, so a destroyed object gives an exception rather
    // than its old address.
    return [object = engine::Ptr(object), part] {
      if (!object) throw engine::MissingReference("the object that it belongs to has been destroyed");
      return part;
    };
  }
  const Handle* handle = owner == 0 ? nullptr : HandleAt(lua, owner);
  // A value inside its own userdata does not move, and a part without an owner is taken to live
  // for ever, so the plain address will do.
  if (!handle || handle->exact) return [part] { return part; };
  const Place& whole = static_cast<const PlacedHandle*>(handle)->place;
  // Keeps the distance, not the address: a member at 1024 of a record at 1000 gives 24, and once
  // the record's list has moved it to 5000 the member is found at 5024.
  return [whole, offset = static_cast<char*>(part) - static_cast<char*>(whole())]() -> void* {
    return static_cast<char*>(whole()) + offset;
  };
}

void SetEntry(lua_State* lua, int index) {
  // NaN is the one value that is not rawequal to itself. `index` counts with key and value still
  // on the stack, hence the callers' -3.
  if (lua_isnil(lua, -2) || !lua_rawequal(lua, -2, -2)) throw core::BadValue("nil and NaN are no keys of a table");
  lua_rawset(lua, index);
}

/// A table of this interpreter, or a value of a class that scripts know, as itself; anything else as its copy.
static void PushForeign(lua_State* lua, const core::Foreign& foreign) {
  if (const auto* known = dynamic_cast<const ScriptValue*>(&foreign)) {
    if (!known->own->Push(lua)) lua_pushnil(lua);
  } else if (const auto* boxed = dynamic_cast<const core::Boxed*>(&foreign)) {
    // A class that this interpreter does not know has no handle to push, so what Copy returns goes
    // over instead.
    const HostType* type = LuaState::Of(lua).hostClasses.OfValue(boxed->type);
    if (type) return type->push(lua, boxed->held);
    Convert<core::Value>::Push(lua, foreign.Copy());
  } else {
    lua_pushnil(lua);
  }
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
      // Lua's integers are signed, so values from 2^63 up turn negative: 2^64 - 1 arrives as -1.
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
    case Kind::Foreign:
      return PushForeign(lua, value.foreign());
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
      if (!lua_isinteger(lua, index)) return core::Value::Loose(lua_tonumber(lua, index));
      const lua_Integer number = lua_tointeger(lua, index);
      if (std::in_range<std::int32_t>(number)) return core::Value::Loose(static_cast<std::int32_t>(number));
      return core::Value::Loose(std::int64_t{number});
    }
    case LUA_TSTRING:
      return Convert<std::string_view>::Read(lua, index);
    case LUA_TFUNCTION:
      return Convert<core::Function>::Read(lua, index);
    case LUA_TUSERDATA:
      if (engine::Object* object = ObjectAt(lua, index)) return engine::Ptr<engine::Object>(object);
      if (IsDestroyed(lua, index)) return {};
      if (Handle* handle = HandleAt(lua, index); handle && handle->type->box) {
        handle->changed = false;
        return core::Value(
            handle->type->box(handle->exact ? handle->exact : static_cast<PlacedHandle*>(handle)->place()));
      }
      if (ListAt(lua, index)) return Convert<core::List>::Read(lua, index);
      break;
    default:
      break;
  }
  // Tables, coroutines and userdata of no form handled above are kept by reference; the contents
  // of a table are not looked at until Copy.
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
  // The map itself enters the path at depth 1, so a value that leads back to it is caught as a
  // cycle.
  return ReadMap(lua, lua_absindex(lua, index), {lua_topointer(lua, index), nullptr, 1});
}

}  // namespace script
